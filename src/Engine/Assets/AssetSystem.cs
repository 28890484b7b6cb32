using System.Diagnostics;
using Korvex.Engine.Content;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Assets;

/// <summary>Loads assets from the content folder, spread over frames within a time budget.</summary>
internal sealed class AssetSystem : IAssetSystem
{
    private readonly EngineHost _host;
    private readonly AssetStore _store;
    private readonly List<Pending> _pending = [];

    public AssetSystem(EngineHost host, AssetStore store)
    {
        _host = host;
        _store = store;
        host.Scenes.Unloaded += store.Sweep;
    }

    public LoadingPriority Priority { get; set; } = LoadingPriority.Normal;

    public bool IsLoading => _pending.Count > 0;

    /// <summary>The loading time budget per frame. Unlimited when headless, where long frames do not matter.</summary>
    internal TimeSpan Budget => _host.Graphics is NoGraphics ? Timeout.InfiniteTimeSpan : TimeSpan.FromMilliseconds(Priority switch
    {
        LoadingPriority.High => 30,
        LoadingPriority.Normal => 8,
        _ => 3,
    });

    public AssetOperation<T> Load<T>(object key) where T : class
    {
        var operation = new AssetOperation<T>();
        var entries = Find(key);
        if (entries.Count == 0)
        {
            operation.Fail($"There is no asset '{key}'.");
            EngineLog.Error(operation.FailureReason);
            return operation;
        }

        Begin(operation, [entries[0]], () =>
        {
            if (_store.Load(entries[0], typeof(T)) is T asset) operation.Succeed(asset);
            else
            {
                _store.Release(operation.Held);
                operation.Held = [];
                operation.Fail($"{entries[0]} is not a {typeof(T).Name}.");
                EngineLog.Error(operation.FailureReason);
            }
        });
        return operation;
    }

    public AssetOperation<IReadOnlyList<T>> LoadAll<T>(IReadOnlyList<object> keys) where T : class
    {
        var operation = new AssetOperation<IReadOnlyList<T>>();
        var entries = new List<AssetEntry>();
        var known = new HashSet<AssetEntry>();
        foreach (var key in keys)
        {
            var found = Find(key);
            if (found.Count == 0) EngineLog.Error($"There is no asset '{key}'; it is left out.");
            foreach (var entry in found.OrderBy(static e => e.Address, StringComparer.Ordinal))
                if (known.Add(entry)) entries.Add(entry);
        }

        if (entries.Count == 0 && keys.Count > 0)
        {
            operation.Fail($"None of these assets exists: '{string.Join("', '", keys)}'.");
            return operation;
        }

        Begin(operation, entries, () =>
        {
            var assets = new List<T>(entries.Count);
            foreach (var entry in entries)
            {
                if (_store.Load(entry, typeof(T)) is T asset) assets.Add(asset);
                else EngineLog.Error($"{entry} is not a {typeof(T).Name}; it is left out.");
            }

            operation.Succeed(assets);
        });
        return operation;
    }

    public AssetOperation<Scene> LoadScene(object key, SceneMode mode, bool activateOnLoad, int priority)
    {
        var operation = new AssetOperation<Scene>();
        var entry = Find(key).FirstOrDefault(static e => e.Extension == ContentScenes.Extension);
        var loading = _host.Scenes.Load(entry?.Name ?? KeyText(key), mode, activateOnLoad, priority);
        if (loading is null)
        {
            operation.Fail($"There is no scene '{key}'.");
            return operation;
        }

        loading.Completed += () =>
        {
            if (loading.Error is { } error) operation.Fail(error.Message);
            else operation.Succeed(loading.Scene!);
        };
        return operation;
    }

    public SceneOperation? UnloadScene(AssetOperation<Scene> scene)
    {
        if (scene.Result is not { } loaded)
        {
            EngineLog.Error("A scene whose load has not succeeded cannot be unloaded.");
            return null;
        }

        if (!loaded.IsLoaded)
        {
            // A load in single mode has already unloaded this scene.
            Release(scene);
            return null;
        }

        var unloading = _host.Scenes.Unload(loaded);
        if (unloading is not null) unloading.Completed += () => Release(scene);
        return unloading;
    }

