using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Quendel.UI.UiSystem.UiStatesGenerated;

/// <summary>The popup with everything about one challenge.</summary>
public sealed class ChallengeDetailsState : UiState<ChallengeDetailsStateElementReference, ChallengeDetailsStatePopulationParams>
{
    public override int DefaultSubstate => Substates.Default;

    protected override void Populate() => ContextRegistry.EnsureRegistered(Elements.ChallengeDetails?.Controller);

    /// <summary>Indices of the substates.</summary>
    public static class Substates
    {
        public const int Default = 0;
        public const int Tutorial = 1;
    }
}
