/*
 * Carries out scene definitions: LoadAsync reads the definition and starts Change, which awaits
 * Load and reports the outcome. Load brings up the loading screen, then starts the requested
 * scenes together and unloads those no longer wanted. Success sets the active scene if asked, runs
 * the callback and then publishes SceneLoadedMessage; an exception from Load is logged and leads
 * to the failure callback, without a message.
 */
using Korvex.Quendel.Core.Utilities;

namespace Korvex.Vantor.System.SceneManagement;

/// <inheritdoc/>
public sealed class SceneManager : ISceneManager
{
    private static readonly ILogger _logger = LoggerProvider.Get<SceneManager>();

    private readonly Action<SceneLoadedMessage> _publishSceneLoaded = NotificationBuses.Application.GetPublishDataAction<SceneLoadedMessage>();

    private ISceneLoader? _sceneLoader;
    private IRoutineRunner? _routineRunner;

    /// <summary>
    /// Resolved on first use, so constructing a SceneManager does not need the container to be
    /// ready.
    /// </summary>
    private ISceneLoader SceneLoader => _sceneLoader ??= QuendelContainer.Get<ISceneLoader>();

    private IRoutineRunner RoutineRunner => _routineRunner ??= QuendelContainer.Get<IRoutineRunner>();

    public void LoadAsync(SceneLoadDefinition sceneLoadingDefinition)
    {
        var data = sceneLoadingDefinition.GetData();
        _logger.Debug("Loading scene {0} from definition", data.ScenesToLoad[0]);
        TaskRunner.Start(Change(data));
    }

    private async Task Change(SceneLoadingDefinitionData data)
    {
        Scene[] loaded;
        try
        {
            loaded = await Load(data);
        }
        catch (Exception exception)
        {
            _logger.Error(exception, "The scene {0} could not be loaded", data.ScenesToLoad[0]);
            HideLoadingScreen(data);
            data.FailureCallback?.Invoke();
            return;
        }

        // Task.WhenAll keeps the order of ScenesToLoad, so the first name listed becomes the
        // active scene.
        if (data.SetActive) Engine.Scenes.Active = loaded[0];
        HideLoadingScreen(data);
        data.Callback?.Invoke();
        _publishSceneLoaded(new SceneLoadedMessage(data));
    }

    private async Task<Scene[]> Load(SceneLoadingDefinitionData data)
    {
        if (data.LoadingScreen is { } loadingScreen)
        {
            _logger.Debug("Loading loading screen scene {0}", loadingScreen);
            await SceneLoader.LoadSceneAsync(loadingScreen);
        }

        _logger.Debug("Loading scene {0} from data", data.ScenesToLoad[0]);
        // Picked before the new loads start. An additive load unloads nothing; otherwise requested
        // scenes, preserved scenes and the loading screen stay.
        Scene[] others = data.LoadAdditive ? [] : [.. Engine.Scenes.All.Where(scene => !ShouldKeep(scene.Name, data))];
        var loading = new Task<Scene>[data.ScenesToLoad.Count];
        for (var i = 0; i < loading.Length; i++)
        {
            _logger.Debug("Loading scene {0}", data.ScenesToLoad[i]);
            loading[i] = SceneLoader.LoadSceneAsync(data.ScenesToLoad[i]);
        }

        // An unknown scene name fails immediately. The current scenes then stay loaded, without the rest of the new set on top.
        var isRefused = loading.Any(static scene => scene.IsFaulted);
        if (!isRefused)
        {
            foreach (var scene in others) TaskRunner.Start(SceneLoader.UnloadSceneAsync(scene));
        }

        try
        {
            // After a refusal this still waits for the scenes that did start, so that the catch
            // knows which to unload. With A and C valid and B unknown, A and C finish, are
            // unloaded again, and B's exception goes on to Change. A failure that comes later
            // bypasses the catch.
            return await Task.WhenAll(loading);
        }
        catch when (isRefused)
        {
            foreach (var scene in loading)
            {
                if (scene.IsCompletedSuccessfully) TaskRunner.Start(SceneLoader.UnloadSceneAsync(scene.Result));
            }

            throw;
        }
    }

    private static bool ShouldKeep(string scene, SceneLoadingDefinitionData data) =>
        data.ScenesToLoad.Contains(scene) || data.PreserveScene.Contains(scene) || scene == data.LoadingScreen;

    private void HideLoadingScreen(SceneLoadingDefinitionData data)
    {
        if (data.LoadingScreen is { } loadingScreen) RoutineRunner.Invoke(() => SceneLoader.UnloadScene(loadingScreen, null), 0f);
    }
}
