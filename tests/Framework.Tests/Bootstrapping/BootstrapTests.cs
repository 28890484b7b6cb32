/*
 * Checks the order in which the bootstrap system starts, resets and quits, using the event list of
 * SmallGame. Each test makes its own game, whose constructor already runs the first boot, then
 * acts, advances frames with Test.Run and compares events, log lines or surviving objects. A soft
 * reset spreads over frames, so its teardown shows after a short run and the new boot after a
 * longer one.
 */
using Korvex.Engine;

namespace Korvex.Quendel.Tests.Bootstrapping;

public sealed class BootstrapTests
{
    private static readonly string[] _wholeBoot =
        ["startup scene", "app begin", "app end", "first area Menu of Startup", "menu begin", "menu end"];

    [Fact]
    public void Boots_the_application_and_then_its_first_area()
    {
        using var game = new SmallGame();

        Assert.Equal(_wholeBoot, game.Events);
        // One line for each context, application and menu.
        Assert.Equal(2, game.Logger.Lines.Count(line => line == "Info Finished context initialization"));
        Assert.Empty(game.Test.Log.Lines);
    }

    [Fact]
    public void Soft_resets_tear_everything_down_and_boot_again_with_one_runner()
    {
        using var game = new SmallGame();
        for (var i = 0; i < 3; i++)
        {
            game.Events.Clear();
            var first = SmallGame.SoftReset();
            // The second call returns a completed task and starts no reset of its own, or the
            // events below would appear twice.
            var second = SmallGame.SoftReset(); // pressed twice
            Assert.True(second.IsCompletedSuccessfully);

            game.Test.Run(20);
            Assert.Equal(
                ["undone: menu begin", "undone: menu end", "undone: app begin", "undone: app end", "startup scene"],
                game.Events);
            game.Test.Run(20);
            Assert.True(first.IsCompletedSuccessfully);
            Assert.Equal(_wholeBoot, game.Events.Skip(4));
        }

        // Every reset loads the start-up scene, which creates a new runner and new dependencies,
        // so duplicates left alive would show up here after three rounds.
        Assert.Single(Find.All<SmallGame.Runner>(includePersistent: true));
        Assert.Single(Find.All<SmallGame.AppDependencies>(includePersistent: true));
    }

    [Fact]
    public void ShuttingDown_is_raised_before_teardown()
    {
        using var game = new SmallGame();
        game.Events.Clear();
        var runner = Find.First<SmallGame.Runner>()!;
        // The first handler throws, yet the second must still run and the teardown go on.
        runner.ShuttingDown += static () => throw new IOException("the disk is full");
        runner.ShuttingDown += () => game.Events.Add("saved");

        _ = SmallGame.SoftReset();
        game.Test.Run();
        Assert.Equal(["saved", "undone: menu begin"], game.Events.Take(2));
        game.Test.Run(50);
        Assert.Equal("menu end", game.Events[^1]);

        game.Test.Host.Quit();
        // Handlers added before the reset still react to Quit, so the runner survived it. The
        // throwing handler has now run twice, for the reset and for quitting, hence two errors.
        Assert.Equal("saved", game.Events[^1]);
        Assert.Equal(2, game.Test.Log.Errors.Count());
    }

    [Fact]
    public void A_reset_during_loading_ignores_late_step_results()
    {
        using var game = new SmallGame("app begin");
        Assert.Equal(["startup scene", "app begin"], game.Events);

        // Steps read Held when they start, so the second boot passes while the step of the first
        // still waits. Finishing that step afterwards must not start the old "app end".
        game.Held.Clear();
        _ = SmallGame.SoftReset();
        game.Test.Run();
        game.Waiting[0].Finish();
        game.Test.Run(50);

        Assert.Equal(["startup scene", "app begin", "undone: app begin", .. _wholeBoot], game.Events);
        Assert.Empty(game.Test.Log.Lines);
    }

    [Fact]
    public void An_area_does_not_reuse_the_destroyed_dependencies_of_the_previous_one()
    {
        using var game = new SmallGame();
        // The menu and the island both need MenuDependencies. This new object must be taken over
        // and made persistent, while the one the menu used is destroyed.
        var fresh = new SceneObject("Fresh").AddComponent<SmallGame.MenuDependencies>();

        var load = game.AreaManager!.Load<SmallGame.IslandContext>();
        game.Test.Run(2);

        Assert.True(load.IsCompletedSuccessfully);
        Assert.Equal(["undone: menu begin", "undone: menu end", "island begin", "island end"], game.Events[^4..]);
        Assert.Same(fresh, Assert.Single(Find.All<SmallGame.MenuDependencies>(includePersistent: true)));
        Assert.Same(Engine.Scenes.Persistent, fresh.Owner.Scene);
    }

    [Fact]
    public async Task Rejects_the_active_area_and_reports_missing_dependencies()
    {
        using var game = new SmallGame();

        await game.AreaManager!.Load<SmallGame.MenuContext>();
        Assert.Equal("Warn Didn't load area because it's already loaded.", game.Logger.Lines[^1]);
        await game.AreaManager.ReloadCurrentArea(() => new SmallGame.LostContext());
        Assert.Equal(
            "Warn Didn't reload area because you passed in a different area context type.", game.Logger.Lines[^1]);

        var error = await Assert.ThrowsAsync<NotSupportedException>(() => game.AreaManager.Load<SmallGame.LostContext>());
        Assert.Equal(
            "The context 'LostContext' cannot be initialized. A context dependencies prefab for the type " +
            "'LostDependencies' was not found in the Resources folder.",
            error.Message);
    }

    [Fact]
    public void A_soft_reset_cancels_a_reload()
    {
        using var game = new SmallGame();

        Task? reload = null;
        // Starts the reload while the reset is shutting down; ??= limits it to the first time the
        // event is raised.
        Find.First<SmallGame.Runner>()!.ShuttingDown += () => reload ??= game.AreaManager!.ReloadCurrentArea(() => new SmallGame.MenuContext());
        _ = SmallGame.SoftReset();
        game.Test.Run();
        // Drops the teardown entries, so the final comparison would also reveal menu steps run by
        // the reload.
        game.Events.Clear();
        game.Test.Run(50);

        Assert.True(reload?.IsCompletedSuccessfully);
        Assert.Equal(_wholeBoot, game.Events);
    }
}
