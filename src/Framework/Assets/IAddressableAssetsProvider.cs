using Korvex.Engine;

namespace Korvex.Quendel.AssetManagement.AddressableAssets;

/// <summary>
/// Loads assets and scenes by key and remembers what was loaded under it, so that it can be read again and given back by
/// key alone. A failed load gives nothing and never throws.
/// </summary>
public interface IAddressableAssetsProvider
{
    /// <summary>All assets under a label.</summary>
    Task<List<T>?> LoadAssetsAsync<T>(object key)
        where T : class;

    /// <summary>The callback comes inside the call when everything is loaded already.</summary>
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

    /// <summary>The callback does not come when no scene is kept under the key.</summary>
    void UnloadScene(object key, Action? onCompleted);

    /// <summary>The callback comes also when there is no such asset.</summary>
    void PreLoad<T>(object key, Action? onCompleted)
        where T : class;

    /// <inheritdoc cref="PreLoad"/>
    void PreLoadAssets<T>(object key, Action? onCompleted)
        where T : class;

    /// <summary>What was loaded under the key, else null.</summary>
    T? GetFromCache<T>(object key)
        where T : class;

    /// <inheritdoc cref="GetFromCache"/>
    List<T>? GetListFromCache<T>(object key)
        where T : class;

    /// <summary>Gives one load back.</summary>
    void Release(object key);
}
