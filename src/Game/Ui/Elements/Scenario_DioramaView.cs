using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The scenario while the player only looks at it.</summary>
public sealed class Scenario_DioramaView : UiElement
{
    /// <summary>Called by the button.</summary>
    public void SwitchToBuildView() =>
        TaskRunner.Start(QuendelContainer.Get<IUiDirector>().ChangeSubstate<ScenarioState>(ScenarioState.Substates.Build));
}
