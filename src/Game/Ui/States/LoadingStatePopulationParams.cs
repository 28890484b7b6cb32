using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;

/// <summary>What <see cref="UiStatesGenerated.LoadingState"/> is opened with: nothing.</summary>
public sealed class LoadingStatePopulationParams : UiPopulationParams;
