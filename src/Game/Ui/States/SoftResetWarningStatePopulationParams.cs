using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;

/// <summary>The loca ids and fallback texts of <see cref="UiStatesGenerated.SoftResetWarningState"/>.</summary>
public sealed class SoftResetWarningStatePopulationParams(
    string errorTitleLocaId,
    string errorTitleFallback,
    string errorTextLocaId,
    string errorTextFallback) : UiPopulationParams
{
    public string ErrorTitleLocaId { get; } = errorTitleLocaId;

    public string ErrorTitleFallback { get; } = errorTitleFallback;

    public string ErrorTextLocaId { get; } = errorTextLocaId;

    public string ErrorTextFallback { get; } = errorTextFallback;
}
