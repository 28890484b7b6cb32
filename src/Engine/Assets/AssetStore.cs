using Korvex.Engine.Content;

namespace Korvex.Engine.Assets;

/// <summary>Loads catalogue files through their loaders and caches the results. Synchronous and independent of frames.</summary>
public sealed class AssetStore
{
    private readonly Dictionary<AssetEntry, CachedAsset> _loaded = [];
    private readonly Dictionary<AssetEntry, int> _handles = [];

    private readonly AssetPrefetcher _prefetcher;
    private readonly List<AssetEntry> _prefetchedAhead = [];

    public AssetStore(ContentCatalogue catalogue)
    {
        Catalogue = catalogue;
        _prefetcher = new AssetPrefetcher(this);
        Colors = new ColorReader(this);
    }

    public ContentCatalogue Catalogue { get; }

    internal ColorReader Colors { get; }

    public bool IsLoaded(AssetEntry entry) => _loaded.TryGetValue(entry, out var loaded) && loaded is { IsComplete: true, IsExpired: false };

    /// <summary>Returns the asset as the wanted type; null if it is invalid or of another type.</summary>
    public object? Load(AssetEntry entry, Type wanted)
    {
        if (!_loaded.TryGetValue(entry, out var loaded) || loaded.IsExpired)
        {
            if (AssetLoaders.For(entry.Extension) is not { } loader)
            {
                Catalogue.Problems.Report(new ContentLocation(entry.Path), $"there is no loader for '{entry.Extension}' files");
                return null;
            }

            _loaded[entry] = loaded = new CachedAsset(loader);
            try
            {
                loaded.Asset = _prefetcher.Take(entry) ?? loader.Load(new AssetFile(this, entry));
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or FormatException or InvalidDataException)
            {
                Catalogue.Problems.Report(new ContentLocation(entry.Path), exception.Message);
            }
            catch (Exception exception) when (exception is not OutOfMemoryException)
            {
                // A bad file must never abort the frame. This exception is unexpected, so report its stack trace.
                Catalogue.Problems.Report(new ContentLocation(entry.Path), exception.ToString());
            }

            loaded.IsComplete = true;
            if (loaded.Asset is { Name: "" } unnamed) unnamed.Name = entry.Name;
        }

        return loaded.As(wanted);
    }

    /// <summary>Starts prefetching an asset in the background. Thread-safe.</summary>
    internal void Prefetch(AssetEntry entry) => _prefetcher.Begin(entry);

    /// <summary>See <see cref="IAssetSystem.ReadAhead"/>.</summary>
    internal void ReadAhead(IReadOnlyList<string> keys)
    {
        foreach (var entry in _prefetchedAhead) _prefetcher.Drop(entry);
        _prefetchedAhead.Clear();
        Catalogue.ReadAhead(keys, [.. _loaded.Keys.Where(IsLoaded)]);
    }

    /// <summary>Starts prefetching the images and models that the files read ahead refer to.</summary>
    internal void PrefetchAhead()
    {
        while (Catalogue.TakeAssetAhead() is { } entry)
        {
            if (IsLoaded(entry)) continue;
            _prefetcher.Begin(entry);
            _prefetchedAhead.Add(entry);
        }
    }

    internal bool IsPrefetching(AssetEntry entry) => _prefetcher.IsReading(entry);

    public IReadOnlyList<T> Loaded<T>() where T : EngineObject =>
        [.. _loaded.Values.Select(static l => l.Asset).OfType<T>()];

    internal void Hold(IReadOnlyList<AssetEntry> entries)
    {
        foreach (var entry in entries) _handles[entry] = _handles.GetValueOrDefault(entry) + 1;
    }

    internal void Release(IReadOnlyList<AssetEntry> entries)
    {
        foreach (var entry in entries)
            if (--_handles[entry] == 0) _handles.Remove(entry);
    }

