using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Quendel.UI.UiSystem.UiStatesGenerated;

/// <summary>The popup that edits the player's name.</summary>
public sealed class PlayerEditState : UiState<PlayerEditStateElementReference, PlayerEditStatePopulationParams>
{
    public override int DefaultSubstate => Substates.Default;

    protected override void Populate() => ContextRegistry.EnsureRegistered(Elements.PlayerEdit?.Controller);

    /// <summary>Indices of the substates.</summary>
    public static class Substates
    {
        public const int Default = 0;
    }
}
