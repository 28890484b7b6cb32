using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;

/// <summary>The parameters of <see cref="UiStatesGenerated.NotEnoughHCState"/>: none.</summary>
public sealed class NotEnoughHCStatePopulationParams : UiPopulationParams;