    /// <summary>
    /// Downgrades assets without a handle to weak references. Those still in use are found again by the next load; the rest can
    /// be garbage-collected.
    /// </summary>
    internal void Sweep()
    {
        foreach (var (entry, loaded) in _loaded)
            if (loaded.IsComplete && !_handles.ContainsKey(entry)) loaded.Weaken();
        foreach (var entry in _loaded.Where(static l => l.Value is { IsComplete: true, IsExpired: true }).Select(static l => l.Key).ToArray())
            _loaded.Remove(entry);
    }

    /// <summary>The file that a loaded asset came from.</summary>
    internal AssetEntry? FileOf(EngineObject asset)
    {
        foreach (var (entry, loaded) in _loaded)
            if (ReferenceEquals(loaded.Asset, asset)) return entry;
        return null;
    }

    /// <summary>Caches a newly written object as the file's asset.</summary>
    internal void Put(AssetEntry entry, EngineObject asset) =>
        _loaded[entry] = new CachedAsset(AssetLoaders.For(entry.Extension)!) { Asset = asset, IsComplete = true };

    /// <summary>
    /// Reloads an edited data asset into the existing instance. Returns false if it is not loaded or the file is invalid.
    /// A failed load is forgotten, so that the next one reads the repaired file.
    /// </summary>
    internal bool Reload(AssetEntry entry)
    {
        if (!IsLoaded(entry) || _loaded[entry].Asset is not (DataAsset or null)) return false;
        Catalogue.Problems.Forget(entry.Path);
        if (_loaded[entry].Asset is not DataAsset asset)
        {
            _loaded.Remove(entry);
            return false;
        }

        if (DataAssetLoader.Read(new AssetFile(this, entry)) is not { } fresh || fresh.GetType() != asset.GetType()) return false;
        foreach (var field in AuthoredType.Of(asset.GetType()).Fields) field.Set(asset, field.Get(fresh));
        asset.OnAfterRead();
        asset.OnChanged();
        return true;
    }

    internal void Publish(AssetEntry entry, EngineObject asset) => _loaded[entry].Asset = asset;

    /// <summary>Loads an asset that a file references by address.</summary>
    internal object? LoadDependency(ContentNode address, Type wanted)
    {
        if (Resolve(address) is not { } entry) return null;
        var asset = Load(entry, wanted);

        // The error of a file that cannot be read has been reported.
        if (asset is null && IsLoaded(entry) && _loaded[entry].Asset is not null)
            Catalogue.Problems.Report(address.Place, $"'{address.Text}' is not a {wanted.Name}");
        return asset;
    }

    internal AssetEntry? Resolve(ContentNode address)
    {
        var found = Catalogue.Find(address.Text);
        if (found.Count == 1) return found[0];
        Catalogue.Problems.Report(address.Place, found.Count == 0
            ? $"there is no asset '{address.Text}'"
            : $"'{address.Text}' is ambiguous: it matches {string.Join(" and ", found)}");
        return null;
    }

    private sealed class CachedAsset(IAssetLoader loader)
    {
        private readonly Dictionary<Type, object> _views = [];
        private EngineObject? _asset;
        private WeakReference<EngineObject>? _weak;

        public EngineObject? Asset
        {
            get
            {
                if (_asset is null && _weak is not null && _weak.TryGetTarget(out var alive)) Asset = alive;
                return _asset;
            }
            set
            {
                _asset = value;
                _weak = null;
            }
        }

        public bool IsComplete { get; set; }

        /// <summary>True if the asset was garbage-collected or destroyed and must be loaded again.</summary>
        public bool IsExpired => _asset is { IsDestroyed: true } || (_asset is null && _weak is not null && !_weak.TryGetTarget(out _));

        public void Weaken()
        {
            if (_asset is null) return;
            _weak = new WeakReference<EngineObject>(_asset);
            _asset = null;
            _views.Clear();
        }

        public object? As(Type wanted)
        {
            if (Asset is null || wanted.IsInstanceOfType(Asset)) return Asset;
            if (Asset is SceneObject template) return template.GetComponent(wanted);
            if (_views.TryGetValue(wanted, out var view)) return view;
            view = loader.As(Asset, wanted);
            if (view is not null) _views[wanted] = view;
            return view;
        }
    }
}