    public void ReadAhead(IReadOnlyList<object> keys) => _store.ReadAhead([.. keys.Select(KeyText)]);

    public void Release(AssetOperation handle)
    {
        if (handle.IsReleased)
        {
            EngineLog.Warning("An asset's handle is released a second time.");
            return;
        }

        handle.IsReleased = true;
        _store.Release(handle.Held);
        handle.Held = [];
    }

    public T? LoadResource<T>(string path) where T : class
    {
        foreach (var entry in _store.Catalogue.Resources(path))
            if (_store.Load(entry, typeof(T)) is T asset) return asset;
        return null;
    }

    public IReadOnlyList<T> Loaded<T>() where T : DataAsset => _store.Loaded<T>();

    public IReadOnlyList<T> Catalogue<T>() where T : DataAsset
    {
        var all = new List<T>();
        foreach (var entry in _store.Catalogue.Entries)
            if (entry.TypeName is { } name && TypeRegistry.Find(name, typeof(T)).Count > 0 && _store.Load(entry, typeof(T)) is T asset)
                all.Add(asset);
        return all;
    }

    /// <summary>
    /// Runs once per frame. Loads at least one file, even if that exceeds the budget. Loads whose next file is still being prefetched
    /// are overtaken by others, because waiting for it would stall the frame.
    /// </summary>
    internal void CompleteLoads()
    {
        var startedAt = Stopwatch.GetTimestamp();
        _store.PrefetchAhead();
        for (var i = 0; i < _pending.Count;)
        {
            var pending = _pending[i];
            if (pending.DueFrame > _host.Frame)
            {
                i++;
                continue;
            }

            while (pending.Next < pending.Entries.Count && !MustWaitFor(pending.Entries[pending.Next]))
            {
                if (_store.IsLoaded(pending.Entries[pending.Next++])) continue;
                _store.Load(pending.Entries[pending.Next - 1], typeof(EngineObject));
                if (IsOverBudget(startedAt, Budget)) return;
            }

            if (pending.Next < pending.Entries.Count)
            {
                i++;
                continue;
            }

            _pending.RemoveAt(i);
            pending.Finish();
            if (IsOverBudget(startedAt, Budget)) return;
        }
    }

    internal static bool IsOverBudget(long startedAt, TimeSpan budget) =>
        budget != Timeout.InfiniteTimeSpan && Stopwatch.GetElapsedTime(startedAt) > budget;

    private bool MustWaitFor(AssetEntry entry) => Budget != Timeout.InfiniteTimeSpan && _store.IsPrefetching(entry);

    private static string KeyText(object key) => key as string ?? key switch
    {
        AssetReference reference => reference.AssetGuid,
        _ => key.ToString() ?? "",
    };

    private IReadOnlyList<AssetEntry> Find(object? key) => key is null ? [] : _store.Catalogue.Find(KeyText(key));

    private void Begin(AssetOperation operation, IReadOnlyList<AssetEntry> entries, Action finish)
    {
        operation.Held = entries;
        _store.Hold(entries);
        if (_host.Scenes.LoadDelay == 0 && entries.All(_store.IsLoaded)) finish();
        else
        {
            foreach (var entry in entries)
                if (!_store.IsLoaded(entry)) _store.Prefetch(entry);
            _pending.Add(new Pending(entries, finish, _host.Frame + 1 + _host.Scenes.LoadDelay));
        }
    }

    private sealed class Pending(IReadOnlyList<AssetEntry> entries, Action finish, long dueFrame)
    {
        public IReadOnlyList<AssetEntry> Entries => entries;

        public Action Finish => finish;

        public long DueFrame => dueFrame;

        public int Next { get; set; }
    }
}
