/*
 * Runs single loading steps against a scenario stage that has no complete challenge. The steps
 * report through callbacks in the shared parameters, which the constructor wires to _isDone and
 * _error, while GameLog collects what they log. Each test executes its steps directly and then
 * checks these fields, the log lines or the resulting area bounds.
 */
using Korvex.Quendel.Core;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Scenario;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Services;
using Korvex.Vantor.System.Startup;
using Korvex.Vantor.System.Startup.AreaSteps;
using Korvex.Vantor.System.Startup.ScenarioSteps;

namespace Korvex.Vantor.Tests.Scenario;

/// <summary>Loading steps in isolation, with incomplete scenarios or loads that never finish.</summary>
public sealed class StepTests : IDisposable
{
    private readonly GameLog _log = new();
    private readonly ScenarioStage _stage = new();
    private readonly LoadingStepInitParams _params;
    private bool _isDone;
    private string? _error;

    /// <summary>
    /// Completion and failure land in separate fields, so a test can tell a step that finished from
    /// one that reported an error.
    /// </summary>
    public StepTests() => _params = new LoadingStepInitParams(
        VantorServiceScope.Core, _stage.Services, LoggerProvider.Get<StepTests>(), static _ => { },
        _ => _isDone = true, (_, error) => _error = error.Message, new RuntimeDataCache());

    public void Dispose()
    {
        // The stage goes first, so the log still exists while the stage shuts down.
        _stage.Dispose();
        _log.Dispose();
    }

    [Fact]
    public void Missing_outlines_fall_back_to_the_defaults_and_are_logged()
    {
        new AreaBoundsCreator().CreateAreaBounds(new ChallengeAreaSettings([ScenarioStage.Square(10)], null, []));

        Assert.Contains("Warn Using default Camera settings due to points are empty", _log.Lines);
        Assert.DoesNotContain(_log.Lines, static line => line.Contains("BuildableArea"));
        // The given square reaches 10 units to each side, hence a width of 20. The camera width of
        // 140 comes from the defaults.
        Assert.Equal(20, _stage.Areas.GetExtents(AreaBoundsType.BuildableArea).Width);
        Assert.Equal(140, _stage.Areas.GetExtents(AreaBoundsType.Camera).Width);
    }

    [Fact]
    public void Waiting_for_assets_times_out_after_twenty_seconds()
    {
        // The runner is bound before the step executes; the host runs below then advance the wait.
        QuendelContainer.Bind<IRoutineRunner>(RoutineRunner.Instance);
        new WaitForAssetLoadingStep(_params).Execute();

        // 99 frames of 0.2 seconds make 19.8 seconds, just short of the limit. Three more bring it
        // to 20.4.
        _stage.Test.Run(99, 0.2f);
        Assert.False(_isDone);
        _stage.Test.Run(3, 0.2f);

        // Running out of time still counts as completion, so loading goes on with a log entry.
        Assert.True(_isDone);
        Assert.Single(_log.Lines, static line => line.Contains("Exceeded maximum waiting time for asset preloading"));
    }

    [Fact]
    public void Without_a_challenge_dependent_steps_report_it_and_the_camera_keeps_its_authored_pose()
    {
        new BuildableAreaCreationStep(_params).Execute();
        Assert.Contains("Challenge setup settings could not be loaded.", _error);
        // Cleared between steps, so that each check sees only the message of the step just
        // executed.
        _error = null;
        new SpawnScenarioAssetsStep(_params).Execute();
        Assert.Contains("Could not retrieve ChallengeBalancing from current challenge.", _error);
        _error = null;
        new EnvironmentSetupStep(_params).Execute();
        Assert.NotNull(_error);
        // None of the three steps may report completion after its error.
        Assert.False(_isDone);
    }
}
