using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Quendel.UI.UiSystem.UiStatesGenerated
{
    /// <summary>Celebrates a new player level.</summary>
    public sealed class LevelUpState : UiState<LevelUpStateElementReference, LevelUpStatePopulationParams>
    {
        public override int DefaultSubstate => Substates.Default;

        protected override void Populate() => ContextRegistry.EnsureRegistered(Elements.LevelUp?.Controller);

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
    public sealed class LevelUpStateElementReference : UiElementReference
    {
        public LevelUp? LevelUp { get; set; }

        public CurrenciesPanel? CurrenciesPanel { get; set; }
    }
}

namespace Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated
{
    /// <summary>Opens the screen, which needs no values.</summary>
    public sealed class LevelUpStatePopulationParams : UiPopulationParams;
}
