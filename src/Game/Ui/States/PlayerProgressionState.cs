using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;

namespace Korvex.Quendel.UI.UiSystem.UiStatesGenerated;

/// <summary>The list of levels and their rewards.</summary>
public sealed class PlayerProgressionState : UiState<PlayerProgressionStateElementReference, PlayerProgressionStatePopulationParams>
{
    public override int DefaultSubstate => Substates.Default;

    protected override void Populate()
    {
    }

    /// <summary>Indices of the substates.</summary>
    public static class Substates
    {
        public const int Default = 0;
    }
}
