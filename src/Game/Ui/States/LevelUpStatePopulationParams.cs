using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;

/// <summary>Parameters of <see cref="UiStatesGenerated.LevelUpState"/>; it has none.</summary>
public sealed class LevelUpStatePopulationParams : UiPopulationParams;
