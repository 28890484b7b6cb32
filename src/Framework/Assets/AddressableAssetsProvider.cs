/*
 * Loads assets and scenes by key and remembers the successful handles so that they can be looked
 * up, released or unloaded later. Each load passes through Begin, which prepares the key's list,
 * and then Keep, which stores the handle or merges it with one already held. Task methods await
 * the operation, and callback methods use WhenDone. Lookups, releases and unloads all work on the
 * oldest handle of the key.
 */
using Korvex.Engine;
using Korvex.Engine.Assets;

namespace Korvex.Quendel.AssetManagement.AddressableAssets;

/// <inheritdoc/>
public sealed class AddressableAssetsProvider : IAddressableAssetsProvider
{
    // The oldest handle of a key comes first.
    private readonly Dictionary<object, List<Held>> _keyOperationDictionary = [];

    private static IAssetSystem System => App.Assets;

    public async Task<List<T>?> LoadAssetsAsync<T>(object key)
        where T : class
    {
        var loading = Begin(key, System.LoadAll<T>([key]));
        await loading;
        return Keep(key, loading)?.ToList();
    }

    public void LoadAssets<T>(object key, Action<List<T>?> onCompleted)
        where T : class
    {
        var loading = Begin(key, System.LoadAll<T>([key]));
        WhenDone(loading, () => onCompleted(Keep(key, loading)?.ToList()));
    }

    public async Task<T?> LoadAssetAsync<T>(object key)
        where T : class
    {
        var loading = Begin(key, System.Load<T>(key));
        await loading;
        return Keep(key, loading);
    }

    public void LoadAsset<T>(object key, Action<T?> onCompleted)
        where T : class
    {
        var loading = Begin(key, System.Load<T>(key));
        WhenDone(loading, () => onCompleted(Keep(key, loading)));
    }

    public async Task<Scene?> LoadSceneAsync(object key, SceneMode loadSceneMode, bool activateOnLoad)
    {
        var loading = Begin(key, System.LoadScene(key, loadSceneMode, activateOnLoad));
        await loading;
        return Keep(key, loading);
    }

    public void LoadScene(object key, Action<Scene?> onCompleted, SceneMode loadSceneMode, bool activateOnLoad)
    {
        var loading = Begin(key, System.LoadScene(key, loadSceneMode, activateOnLoad));
        WhenDone(loading, () => onCompleted(Keep(key, loading)));
    }

    public async Task UnloadSceneAsync(object key)
    {
        if (TakeFirst(key) is AssetOperation<Scene> scene && System.UnloadScene(scene) is { } unloading) await unloading;
    }

    /// <summary>
    /// The callback runs only if an unload actually begins; a key without a held scene ends here
    /// without calling it.
    /// </summary>
    public void UnloadScene(object key, Action? onCompleted)
    {
        if (TakeFirst(key) is not AssetOperation<Scene> scene || System.UnloadScene(scene) is not { } unloading) return;
        unloading.Completed += () => onCompleted?.Invoke();
    }

    /// <summary>
    /// The result is discarded, so the callback also runs after an unsuccessful load.
    /// </summary>
    public void PreLoad<T>(object key, Action? onCompleted)
        where T : class =>
        LoadAsset<T>(key, _ => onCompleted?.Invoke());

    public void PreLoadAssets<T>(object key, Action? onCompleted)
        where T : class =>
        LoadAssets<T>(key, _ => onCompleted?.Invoke());

    /// <summary>
    /// Only the oldest handle is examined; if it was loaded as a different type, the answer is
    /// null.
    /// </summary>
    public T? GetFromCache<T>(object key)
        where T : class =>
        (First(key)?.Handle as AssetOperation<T>)?.Result;

    /// <summary>
    /// Returns a copy, so the caller can change the list without affecting the held result.
    /// </summary>
    public List<T>? GetListFromCache<T>(object key)
        where T : class =>
        (First(key)?.Handle as AssetOperation<IReadOnlyList<T>>)?.Result?.ToList();

    public void Release(object key)
    {
        // Three loads of one asset leave one handle with Loads at 3. Two releases lower it to 1,
        // and the third removes the handle and releases it to the asset system.
        if (First(key) is { Loads: > 1 } shared) shared.Loads--;
        else if (TakeFirst(key) is { } handle) System.Release(handle);
    }

    private TOperation Begin<TOperation>(object key, TOperation loading)
        where TOperation : AssetOperation
    {
        // Gives Keep a list to index when the load ends. The load itself has already been started,
        // because the argument is evaluated before the call.
        _keyOperationDictionary.TryAdd(key, []);
        return loading;
    }

    /// <summary>Most callers never release, so repeated loads of an asset share one handle; otherwise each would leave one behind.</summary>
    private T? Keep<T>(object key, AssetOperation<T> loaded)
        where T : class
    {
        // An unsuccessful load is not stored and reaches the caller as null.
        if (loaded.Status != AssetStatus.Succeeded) return null;
        var handles = _keyOperationDictionary[key];

        // A load in single mode unloads scenes without going through this provider.
        handles.RemoveAll(static held => held.Handle is AssetOperation<Scene> { Result.IsLoaded: false });
        if (handles.Find(held => held.Handle is AssetOperation<T> other && AreSame(other.Result, loaded.Result)) is { } same)
        {
            same.Loads++;
            // Gives back the new duplicate; the earlier handle stays and keeps the asset loaded
            // for both callers.
            System.Release(loaded);
        }
        else handles.Add(new Held(loaded));

        return loaded.Result;
    }

    /// <summary>
    /// Two loads of a list may return separate list objects, so lists are compared element by
    /// element, in order.
    /// </summary>
    private static bool AreSame(object? first, object? second) =>
        ReferenceEquals(first, second) || (first is IReadOnlyList<object> list && second is IReadOnlyList<object> other && list.SequenceEqual(other));

    private Held? First(object key) =>
        _keyOperationDictionary.TryGetValue(key, out var handles) && handles.Count > 0 ? handles[0] : null;

    /// <summary>Removed immediately, so that two concurrent unloads of one key do not pick the same scene.</summary>
    private AssetOperation? TakeFirst(object key)
    {
        var first = First(key);
        if (first is null) EngineLog.Warning($"AddressablesProvider: Key {key} was not present in the async operation handle dictionary!");
        else _keyOperationDictionary[key].RemoveAt(0);
        return first?.Handle;
    }

    private static void WhenDone(AssetOperation loading, Action then)
    {
        // An operation that is already done runs the action at once, so a caller's callback can
        // run before its load method returns.
        if (loading.IsDone) then();
        else loading.Completed += then;
    }

    private sealed class Held(AssetOperation handle)
    {
        public AssetOperation Handle => handle;

        /// <summary>
        /// Starts at 1 for the load that created the entry; Keep raises it and Release lowers it.
        /// </summary>
        public int Loads { get; set; } = 1;
    }
}
