using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;

/// <summary>Parameters of <see cref="UiStatesGenerated.PlayerProfileState"/>; it has none.</summary>
public sealed class PlayerProfileStatePopulationParams : UiPopulationParams;
