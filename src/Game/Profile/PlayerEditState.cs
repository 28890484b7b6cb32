using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Quendel.UI.UiSystem.UiStatesGenerated
{
    /// <summary>The popup that edits the player's name.</summary>
    public sealed class PlayerEditState : UiState<PlayerEditStateElementReference, PlayerEditStatePopulationParams>
    {
        public override int DefaultSubstate => Substates.Default;

        protected override void Populate() => ContextRegistry.EnsureRegistered(Elements.PlayerEdit?.Controller);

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
    public sealed class PlayerEditStateElementReference : UiElementReference
    {
        public DarkeningOverlay? DarkeningOverlay { get; set; }

        public PlayerEdit? PlayerEdit { get; set; }

        public Main_SidePanel? Main_SidePanel { get; set; }

        public MessageInbox? MessageInbox { get; set; }

        public CouncilChat? CouncilChat { get; set; }

        public Settings? Settings { get; set; }

        public CurrenciesPanel? CurrenciesPanel { get; set; }

        public GenericToast? GenericToast { get; set; }
    }
}

namespace Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated
{
    /// <summary>Opens the screen, which needs no values.</summary>
    public sealed class PlayerEditStatePopulationParams : UiPopulationParams;
}
