using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Quendel.UI.UiSystem.UiStatesGenerated;

/// <summary>Celebrates a new player level.</summary>
public sealed class LevelUpState : UiState<LevelUpStateElementReference, LevelUpStatePopulationParams>
{
    public override int DefaultSubstate => Substates.Default;

    protected override void Populate() => ContextRegistry.EnsureRegistered(Elements.LevelUp?.Controller);

    /// <summary>Indices of the substates.</summary>
    public static class Substates
    {
        public const int Default = 0;
    }
}
