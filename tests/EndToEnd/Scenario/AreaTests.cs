/*
 * Drives a whole game through the loading of its areas and through the ways in which loading can
 * break. Each test creates its own PlayedGame and either plays it until the scenario has started
 * or stops partway through loading to plant a fault. Tests that need the area service or the
 * locator get them through Visit, which starts the game and registers a component that is handed
 * the services. The failure tests expect the soft-reset warning, most of them through
 * AssertEndsInWarning, which also presses Restart and waits for the card to go.
 */
using Korvex.Engine;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Quendel.Core;
using Korvex.Testing;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Controllers;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.Services;
using Korvex.Vantor.System.Startup;
using Korvex.Vantor.System.Startup.AreaSteps;
using Korvex.Vantor.System.Startup.ScenarioSteps;
using LoadingStep = Korvex.Library.Component.TaskDependency.Task;
using TaskID = Korvex.Library.Component.TaskDependency.TaskID;

namespace Korvex.Vantor.EndToEnd.Scenario;

public sealed class AreaTests
{
    [Fact]
    public void Loading_the_current_area_again_leaves_the_screen_unchanged()
    {
        using var game = new PlayedGame();
        game.Start();
        var visitor = new SceneObject("Visitor").AddComponent<Visitor>();
        ContextRegistry.Register(visitor);

        // The load is only started here, not awaited. The 60 frames after it give a wrongly
        // repeated load time to show itself on the screen.
        TaskRunner.Start(visitor.Areas.LoadContext(GameArea.Core, ""));
        game.Host.Run(60);

        Assert.True(game.Ui.IsVisible("Scenario_DioramaView"));
        Assert.False(game.Ui.IsVisible("LoadingScreen"));
        Assert.Contains(game.Host.Log.Lines, static line => line.Text.Contains("Didn't load area because it's already loaded."));
    }

    [Fact]
    public void A_broken_object_of_an_area_ends_in_the_warning_and_not_in_an_endless_loading_screen()
    {
        using var game = new PlayedGame();
        // Stops as soon as the scene exists, while loading still goes on, so that the broken
        // object is in place when the objects of the scene are initialized.
        game.Host.RunUntil(static () => Scenes.ByName("Scenario") is not null);
        new SceneObject("Broken").AddComponent<BrokenObject>();

        game.Host.RunUntil(() => game.Ui.IsVisible("SoftResetWarning/Card"));
        game.Host.Run(30);
        Assert.StartsWith("InitializationRegistry", game.Ui.TextOf("SoftResetWarning/Card/Title"));

        game.Ui.Press("SoftResetWarning/Card/Restart");
        // The restarted game has to reach its started state again, which shows that the warning
        // offers a way out.
        game.Start();
    }

    [Fact]
    public void An_exception_in_a_late_asset_callback_fails_its_step()
    {
        // The load delay makes the map arrive some frames after the step has asked for it. The
        // exception then comes from the asset callback, not from the call that started the step.
        using var game = new PlayedGame(loadDelay: 3);
        game.Host.RunUntil(static () => Scenes.ByName("Scenario") is not null);
        // The terrain step adds this reader once its map has arrived, and a second one is an error.
        DataReaders.Cache.Add(new TerrainDataReader(new TerrainTransientData()));

        // The title has to begin with the ID of the terrain step, which ties the failure to the
        // step that owns the callback.
        AssertEndsInWarning(game, CoreSteps.CreateMapTerrain.ID);
    }

    [Fact]
    public void A_screen_that_fails_to_open_ends_in_the_warning()
    {
        using var game = new PlayedGame();
        game.Host.RunUntil(static () => DataReaders.Cache.Contains<TerrainDataReader>());
        DataReaders.Cache.Remove<ITutorialDataReader>();

        AssertEndsInWarning(game, "");
    }

    [Fact]
    public void A_first_area_that_does_not_exist_ends_in_the_warning()
    {
        using var game = new PlayedGame();
        // Has to be set before the first frames run, because the game is not started explicitly
        // here and loads its first area while the warning is awaited.
        StartSettings.Area = GameArea.ScenarioEditor;

        AssertEndsInWarning(game, "Loading");
    }

    [Fact]
    public void A_prerequisite_that_no_step_provides_ends_in_the_warning()
    {
        using var game = new PlayedGame();
        var services = Visit(game).Services;

        TaskRunner.Start(new DeadlockedContext(services).Initialize());

        AssertEndsInWarning(game, "Loading");
    }

