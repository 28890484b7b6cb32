/*
 * Drives a whole game through restarts and checks that nothing is left over, doubled or still
 * running afterwards. Each test starts a PlayedGame, optionally with delayed loading, restarts it
 * one or more times and then reads the object counts or the host's log. The delay matters because
 * a restart can then fall between the steps of a load. DataUser is a probe component that keeps
 * reading game data, so that a component which outlives its data leaves an error in the log.
 */
using System.Collections;
using Korvex.Engine;
using Korvex.Quendel.BootstrapSystem.Runtime.Dependencies;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Persistence.DataAccess;

namespace Korvex.Vantor.EndToEnd.Startup;

public sealed class RestartTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void Three_restarts_leave_one_of_everything_and_a_game_that_works(int loadDelay)
    {
        using var game = new PlayedGame(loadDelay);
        game.Start();
        // The baseline comes from the first start, so an object that survives a restart shows up
        // as a higher count after the third one.
        var usual = CountObjects(game);
        for (var i = 0; i < 3; i++)
        {
            game.Restart();
            game.Start();
        }

        Assert.Equal(usual, CountObjects(game));
        Assert.Single(Find.All<VantorBootstrapRunner>(includePersistent: true));
        // Other kinds of ContextDependencies may exist at the same time, so the predicate narrows
        // the check to the application-wide one.
        Assert.Single(Find.All<ContextDependencies>(includePersistent: true), static found => found is ApplicationObjectDependencies);
        game.Ui.Press("Content/Build");
        game.Host.RunUntil(() => game.Ui.IsVisible("Tools"));
        Assert.Empty(game.Host.Log.Errors);
        Assert.DoesNotContain(game.Host.Log.Lines, static line => line.Kind == LogKind.Warning && line.Text.Contains("already"));
    }

    [Fact]
    public void An_area_may_be_left_at_any_moment_of_its_loading()
    {
        using var game = new PlayedGame(loadDelay: 4);
        // Twelve rounds leave the area 0, 2, 4 and so on up to 22 frames after its scene appears,
        // which covers different stages of the delayed load.
        for (var frames = 0; frames < 24; frames += 2)
        {
            game.Host.RunUntil(static () => Scenes.ByName("Scenario") is not null);
            game.Host.Run(frames);
            game.Restart();
            game.Host.RunUntil(static () => Scenes.ByName("Scenario") is null);
            Assert.Empty(game.Host.Log.Errors);
        }

        game.Start();
        Assert.Empty(game.Host.Log.Errors);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void No_component_runs_after_a_restart_has_removed_its_data(int loadDelay)
    {
        using var game = new PlayedGame(loadDelay);
        game.StartInMenu();
        new SceneObject("InScene").AddComponent<DataUser>();
        // One probe sits in an object made by the test and one in an object of the menu itself, so
        // both have to stop with the restart.
        Find.Named("Main_Home")!.AddComponent<DataUser>();
        game.Host.Run(2);

        game.Restart();
        game.StartInMenu();

        Assert.Empty(game.Host.Log.Errors);
    }

    /// <summary>Counts objects and components once loading has settled.</summary>
    private static (int Objects, int Components) CountObjects(PlayedGame game)
    {
        game.Host.Run(60);
        return (Find.All<Transform>(includePersistent: true).Count, Find.All<Component>(includePersistent: true).Count);
    }

    /// <summary>
    /// Reads at three points of a frame: update, late update and, through the routine, the end of
    /// the frame.
    /// </summary>
    private sealed class DataUser : Component
    {
        protected override void OnStarted() => StartRoutine(ReadEveryFrame());

        protected override void OnUpdate() => Read();

        protected override void OnLateUpdate() => Read();

        private static void Read() => DataReaders.Cache.Require<IInventoryDataReader>();

        private static IEnumerator ReadEveryFrame()
        {
            while (true)
            {
                Read();
                yield return Wait.EndOfFrame;
            }
        }
    }
}
