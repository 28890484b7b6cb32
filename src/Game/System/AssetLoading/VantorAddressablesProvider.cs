/*
 * Answers asset and scene requests by passing them to the addressable assets service, which holds
 * the cache. Three things are added on top: copies are made from a loaded template through
 * TemplateCopies, a list of keys is fetched in one request and then loaded key by key to fill the
 * cache, and an asset can be cast to a second type. The class keeps no record of loaded assets
 * itself, so what a key yields from the cache depends on earlier loads through the service.
 */
using System.Diagnostics;
using Korvex.Quendel.AssetManagement.AddressableAssets;

namespace Korvex.Vantor.System.AssetLoading;

/// <inheritdoc/>
public sealed class VantorAddressablesProvider : IVantorAssetProvider
{
    private static readonly ILogger _logger = LoggerProvider.Get<VantorAddressablesProvider>();

    private IAddressableAssetsProvider? _addressableAssetProvider;

    /// <summary>
    /// Looked up on first use and then kept, so this object can be created before the service is
    /// bound in the container.
    /// </summary>
    private IAddressableAssetsProvider AddressableAssetProvider =>
        _addressableAssetProvider ??= QuendelContainer.Get<IAddressableAssetsProvider>();

    public void InstantiateList<T>(object address, int count, Transform parent, Action<List<T>> callbackWithInstance)
        where T : class =>
        LoadAsset<T>(address, template =>
        {
            // A negative capacity would make the list constructor throw; with the clamp, a count
            // of -1 yields an empty list, as 0 does.
            var instances = new List<T>(Math.Max(count, 0));
            // Make throws on a null template, so with a count above zero a missing asset never
            // reaches the callback.
            for (var i = 0; i < count; i++) instances.Add(TemplateCopies.Make(template, parent));
            callbackWithInstance(instances);
        });

    public void Instantiate<T>(object address, Transform parent, Action<T> callbackWithInstance)
        where T : class =>
        LoadAsset<T>(address, template => callbackWithInstance(TemplateCopies.Make(template, parent)));

    public void LoadAssetList<T>(List<object> keys, Action<List<T>?>? callback)
        where T : class
    {
        // Load all keys in one request, so that the individual loads below hit the cache.
        var loading = App.Assets.LoadAll<T>(keys);
        // A request that is already done finishes right here, so the callback can run before this
        // method returns.
        if (loading.IsDone) Finish();
        else loading.Completed += Finish;

        void Finish()
        {
            // Without a result for the request as a whole, the caller gets null and no single key
            // is loaded.
            if (loading.Result is not { } loaded)
            {
                callback?.Invoke(null);
                return;
            }

            var stopwatch = Stopwatch.StartNew();
            // Both the count and the loop below read the caller's list only now, possibly frames
            // after the call, so the list must stay unchanged until then.
            var group = new CallbackGroup(keys.Count, () =>
            {
                _logger.Info("[LOADING] Added all loaded objects to cache, took: {0}...", stopwatch.Elapsed);
                // The spread builds a new list, so the receiver can change it without touching the
                // request's result.
                callback?.Invoke([.. loaded]);
            });
            // The loaded value is ignored, so a key that yields null still counts, and a key
            // listed twice reports twice, in step with keys.Count.
            foreach (var key in keys) LoadAsset<T>(key, _ => group.ReceiveCallback());
        }
    }

    public void PreLoad<T>(object key, Action? onSuccess)
        where T : class =>
        AddressableAssetProvider.PreLoad<T>(key, onSuccess);

    /// <summary>
    /// Runs the ordinary load and returns its task without the result type; the asset is meant to
    /// be read from the cache later.
    /// </summary>
    public Task PreLoadAsync<T>(object key)
        where T : class =>
        AddressableAssetProvider.LoadAssetAsync<T>(key);

    public void PreLoadAssets<T>(object key, Action? onSuccess)
        where T : class =>
        AddressableAssetProvider.PreLoadAssets<T>(key, onSuccess);

    public List<T>? GetListFromCache<T>(object key)
        where T : class =>
        AddressableAssetProvider.GetListFromCache<T>(key);

    public T? GetFromCache<T>(object key)
        where T : class =>
        AddressableAssetProvider.GetFromCache<T>(key);

    public Task<List<T>?> LoadAssetsAsync<T>(object key)
        where T : class =>
        AddressableAssetProvider.LoadAssetsAsync<T>(key);

    public void LoadAssets<T>(object key, Action<List<T>?> callback)
        where T : class =>
        AddressableAssetProvider.LoadAssets(key, callback);

    public Task<T?> LoadAssetAsync<T>(object key)
        where T : class =>
        AddressableAssetProvider.LoadAssetAsync<T>(key);

    public void LoadAsset<T>(object key, Action<T?> callback)
        where T : class =>
        AddressableAssetProvider.LoadAsset(key, callback);

    public void Release(object key) => AddressableAssetProvider.Release(key);

    /// <summary>
    /// The cast goes through object because the two type parameters are unrelated. Null passes
    /// through as null, but an asset of another type faults the task with an InvalidCastException.
    /// </summary>
    public async Task<TSubstitute?> LoadAssetAsync<T, TSubstitute>(object key)
        where T : class
        where TSubstitute : class =>
        (TSubstitute?)(object?)await AddressableAssetProvider.LoadAssetAsync<T>(key);

    public Task<Scene?> LoadSceneAsync(object key, SceneMode loadSceneMode, bool activateOnLoad) =>
        AddressableAssetProvider.LoadSceneAsync(key, loadSceneMode, activateOnLoad);

    public void LoadScene(object key, Action<Scene?> onCompleted, SceneMode loadSceneMode, bool activateOnLoad) =>
        AddressableAssetProvider.LoadScene(key, onCompleted, loadSceneMode, activateOnLoad);

    public Task UnloadSceneAsync(object key) => AddressableAssetProvider.UnloadSceneAsync(key);

    public void UnloadScene(object key, Action? onCompleted) => AddressableAssetProvider.UnloadScene(key, onCompleted);
}
