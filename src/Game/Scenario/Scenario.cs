using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;

namespace Korvex.Quendel.UI.UiSystem.UiStatesGenerated;

/// <summary>The elements of <see cref="ScenarioState"/> without its behaviour.</summary>
public sealed class Scenario : UiState<ScenarioStateElementReference, ScenarioStatePopulationParams>
{
    protected override void Populate()
    {
    }
}
