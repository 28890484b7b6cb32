using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Quendel.UI.UiSystem.UiStatesGenerated;

/// <summary>The list of levels and their rewards.</summary>
public sealed class PlayerProgressionState : UiState<PlayerProgressionStateElementReference, PlayerProgressionStatePopulationParams>
{
    public override int DefaultSubstate => Substates.Default;

    protected override void Populate()
    {
        ContextRegistry.EnsureRegistered(Elements.PlayerProgression?.Controller);
        ContextRegistry.EnsureRegistered(Elements.PlayerProgression?.PlayerRewardsController);
    }

    /// <summary>Indices of the substates.</summary>
    public static class Substates
    {
        public const int Default = 0;
    }
}
