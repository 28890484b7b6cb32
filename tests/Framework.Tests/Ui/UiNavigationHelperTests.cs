/*
 * Runs a button component through its state operations and checks which states remain open.
 * GetUiTask returns the operation as a task, which the tests can await or inspect, while Execute
 * is used where an exception must reach the caller directly.
 */
using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.Utils;

namespace Korvex.Quendel.Tests.Ui;

public sealed class UiNavigationHelperTests
{
    /// <summary>
    /// Shop is opened after Town and is therefore the active state. Remove can take Town from
    /// beneath it, SwitchActive replaces Shop and keeps Town, and SwitchAll leaves Map alone.
    /// RemoveActive needs no state type.
    /// </summary>
    [Theory]
    [InlineData(UiNavigationAction.Add, typeof(Map), "Town Shop Map")]
    [InlineData(UiNavigationAction.Remove, typeof(Town), "Shop")]
    [InlineData(UiNavigationAction.RemoveActive, null, "Town")]
    [InlineData(UiNavigationAction.SwitchActive, typeof(Map), "Town Map")]
    [InlineData(UiNavigationAction.SwitchAll, typeof(Map), "Map")]
    public void A_button_runs_a_state_operation(UiNavigationAction action, Type? state, string expected)
    {
        using var ui = new SmallUi();
        ui.Await(ui.Director.AddState<Town>(null));
        ui.Await(ui.Director.AddState<Shop>(null));
        var button = new SceneObject("Button").AddComponent<UiNavigationHelper>();
        button.NavigationAction = action;
        button.StateType = state;

        ui.Await(button.GetUiTask());

        Assert.Equal(expected, ui.Open);
    }

    [Fact]
    public void An_unknown_state_fails_the_task_and_an_unknown_action_throws()
    {
        using var ui = new SmallUi();
        var button = new SceneObject("Button").AddComponent<UiNavigationHelper>();
        // A missing state type is reported through a faulted task, not by an exception from the
        // call itself.
        Assert.True(button.GetUiTask().IsFaulted);

        button.NavigationAction = (UiNavigationAction)9;
        Assert.Throws<ArgumentOutOfRangeException>(button.Execute);
    }
}
