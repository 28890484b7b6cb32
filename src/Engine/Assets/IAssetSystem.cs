namespace Korvex.Engine.Assets;

/// <summary>
/// Loads assets by key: an address, a label, an id text or an <see cref="AssetReference"/>. What is loaded already is
/// done, callbacks included, inside the call; everything else arrives in a later frame. Failures never throw.
/// </summary>
public interface IAssetSystem
{
    AssetOperation<T> Load<T>(object key) where T : class;

    /// <summary>The union of all keys' assets, in key order, then by address. Unknown keys are logged and left out.</summary>
    AssetOperation<IReadOnlyList<T>> LoadAll<T>(IReadOnlyList<object> keys) where T : class;

    AssetOperation<Scene> LoadScene(object key, SceneMode mode, bool activateOnLoad = true, int priority = 100);

    /// <summary>Releases the handle at its end.</summary>
    SceneOperation UnloadScene(AssetOperation<Scene> scene);

    void Release(AssetOperation handle);

    /// <summary>A built-in resource by path without ending ("Config/...", "Prefabs/..."). Null when there is none.</summary>
    T? LoadResource<T>(string path) where T : class;
}
