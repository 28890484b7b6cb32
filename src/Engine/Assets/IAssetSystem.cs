namespace Korvex.Engine.Assets;

/// <summary>
/// Loads assets by key: an address, a label, a GUID or an <see cref="AssetReference"/>. Loads of cached assets complete inside
/// the call, callbacks included; all others complete in a later frame. Failures never throw.
/// </summary>
public interface IAssetSystem
{
    LoadingPriority Priority { get; set; }

    /// <summary>Whether any load is still to complete in a later frame.</summary>
    bool IsLoading { get; }

    AssetOperation<T> Load<T>(object key) where T : class;

    /// <summary>The union of all keys' assets, in key order, then by address. Unknown keys are logged and left out.</summary>
    AssetOperation<IReadOnlyList<T>> LoadAll<T>(IReadOnlyList<object> keys) where T : class;

    /// <summary>
    /// Reads the files of assets and scenes, and those that they refer to, in the background, so that loading them soon after takes less
    /// time. Call it again without keys to drop what was not loaded.
    /// </summary>
    void ReadAhead(IReadOnlyList<object> keys);

    /// <param name="key">The scene's address.</param>
    /// <param name="mode">Whether the scene replaces the loaded scenes or is added to them.</param>
    /// <param name="activateOnLoad">If false, the scene stays inactive until <see cref="Scene.Wake"/> is called.</param>
    /// <param name="priority">Among loads that complete in the same frame, higher priorities come first.</param>
    AssetOperation<Scene> LoadScene(object key, SceneMode mode, bool activateOnLoad = true, int priority = 100);

    /// <summary>Unloads the scene and then releases its handle. Returns null if the scene is not loaded.</summary>
    SceneOperation? UnloadScene(AssetOperation<Scene> scene);

    /// <summary>Releases a handle; call it once. The asset stays in memory while anything else uses it.</summary>
    void Release(AssetOperation handle);

    /// <summary>Loads a built-in resource by path without extension ("Config/...", "Prefabs/..."). Null if there is none.</summary>
    T? LoadResource<T>(string path) where T : class;

    /// <summary>The data assets of a type that are in memory, with or without a handle.</summary>
    IReadOnlyList<T> Loaded<T>() where T : DataAsset;

    /// <summary>Synchronously loads every data asset of a type in the catalogue; for authoring tools.</summary>
    IReadOnlyList<T> Catalogue<T>() where T : DataAsset;
}
