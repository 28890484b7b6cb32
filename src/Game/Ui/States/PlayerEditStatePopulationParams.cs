using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;

/// <summary>Parameters of <see cref="UiStatesGenerated.PlayerEditState"/>; it has none.</summary>
public sealed class PlayerEditStatePopulationParams : UiPopulationParams;
