using Korvex.Vantor.Global.Configs;
using static Korvex.Vantor.System.Startup.BaseLoadingStep;

namespace Korvex.Vantor.System.AssetLoading;

/// <summary>
/// Global access to authored assets and scenes. A key is an address, a label or an asset id from the balancing data; it is
/// looked up in the catalogue and never used as a path. A failed load yields null.
/// </summary>
public static class Assets
{
    private static readonly ILogger _logger = LoggerProvider.Get(typeof(Assets));
    private static readonly HostValue<IVantorAssetProvider> _assetProviderInstance = new(static () => new VantorAddressablesProvider());

    private static readonly HostValue<AssetPreLoader> _assetPreLoader = new(static () => new AssetPreLoader());

    /// <summary>True once loading has been attempted for the models and thumbnails of all structures and roads.</summary>
    public static bool AreAssetsPreloaded => _assetPreLoader.Value.IsPreloadingDone;

    private static IVantorAssetProvider AssetProviderInstance => _assetProviderInstance.Value;

    /// <summary>Registers the configurations of all roads and structures; their assets follow in later frames.</summary>
    public static Task PreLoadConfigs(IConfigDataReader configDataReader) => _assetPreLoader.Value.LoadConfigsAsync(configDataReader, true);

    public static void Preload<T>(object key, Action? onSuccess)
        where T : class =>
        AssetProviderInstance.PreLoad<T>(key, Guard(onSuccess ?? (static () => { })));

    public static Task PreLoadAsync<T>(object key)
        where T : class =>
        AssetProviderInstance.PreLoadAsync<T>(key);

    public static void PreloadAssets<T>(object key, Action? onSuccess)
        where T : class =>
        AssetProviderInstance.PreLoadAssets<T>(key, Guard(onSuccess ?? (static () => { })));

    /// <summary>The asset loaded under the key, or null.</summary>
    public static T? GetFromCache<T>(object key)
        where T : class =>
        AssetProviderInstance.GetFromCache<T>(key);

    public static T? GetFromCache<T>(AssetResource assetResource)
        where T : class =>
        GetFromCache<T>((object)assetResource.AssetId!);

    public static List<T>? GetListFromCache<T>(object key)
        where T : class =>
        AssetProviderInstance.GetListFromCache<T>(key);

    public static void InstantiateList<T>(object address, int count, Transform parent, Action<List<T>> callbackWithInstance)
        where T : class =>
        AssetProviderInstance.InstantiateList(address, count, parent, Guard(callbackWithInstance));

    /// <summary>
    /// Instantiates the template under the parent. The callback is not invoked when the template does not exist.
    /// </summary>
    public static void Instantiate<T>(object address, Transform parent, Action<T> callbackWithInstance)
        where T : class =>
        AssetProviderInstance.LoadAsset<T>(address, Guard<T?>(template => callbackWithInstance(TemplateCopies.Make(template, parent))));

    public static Task<List<T>?> LoadAssetsAsync<T>(object key)
        where T : class =>
        AssetProviderInstance.LoadAssetsAsync<T>(key);

    public static void LoadAssets<T>(object key, Action<List<T>?> callback)
        where T : class =>
        AssetProviderInstance.LoadAssets(key, Guard(callback));

    public static void LoadAssetList<T>(List<object> keys, Action<List<T>?>? callback)
        where T : class =>
        AssetProviderInstance.LoadAssetList(keys, callback is null ? null : Guard(callback));

    public static Task<T?> LoadAssetAsync<T>(object key)
        where T : class =>
        AssetProviderInstance.LoadAssetAsync<T>(key);

    public static Task<TSubstitute?> LoadAssetAsync<T, TSubstitute>(object key)
        where T : class
        where TSubstitute : class =>
        AssetProviderInstance.LoadAssetAsync<T, TSubstitute>(key);

    public static void LoadAsset<T>(object key, Action<T?> callback)
        where T : class =>
        AssetProviderInstance.LoadAsset(key, Guard(callback));

    public static Task<Scene?> LoadSceneAsync(object key, SceneMode loadSceneMode, bool activateOnLoad) =>
        AssetProviderInstance.LoadSceneAsync(key, loadSceneMode, activateOnLoad);

    /// <summary>An empty key is rejected without invoking the callback.</summary>
    public static void LoadScene(object? key, Action<Scene?> onCompleted, SceneMode loadSceneMode, bool activateOnLoad)
    {
        if (key is null or "") _logger.Error("Can not load any scene using an empty or null key '{0}'", key);
        else AssetProviderInstance.LoadScene(key, Guard(onCompleted), loadSceneMode, activateOnLoad);
    }

    public static Task UnloadSceneAsync(object key) => AssetProviderInstance.UnloadSceneAsync(key);

    public static void UnloadScene(object key, Action? onCompleted) => AssetProviderInstance.UnloadScene(key, Guard(onCompleted ?? (static () => { })));

    public static void Release(object key) => AssetProviderInstance.Release(key);

    public static void Mock(IVantorAssetProvider assetProvider) => _assetProviderInstance.Value = assetProvider;
}
