using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;
using Korvex.Vantor.Global.Shops.DisplayElements;

namespace Korvex.Quendel.UI.UiSystem.UiStatesGenerated;

/// <summary>The shop as a popup over the scenario.</summary>
public sealed class ScenarioShopState : UiState<ScenarioShopStateElementReference, ScenarioShopStatePopulationParams>
{
    public override int DefaultSubstate => Substates.Default;

    protected override void Populate() => Elements.ScenarioShop?.Controller?.OpenShopTab(ShopViewTabType.Currencies);

    /// <summary>Indices of the substates.</summary>
    public static class Substates
    {
        public const int Default = 0;
    }
}
