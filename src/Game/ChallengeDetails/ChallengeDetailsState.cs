using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Quendel.UI.UiSystem.UiStatesGenerated
{
    /// <summary>The popup with everything about one challenge.</summary>
    public sealed class ChallengeDetailsState : UiState<ChallengeDetailsStateElementReference, ChallengeDetailsStatePopulationParams>
    {
        public override int DefaultSubstate => Substates.Default;

        /// <summary>Closes the popup, like the tickets' counter above it.</summary>
        public void OpenVotingTab() => Elements.CurrenciesPanel?.TicketsClicked();

        protected override void Populate() => ContextRegistry.EnsureRegistered(Elements.ChallengeDetails?.Controller);

        /// <summary>The layouts of the screen, by their position in <c>UiSetup.json</c>.</summary>
        public static class Substates
        {
            public const int Default = 0;
            public const int Tutorial = 1;
        }
    }
}

namespace Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated
{
    /// <summary>The parts of the screen, in the order of <c>UiSetup.json</c>.</summary>
    public sealed class ChallengeDetailsStateElementReference : UiElementReference
    {
        public DarkeningOverlay? DarkeningOverlay { get; set; }

        public ChallengeDetails? ChallengeDetails { get; set; }

        public Main_SidePanel? Main_SidePanel { get; set; }

        public CurrenciesPanel? CurrenciesPanel { get; set; }

        public MessageInbox? MessageInbox { get; set; }

        public CouncilChat? CouncilChat { get; set; }

        public Settings? Settings { get; set; }
    }
}

namespace Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated
{
    /// <summary>Opens the screen, which needs no values.</summary>
    public sealed class ChallengeDetailsStatePopulationParams : UiPopulationParams;
}
