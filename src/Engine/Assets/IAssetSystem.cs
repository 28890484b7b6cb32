namespace Korvex.Engine.Assets;

/// <summary>
/// Loads assets by key: an address, a label, an id text or an <see cref="AssetReference"/>. What is loaded already is
/// done, callbacks included, inside the call; everything else arrives in a later frame. Failures never throw.
/// </summary>
public interface IAssetSystem
{
    LoadingPriority Priority { get; set; }

    AssetOperation<T> Load<T>(object key) where T : class;

    /// <summary>The union of all keys' assets, in key order, then by address. Unknown keys are logged and left out.</summary>
    AssetOperation<IReadOnlyList<T>> LoadAll<T>(IReadOnlyList<object> keys) where T : class;

    /// <param name="key">The scene's address.</param>
    /// <param name="mode">In place of the loaded scenes, or beside them.</param>
    /// <param name="activateOnLoad">Otherwise its objects sleep until <see cref="Scene.Wake"/>.</param>
    /// <param name="priority">Of loads that arrive in the same frame the higher one comes first.</param>
    AssetOperation<Scene> LoadScene(object key, SceneMode mode, bool activateOnLoad = true, int priority = 100);

    /// <summary>Releases the handle at its end. Null, with an error line, when its scene is not loaded.</summary>
    SceneOperation? UnloadScene(AssetOperation<Scene> scene);

    /// <summary>Gives a handle back, once. The asset stays while anything else uses it.</summary>
    void Release(AssetOperation handle);

    /// <summary>A built-in resource by path without ending ("Config/...", "Prefabs/..."). Null when there is none.</summary>
    T? LoadResource<T>(string path) where T : class;

    /// <summary>Those in memory, with or without a handle.</summary>
    IReadOnlyList<T> Loaded<T>() where T : DataAsset;

    /// <summary>Every data asset of a type in the whole catalogue, loaded inside the call: for authoring tools.</summary>
    IReadOnlyList<T> Catalogue<T>() where T : DataAsset;
}
