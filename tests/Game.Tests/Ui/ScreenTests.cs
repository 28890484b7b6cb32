using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Library.Component.TaskDependency;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Quendel.UI.UiSystem.Utils;

namespace Korvex.Vantor.Tests.Ui;

/// <summary>Plays the authored screens over the test village.</summary>
public sealed class ScreenTests : IDisposable
{
    private readonly TestHost _test = TestHost.OfContent("UiTest");
    private readonly IUiDirector _director;
    private readonly List<string> _firstReasons;

    public ScreenTests()
    {
        _test.RunUntil(static () => QuendelContainer.HasBind<IUiDirector>());
        _director = QuendelContainer.Get<IUiDirector>();
        _firstReasons = _director.InputLockHandler.GetLockReasons();
        _test.RunUntil(() => _director.InputLockHandler.GetLockReasons().Count == 0);
    }

    public void Dispose() => _test.Dispose();

    [Fact]
    public void The_player_switches_between_the_build_and_diorama_views()
    {
        Assert.Equal(["UiDirector.AddState(Korvex.Quendel.UI.UiSystem.UiStatesGenerated.ScenarioState):0"], _firstReasons);
        Assert.Equal((true, false), (_test.Ui.IsVisible("Tools"), _test.Ui.IsVisible("Content/Build")));
        _test.Ui.Press("Content/View");
        Settle();
        Assert.Equal((false, true, true), (_test.Ui.IsVisible("Tools"), _test.Ui.IsVisible("Content/Build"), _test.Ui.IsVisible("Purse")));
        _test.Ui.Press("Content/Build");
        Settle();
        Assert.Equal((true, false, true), (_test.Ui.IsVisible("Tools"), _test.Ui.IsVisible("Content/Build"), _test.Ui.IsVisible("Purse")));
        _test.Ui.Press("Content/View");
        Settle();
        Assert.False(_test.Ui.IsVisible("Tools"));
        Assert.DoesNotContain(_test.Log.Lines, static l => l.Kind is LogKind.Error or LogKind.Exception);
    }

    [Fact]
    public void Every_state_opens_over_the_others_and_closes_again()
    {
        Open<LoadingState>(new LoadingStatePopulationParams(), "Setting the scene");
        Open<DevelopmentUI>(new DevelopmentUIPopulationParams(), "Development scene");
        Open<SoftResetWarningState>(new SoftResetWarningStatePopulationParams("", "Lost", "", "All is lost."), "Lost");
        _test.Ui.Press("Content/View");
    }

    [Fact]
    public void Elements_from_scenes_open_on_top()
    {
        _test.Await(_director.ShowElement<Settings>());
        Assert.True(_test.Ui.IsVisible("Settings/Card"));
        Assert.Throws<InvalidOperationException>(() => _test.Ui.Press("Content/View"));
        _test.Ui.Press("Settings/Card/Close");
        Settle();
        Assert.False(_test.Ui.IsVisible("Settings/Card"));
        _test.Await(_director.ShowElement<CouncilChat>());
        Assert.Equal("Council", _test.Ui.TextOf("CouncilChat/Card/Title"));
        _test.Ui.Press("CouncilChat/Card/Close");
        Settle();
        _test.Ui.Press("Content/View");
    }

    [Fact]
    public void A_toast_is_seen_on_every_screen()
    {
        _test.Await(_director.ShowToast());
        Assert.True(_test.Ui.IsVisible("GenericToast/Content/Card"));
        _test.Await(_director.HideToast());
        Assert.False(_test.Ui.IsVisible("GenericToast/Content/Card"));

        _test.Await(_director.SwitchAllStates<SoftResetWarningState>(null));
        _test.Await(_director.ShowToast());
        _test.Await(_director.ShowToast());
        Assert.True(_test.Ui.IsVisible("GenericToast/Content/Card"));
        _test.Await(_director.HideToast());
        Assert.False(_test.Ui.IsVisible("GenericToast/Content/Card"));
    }

    [Fact]
    public void Failures_while_a_screen_opens_share_one_toast()
    {
        _ = _director.SwitchAllStates<SoftResetWarningState>(null);

        var first = _director.ShowToast();
        _test.Await(_director.ShowToast());
        _test.Await(first);

        Assert.Single(Find.All<GenericToast>(includeInactive: false));
        _test.Await(_director.HideToast());
        Assert.Empty(Find.All<GenericToast>(includeInactive: false));
    }

    [Theory]
    [InlineData(0, "", "Step Error", "boom")]
    [InlineData(503, "Common_Error", "Step Error 503", "boom")]
    public void The_restart_warning_says_what_failed(int code, string text, string title, string message)
    {
        var warning = (SoftResetWarning)_test.Await(_director.AddStatelessElement<SoftResetWarning>(Quendel.UI.UiSystem.Visual.UiTransitionSorting.Above));
        Assert.False(warning.IsShowing);
        warning.Show(new TaskID("Step"), new TaskExecutionError(code, text, "boom"));
        _test.Run();
        Assert.True(warning.IsShowing);
        Assert.Equal(title, _test.Ui.TextOf("SoftResetWarning/Card/Title"));
        Assert.Contains(message, _test.Ui.TextOf("SoftResetWarning/Card/Message"));
        Assert.EndsWith("Tap OK to restart the app.", _test.Ui.TextOf("SoftResetWarning/Card/Message"));

        warning.Show(new TaskID("Step"), new TimeoutException("too late"));
        _test.Run();
        Assert.StartsWith("TimeoutException: too late", _test.Ui.TextOf("SoftResetWarning/Card/Message").Trim());
    }

    private void Open<TState>(UiPopulationParams parameters, string text)
        where TState : class, IUiState, new()
    {
        _test.Await(_director.AddState<TState>(parameters));
        Assert.Contains(Find.All<Label>(), l => l.ShownText == text && l.IsActiveAndEnabled);
        _test.Await(_director.RemoveActiveState());
        Assert.DoesNotContain(Find.All<Label>(), l => l.ShownText == text && l.IsActiveAndEnabled);
    }

    private void Settle()
    {
        _test.Run();
        _test.RunUntil(() => _director.InputLockHandler.GetLockReasons().Count == 0);
    }
}
