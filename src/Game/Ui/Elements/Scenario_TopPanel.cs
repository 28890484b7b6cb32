using Korvex.Engine;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Quendel.UI.Widgets;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The way back and the change between looking and building.</summary>
public sealed class Scenario_TopPanel : UiElement
{
    /// <summary>On while the player builds.</summary>
    [Authored] private AnimatedToggle _scenarioDioramaToggleButton = null!;

    public override void PreShow()
    {
        if (QuendelContainer.Get<IUiDirector>().TryGetState<ScenarioState>(out var scenario)) ShowViewMode(scenario.IsBuilding);
    }

    public void ShowViewMode(bool isBuilding) => _scenarioDioramaToggleButton.IsOn = isBuilding;

    /// <summary>Called by the toggle.</summary>
    public void SwitchViewMode()
    {
        var isBuilding = _scenarioDioramaToggleButton.IsOn;
        TaskRunner.Start(QuendelContainer.Get<IUiDirector>().ChangeSubstate<ScenarioState>(
            isBuilding ? ScenarioState.Substates.Diorama : ScenarioState.Substates.Build));
    }
}
