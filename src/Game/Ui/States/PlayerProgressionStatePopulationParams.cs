using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;

/// <summary>Parameters of <see cref="UiStatesGenerated.PlayerProgressionState"/>; it has none.</summary>
public sealed class PlayerProgressionStatePopulationParams : UiPopulationParams;
