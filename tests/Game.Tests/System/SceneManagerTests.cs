/*
 * Checks scene changes through the global scene manager and through the SceneLoader component. The
 * constructor registers empty scenes in code, binds the routine runner and loader that drive the
 * work, and subscribes to SceneLoadedMessage. Requests complete while the host runs, so each test
 * starts a load, runs some frames and then looks at the loaded scenes and the recorded calls.
 */
using Korvex.Engine;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Utilities;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.SceneManagement;
using Korvex.Vantor.System.Services;
using Korvex.Vantor.System.ServiceWrappers;

namespace Korvex.Vantor.Tests.System;

public sealed class SceneManagerTests : IDisposable
{
    private readonly GameLog _log = new();
    private readonly TestHost _test;
    private readonly List<string> _calls = [];
    private Action? _unsubscribe;

    public SceneManagerTests()
    {
        var scenes = new CodeScenes();
        foreach (var name in new[] { "Root", "LoadingScreen", "MainMenu", "Scenario", "ScenarioOverlay" }) scenes.Add(name, static _ => { });
        _test = new TestHost(scenes: scenes);
        QuendelContainer.Bind<IRoutineRunner>(RoutineRunner.Instance);
        QuendelContainer.Bind<ISceneLoader>(new AsynchronousSceneLoader());
        var buses = new NotificationHandlerFactory(LoggerProvider.Get<NotificationHandlerFactory>());
        // The message handler is requested from this factory below, and both are registered before
        // a test can start a load.
        GlobalServices.Bind(buses);
        GlobalServices.Bind<ISceneManager>(new SceneManager());
        buses.GetNotificationHandler(VantorServiceScope.Application)!
            .Subscribe<SceneLoadedMessage>(message => _calls.Add($"loaded {message.LoadingDefinitionData.ScenesToLoad[0]}"), ref _unsubscribe);
    }

    /// <summary>
    /// Evaluated anew at each use, so it shows the scenes loaded at that moment.
    /// </summary>
    private static IEnumerable<string> Loaded => Scenes.All.Select(static scene => scene.Name);

    public void Dispose()
    {
        _test.Dispose();
        _log.Dispose();
    }

    [Fact]
    public void A_scene_change_keeps_only_the_requested_scenes()
    {
        GlobalServices.Require<ISceneManager>().LoadAsync(SceneLoadDefinition.LoadScene(VantorScenes.MainMenu).LoadScenesAdditive());
        _test.Run(5);
        Assert.Equal(["Root", "MainMenu"], Loaded);

        var hadLoadingScreen = false;
        SceneLoader.Load("Scenario", loadScenarioOverlayUi: true, 0, () =>
        {
            // Taken inside the callback because the loading screen is present only during the
            // change and is gone when the test checks the scenes.
            hadLoadingScreen = Loaded.Contains("LoadingScreen");
            _calls.Add("finished");
        });
        _test.Run(10);

        Assert.True(hadLoadingScreen);
        Assert.Equal(["Root", "Scenario", "ScenarioOverlay"], Loaded);
        Assert.Equal("Scenario", Scenes.Active.Name);
        // The callback runs before the message for the same load is published.
        Assert.Equal(["loaded MainMenu", "finished", "loaded Scenario"], _calls);
    }

    [Fact]
    public void A_set_with_an_unknown_scene_changes_nothing()
    {
        // Scenario exists, but the set is refused as a whole because of Atlantis, so not even the
        // known scene is loaded.
        GlobalServices.Require<ISceneManager>().LoadAsync(SceneLoadDefinition.LoadActiveScene("Scenario").ThenLoad("Atlantis"));
        _test.Run(10);

        Assert.Equal(["Root"], Loaded);
    }

    [Theory]
    [InlineData("")]
    [InlineData("Atlantis")]
    public void A_button_without_a_scene_blocks_no_other(string name)
    {
        // The failed request logs an error and must leave no state behind that would keep a later
        // button from loading.
        Loader(name).LoadScene();
        _test.Run(10);
        Assert.Equal(["Root"], Loaded);
        Assert.Contains(_log.Lines, static line => line.StartsWith("Error"));

        var good = Loader("MainMenu");
        good.LoadScene();
        // A second press during the load is ignored; otherwise MainMenu could appear twice.
        good.LoadScene();
        _test.Run(10);

        Assert.Equal(["Root", "MainMenu"], Loaded);
    }

    private static SceneLoader Loader(string scene)
    {
        var loader = new SceneObject("Loader").AddComponent<SceneLoader>();
        loader.Setup(scene, false, 0);
        return loader;
    }
}
