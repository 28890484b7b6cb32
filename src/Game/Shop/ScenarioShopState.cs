using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Vantor.Global.Shops.DisplayElements;

namespace Korvex.Quendel.UI.UiSystem.UiStatesGenerated
{
    /// <summary>The shop as a popup over the scenario.</summary>
    public sealed class ScenarioShopState : UiState<ScenarioShopStateElementReference, ScenarioShopStatePopulationParams>
    {
        public override int DefaultSubstate => Substates.Default;

        protected override void Populate() => Elements.ScenarioShop?.Controller?.OpenShopTab(ShopViewTabType.Currencies);

        /// <summary>The layouts of the screen, by their position in <c>UiSetup.json</c>.</summary>
        public static class Substates
        {
            public const int Default = 0;
        }
    }
}

namespace Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated
{
    /// <summary>The parts of the screen, in the order of <c>UiSetup.json</c>.</summary>
    public sealed class ScenarioShopStateElementReference : UiElementReference
    {
        public DarkeningOverlay? DarkeningOverlay { get; set; }

        public ScenarioShop? ScenarioShop { get; set; }

        public CurrenciesPanel? CurrenciesPanel { get; set; }

        public CouncilChat? CouncilChat { get; set; }

        public Settings? Settings { get; set; }
    }
}

namespace Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated
{
    /// <summary>Opens the screen, which needs no values.</summary>
    public sealed class ScenarioShopStatePopulationParams : UiPopulationParams;
}
