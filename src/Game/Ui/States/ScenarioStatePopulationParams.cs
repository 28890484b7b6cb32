using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;

/// <summary>What <see cref="UiStatesGenerated.ScenarioState"/> is opened with: nothing.</summary>
public sealed class ScenarioStatePopulationParams : UiPopulationParams;
