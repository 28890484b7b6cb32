using Korvex.Engine;

namespace Korvex.Quendel.AssetManagement.AddressableAssets;

/// <summary>
/// Loads assets and scenes by key and tracks the handles, so that they can be read and released by key. A failed load
/// returns null and never throws.
/// </summary>
public interface IAddressableAssetsProvider
{
    /// <summary>All assets under a label.</summary>
    Task<List<T>?> LoadAssetsAsync<T>(object key)
        where T : class;

    /// <summary>The callback is invoked synchronously when everything is already loaded.</summary>
    void LoadAssets<T>(object key, Action<List<T>?> onCompleted)
        where T : class;

    Task<T?> LoadAssetAsync<T>(object key)
        where T : class;

    /// <inheritdoc cref="LoadAssets"/>
    void LoadAsset<T>(object key, Action<T?> onCompleted)
        where T : class;

    Task<Scene?> LoadSceneAsync(object key, SceneMode loadSceneMode, bool activateOnLoad);

    void LoadScene(object key, Action<Scene?> onCompleted, SceneMode loadSceneMode, bool activateOnLoad);

    Task UnloadSceneAsync(object key);

    /// <summary>The callback is not invoked when no scene is loaded under the key.</summary>
    void UnloadScene(object key, Action? onCompleted);

    /// <summary>The callback is invoked even if the asset does not exist.</summary>
    void PreLoad<T>(object key, Action? onCompleted)
        where T : class;

    /// <inheritdoc cref="PreLoad"/>
    void PreLoadAssets<T>(object key, Action? onCompleted)
        where T : class;

    /// <summary>The asset loaded under the key, or null.</summary>
    T? GetFromCache<T>(object key)
        where T : class;

    /// <inheritdoc cref="GetFromCache"/>
    List<T>? GetListFromCache<T>(object key)
        where T : class;

    /// <summary>Releases one load of the key.</summary>
    void Release(object key);
}
