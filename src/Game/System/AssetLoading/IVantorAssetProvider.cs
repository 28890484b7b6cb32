namespace Korvex.Vantor.System.AssetLoading;

/// <summary>Loads authored assets and scenes by key. A failed load yields null. Callbacks may be invoked synchronously.</summary>
public interface IVantorAssetProvider
{
    /// <summary>Instantiates several copies of one template and returns them in creation order.</summary>
    void InstantiateList<T>(object address, int count, Transform parent, Action<List<T>> callbackWithInstance)
        where T : class;

    void Instantiate<T>(object address, Transform parent, Action<T> callbackWithInstance)
        where T : class;

    /// <summary>All keys in one request; each asset can be read from the cache by its own key afterwards.</summary>
    void LoadAssetList<T>(List<object> keys, Action<List<T>?>? callback)
        where T : class;

    /// <summary>The callback is invoked even if the asset does not exist.</summary>
    void PreLoad<T>(object key, Action? onSuccess)
        where T : class;

    Task PreLoadAsync<T>(object key)
        where T : class;

    /// <inheritdoc cref="PreLoad"/>
    void PreLoadAssets<T>(object key, Action? onSuccess)
        where T : class;

    List<T>? GetListFromCache<T>(object key)
        where T : class;

    T? GetFromCache<T>(object key)
        where T : class;

    Task<List<T>?> LoadAssetsAsync<T>(object key)
        where T : class;

    void LoadAssets<T>(object key, Action<List<T>?> callback)
        where T : class;

    Task<T?> LoadAssetAsync<T>(object key)
        where T : class;

    void LoadAsset<T>(object key, Action<T?> callback)
        where T : class;

    void Release(object key);

    /// <summary>Loads the asset as one type and casts it to another.</summary>
    Task<TSubstitute?> LoadAssetAsync<T, TSubstitute>(object key)
        where T : class
        where TSubstitute : class;

    Task<Scene?> LoadSceneAsync(object key, SceneMode loadSceneMode, bool activateOnLoad);

    void LoadScene(object key, Action<Scene?> onCompleted, SceneMode loadSceneMode, bool activateOnLoad);

    Task UnloadSceneAsync(object key);

    void UnloadScene(object key, Action? onCompleted);
}
