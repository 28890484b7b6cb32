/*
 * Tests the steps that run while a game area loads, and the parameters they share. A step reports
 * through the completion and error callbacks in those parameters, which here write one line per
 * outcome to a list. The tests execute a step and check that list, together with the captured log
 * where the message matters. Two helpers build scene objects with cameras for the stacking test.
 */
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Library.Component.TaskDependency;
using Korvex.Vantor.Global.CameraStack;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Services;
using Korvex.Vantor.System.Startup;
using Korvex.Vantor.System.Startup.StartupSteps;

namespace Korvex.Vantor.Tests.Startup;

public sealed class LoadingStepTests : IDisposable
{
    private readonly GameLog _log = new();
    private readonly TestHost _host = new();
    private readonly List<string> _outcomes = [];
    private readonly LoadingStepInitParams _params;

    /// <summary>
    /// Cleanup actions are discarded by the empty callback, so a test that needs them must build
    /// its own parameters.
    /// </summary>
    public LoadingStepTests() => _params = new LoadingStepInitParams(
        VantorServiceScope.Application, new ServiceLocator(LoggerProvider.Get<ServiceLocator>()), LoggerProvider.Get<LoadingStepTests>(),
        static _ => { }, step => _outcomes.Add($"{step.TaskId} done"),
        (step, error) => _outcomes.Add($"{step} failed {error.ErrorCode} {error.ErrorLocaId} {error.Message}"), new RuntimeDataCache());

    public void Dispose()
    {
        // The host goes first, so the log is still there while the host shuts down.
        _host.Dispose();
        _log.Dispose();
    }

    [Fact]
    public void A_success_after_a_failure_is_ignored()
    {
        new UndecidedStep(_params).Execute();

        // The single entry shows that the later success was dropped. The exception is reported as
        // its type name, a line break and its message.
        Assert.Equal(["Login failed 503 Text_Id InvalidOperationException:\nbroken"], _outcomes);
        Assert.Contains("Error OnError Invoked. InvalidOperationException:\nbroken Error Code: 503", _log.Lines);
    }

    [Fact]
    public void Missing_screens_end_in_a_failure_and_not_in_an_endless_loading_screen()
    {
        // The missing screens are passed as null. Execute must not let the resulting error escape,
        // but has to turn it into a failure report.
        new SetupUiSystemStep(_params, null!, null!).Execute();

        Assert.StartsWith("UiSystem failed", Assert.Single(_outcomes));
    }

    [Fact]
    public void Cameras_are_stacked_in_order_on_every_entry_to_an_area()
    {
        // This camera is an overlay in one area and a base in another. The Startup entry has to
        // win here, as the Overlay check below confirms.
        var third = CameraWith(new(VantorGameAreaType.Startup, "", StackSorting.Overlay2), new(VantorGameAreaType.Core, "", StackSorting.Base));
        var first = CameraWith(new CameraStackEntry(VantorGameAreaType.Startup, "", StackSorting.Base));
        var second = CameraWith(new CameraStackEntry(VantorGameAreaType.Startup, "", StackSorting.Overlay1));
        // The group "Lost" gets an overlay but no base camera, so it cannot be stacked.
        var lost = CameraWith(new CameraStackEntry(VantorGameAreaType.Startup, "Lost", StackSorting.Overlay1));

        // The cameras are passed out of order to show that sorting decides the stack. The second
        // run must leave two overlays and not add them again to make four.
        for (var i = 0; i < 2; i++) new SetupCameraStackStartupStep(_params, [third, first, second, lost]).Execute();

        Assert.Equal([CameraOf(second), CameraOf(third)], CameraOf(first).Overlays);
        Assert.Equal(CameraKind.Overlay, CameraOf(third).RenderKind);
        // A skipped group is left alone, so its camera is not turned into an overlay.
        Assert.Equal(CameraKind.Base, CameraOf(lost).RenderKind);
        Assert.Contains("Error Camera stack group Lost doesn't have a base camera. Skipping this group", _log.Lines);
        Assert.Equal(["CameraStack done", "CameraStack done"], _outcomes);
    }

    [Fact]
    public void Cleanup_registered_after_the_area_was_left_runs_immediately()
    {
        // Collects the cleanup actions, and invoking it stands for leaving the area.
        Action? leave = null;
        var area = new LoadingStepInitParams(
            _params.Scope, _params.ServiceLocator, _params.Logger, undo => leave += undo, _params.CompleteTask, _params.GenericErrorCallback,
            _params.RuntimeDataCache);

        area.RegisterResponse(() => _outcomes.Add("in time"));
        Assert.Empty(_outcomes);
        leave!();
        // The collected actions have already run, so one added now would be lost. It has to run at
        // once instead.
        area.RegisterResponse(() => _outcomes.Add("late"));

        Assert.Equal(["in time", "late"], _outcomes);
    }

    private static Camera CameraOf(CameraStackInfo info) => info.GetComponent<Camera>()!;

    /// <summary>
    /// Builds a scene object whose stack entries say which area, group and sorting place its camera
    /// takes.
    /// </summary>
    private static CameraStackInfo CameraWith(params CameraStackEntry[] entries)
    {
        var camera = new SceneObject("Camera");
        camera.AddComponent<Camera>();
        var info = camera.AddComponent<CameraStackInfo>();
        info.StackInfos = entries;
        return info;
    }

    /// <summary>
    /// Reports a failure and then a success in the same run, so that the test can see which of them
    /// counts.
    /// </summary>
    private sealed class UndecidedStep(LoadingStepInitParams initParams) : BaseLoadingStep(new TaskID("Login"), null, initParams)
    {
        protected override void RunLogicInternal()
        {
            OnException(new InvalidOperationException("broken"), "Text_Id", 503);
            OnSuccess();
        }
    }
}
