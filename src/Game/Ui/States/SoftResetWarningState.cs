using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;

namespace Korvex.Quendel.UI.UiSystem.UiStatesGenerated;

/// <summary>Shows an error that requires a restart.</summary>
public sealed class SoftResetWarningState : UiState<SoftResetWarningStateElementReference, SoftResetWarningStatePopulationParams>
{
    public override int DefaultSubstate => Substates.Default;

    protected override void Populate()
    {
        if (Params is null) return;
        Elements.SoftResetWarning?.Show(
            Params.ErrorTitleLocaId, Params.ErrorTitleFallback, Params.ErrorTextLocaId, Params.ErrorTextFallback);
    }

    /// <summary>Indices of the substates.</summary>
    public static class Substates
    {
        public const int Default = 0;
    }
}
