using Korvex.Engine;

namespace Korvex.Quendel.Core.Utilities;

/// <summary>Loads scenes additively and unloads them. Loading a scene twice gives two copies.</summary>
public interface ISceneLoader
{
    /// <summary>The callback is not invoked when the scene cannot be loaded.</summary>
    void LoadScene(string sceneId, Action<Scene>? onLoadFinished);

    Task<Scene> LoadSceneAsync(string sceneId);

    /// <summary>Nothing happens when no scene of that name is loaded.</summary>
    Task UnloadSceneAsync(string sceneId);

    Task UnloadSceneAsync(Scene scene);

    /// <summary>The callback is invoked immediately when no scene of that name is loaded.</summary>
    void UnloadScene(string sceneId, Action? onUnloadFinished);
}
