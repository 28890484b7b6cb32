/*
 * Loads scenes additively and unloads them, either as awaitable tasks or as routines that invoke a
 * callback. Both styles begin in StartLoading or StartUnloading, which turn a null engine
 * operation into an exception, so later code can rely on having one. The task methods await the
 * operation, while the callback methods hand a routine to the runner and check IsDone at each
 * resume.
 */
using System.Collections;
using Korvex.Engine;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Core.Utilities;

/// <inheritdoc/>
public sealed class AsynchronousSceneLoader : ISceneLoader
{
    /// <summary>
    /// Resolved on first use, so the loader can be constructed before a runner is bound; the task
    /// methods do not need one.
    /// </summary>
    private IRoutineRunner? _routineRunner;

    private IRoutineRunner RoutineRunner => _routineRunner ??= QuendelContainer.Get<IRoutineRunner>();

    public void LoadScene(string sceneId, Action<Scene>? onLoadFinished) =>
        RoutineRunner.StartRoutine(LoadSceneRoutine(sceneId, onLoadFinished));

    public async Task<Scene> LoadSceneAsync(string sceneId)
    {
        QuendelLogger.Instance.Trace("SceneLoader: Loading '" + sceneId + "'...");
        var operation = StartLoading(sceneId);
        await operation;
        QuendelLogger.Instance.Trace("SceneLoader: Loaded '" + sceneId + "'.");
        return operation.Scene!;
    }

    public async Task UnloadSceneAsync(string sceneId)
    {
        // When two copies of a scene are loaded, only the one that ByName returns is unloaded.
        if (Engine.Scenes.ByName(sceneId) is { } scene) await UnloadSceneAsync(scene);
    }

    public async Task UnloadSceneAsync(Scene scene) => await StartUnloading(scene);

    public void UnloadScene(string sceneId, Action? onUnloadFinished) =>
        RoutineRunner.StartRoutine(UnloadSceneRoutine(sceneId, onUnloadFinished));

    private static SceneOperation StartLoading(string sceneId) =>
        Engine.Scenes.Load(sceneId, SceneMode.Additive) ??
        throw new InvalidOperationException($"The scene '{sceneId}' cannot be loaded.");

    private static SceneOperation StartUnloading(Scene scene) =>
        Engine.Scenes.Unload(scene) ??
        throw new InvalidOperationException($"The scene '{scene.Name}' cannot be unloaded.");

    private static IEnumerator LoadSceneRoutine(string sceneId, Action<Scene>? onLoadFinished)
    {
        // An iterator body runs only when it is first advanced, so a refused load throws from
        // there, not from the creation of the routine.
        var operation = StartLoading(sceneId);
        while (!operation.IsDone) yield return null;

        // Use this operation's scene: another scene with the same name may be loaded too.
        if (operation.Error is null) onLoadFinished?.Invoke(operation.Scene!);
    }

    private static IEnumerator UnloadSceneRoutine(string sceneId, Action? onUnloadFinished)
    {
        if (Engine.Scenes.ByName(sceneId) is { } scene)
        {
            var operation = StartUnloading(scene);
            while (!operation.IsDone) yield return null;
        }

        onUnloadFinished?.Invoke();
    }
}