    [Theory]
    [InlineData(1)] // its model is still loading
    [InlineData(12)] // its scene is still loading
    public void An_area_can_be_replaced_while_it_loads_and_entered_again(int framesIntoLoading)
    {
        using var game = new PlayedGame(loadDelay: 5);
        var areas = Visit(game).Areas;
        // Leaves Core first, because a request for the area that is already loaded is skipped and
        // would give no load to replace.
        game.Host.Await(areas.LoadContext(GameArea.EmptyScene, "Diorama"));
        game.Host.Run(60);
        var entries = game.Host.Log.Lines.Count(IsEntry);

        var replaced = areas.LoadContext(GameArea.Core, "");
        // Earlier loads have logged the same line, so the wait is for one more than were counted.
        // If two were there before, it ends at the third, and framesIntoLoading is counted from
        // that point.
        game.Host.RunUntil(() => game.Host.Log.Lines.Count(IsEntry) > entries);
        game.Host.Run(framesIntoLoading);
        game.Host.Await(areas.LoadContext(GameArea.EmptyScene, "Diorama"));
        // The task of the replaced load has to complete as well. One that was dropped without
        // completing would hold the test here.
        game.Host.Await(replaced);
        game.Host.Run(60);
        game.Host.Await(areas.LoadContext(GameArea.Core, ""));

        game.Host.RunUntil(() => game.Ui.IsVisible("Content/Build"));
        Assert.Empty(game.Host.Log.Errors);

        static bool IsEntry((LogKind Kind, string Text) line) => line.Text.Contains("Begin loading steps");
    }

    /// <summary>
    /// Starts the game before registering, so that the services handed over are those of a loaded
    /// game. Callers read them as soon as this returns and so rely on InitializeController having
    /// run by then.
    /// </summary>
    private static Visitor Visit(PlayedGame game)
    {
        game.Start();
        var visitor = new SceneObject("Visitor").AddComponent<Visitor>();
        ContextRegistry.Register(visitor);
        return visitor;
    }

    /// <summary>
    /// The title is compared as a prefix, so "Loading" also accepts a longer title. The 30 frames
    /// let the card settle before it is read and pressed.
    /// </summary>
    private static void AssertEndsInWarning(PlayedGame game, string title)
    {
        game.Host.RunUntil(() => game.Ui.IsVisible("SoftResetWarning/Card"));
        game.Host.Run(30);
        Assert.StartsWith(title, game.Ui.TextOf("SoftResetWarning/Card/Title"));

        game.Ui.Press("SoftResetWarning/Card/Restart");
        game.Host.RunUntil(() => !game.Ui.IsVisible("SoftResetWarning/Card"));
    }

    /// <summary>
    /// Shares the services of the running game but has a logger and a runtime cache of its own. The
    /// base steps passed to CreateLoadingSteps are left out, so the camera step is the only one in
    /// its list.
    /// </summary>
    private sealed class DeadlockedContext(ServiceLocator services)
        : VantorGameAreaContext<SimpleSceneDataModel, SimpleSceneObjectDependencies>(new RecordingLogger(), new RuntimeDataCache(), services, [])
    {
        protected override ServiceScope ServiceScope => VantorServiceScope.Meta;

        protected override CreateAreaModelStep<SimpleSceneDataModel> CreateAreaModelStep =>
            new CreateSimpleSceneModelStep(RuntimeDataCache, RegisterDispose, Logger, CompleteTask, GenericErrorCallback);

        // The camera step waits for the area's bounds, which nothing here makes.
        protected override IEnumerable<LoadingStep> CreateLoadingSteps(IReadOnlyList<TaskID> baseSteps) => [new CameraDomainStep(LoadingStepParams)];
    }

    private sealed class BrokenObject : Component, IInitializable
    {
        public void Initialize() => throw new InvalidOperationException("broken");
    }

    /// <summary>Gets the area service the way a scene controller does.</summary>
    private sealed class Visitor : Component, IController
    {
        /// <summary>
        /// Null until InitializeController is called, so Areas can be read only after the visitor
        /// has been registered.
        /// </summary>
        public ServiceLocator Services { get; private set; } = null!;

        public IGameAreaService Areas => Services.Require<IGameAreaService>();

        public void InitializeController(ServiceLocator services) => Services = services;
    }
}
