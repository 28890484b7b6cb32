using Korvex.Engine.Content;

namespace Korvex.Engine.Assets;

/// <summary>Loads files of the catalogue through their loaders and keeps what was loaded. Knows nothing of frames.</summary>
public sealed class AssetStore
{
    private readonly Dictionary<AssetEntry, Kept> _loaded = [];
    private readonly Dictionary<AssetEntry, int> _handles = [];

    private readonly FilesAhead _ahead;

    public AssetStore(ContentCatalogue catalogue)
    {
        Catalogue = catalogue;
        _ahead = new FilesAhead(this);
    }

    public ContentCatalogue Catalogue { get; }

    public bool IsLoaded(AssetEntry entry) => _loaded.TryGetValue(entry, out var loaded) && loaded is { IsComplete: true, IsGone: false };

    /// <summary>The asset as the wanted type; null when it is broken or something else.</summary>
    public object? Load(AssetEntry entry, Type wanted)
    {
        if (!_loaded.TryGetValue(entry, out var loaded) || loaded.IsGone)
        {
            if (AssetLoaders.For(entry.Ending) is not { } loader)
            {
                Catalogue.Problems.Report(new ContentPlace(entry.Path), $"no part of the program reads '{entry.Ending}' files");
                return null;
            }

            _loaded[entry] = loaded = new Kept(loader);
            try
            {
                loaded.Asset = _ahead.Take(entry) ?? loader.Load(new AssetFile(this, entry));
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or FormatException or InvalidDataException)
            {
                Catalogue.Problems.Report(new ContentPlace(entry.Path), exception.Message);
            }
            catch (Exception exception) when (exception is not OutOfMemoryException)
            {
                // No file may end the frame that loads it. Nobody foresaw this fault, so its whole trace is told.
                Catalogue.Problems.Report(new ContentPlace(entry.Path), exception.ToString());
            }

            loaded.IsComplete = true;
            if (loaded.Asset is { Name: "" } unnamed) unnamed.Name = entry.Name;
        }

        return loaded.As(wanted);
    }

    /// <summary>Begins to read what will soon be loaded, beside the frame. May be called on any thread.</summary>
    internal void ReadAhead(AssetEntry entry) => _ahead.Begin(entry);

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
    /// Lets go of what no handle holds. What a scene, another asset or the game's own code still uses stays in memory
    /// and is found again by the next load; the rest is the garbage collector's.
    /// </summary>
    internal void Sweep()
    {
        foreach (var (entry, loaded) in _loaded)
            if (loaded.IsComplete && !_handles.ContainsKey(entry)) loaded.LetGo();
        foreach (var entry in _loaded.Where(static l => l.Value is { IsComplete: true, IsGone: true }).Select(static l => l.Key).ToArray())
            _loaded.Remove(entry);
    }

    /// <summary>The file that a loaded asset came from.</summary>
    internal AssetEntry? FileOf(EngineObject asset)
    {
        foreach (var (entry, loaded) in _loaded)
            if (ReferenceEquals(loaded.Asset, asset)) return entry;
        return null;
    }

    /// <summary>Makes an object that was just written the file's asset.</summary>
    internal void Put(AssetEntry entry, EngineObject asset) =>
        _loaded[entry] = new Kept(AssetLoaders.For(entry.Ending)!) { Asset = asset, IsComplete = true };

    /// <summary>Reads an edited data asset into the object that everybody holds. False when it is not loaded, or broken.</summary>
    internal bool Reread(AssetEntry entry)
    {
        if (!IsLoaded(entry) || _loaded[entry].Asset is not DataAsset asset) return false;
        Catalogue.Problems.Forget(entry.Path);
        if (DataAssetLoader.Read(new AssetFile(this, entry)) is not { } fresh || fresh.GetType() != asset.GetType()) return false;
        foreach (var field in AuthoredType.Of(asset.GetType()).Fields) field.Set(asset, field.Get(fresh));
        asset.OnAfterRead();
        asset.OnChanged();
        return true;
    }

    internal void Publish(AssetEntry entry, EngineObject asset) => _loaded[entry].Asset = asset;

    /// <summary>What a file refers to by address.</summary>
    internal object? Need(ContentNode address, Type wanted)
    {
        if (Resolve(address) is not { } entry) return null;
        var asset = Load(entry, wanted);
        if (asset is null && IsLoaded(entry)) Catalogue.Problems.Report(address.Place, $"'{address.Text}' is no {wanted.Name}");
        return asset;
    }

    internal AssetEntry? Resolve(ContentNode address)
    {
        var found = Catalogue.Find(address.Text);
        if (found.Count == 1) return found[0];
        Catalogue.Problems.Report(address.Place, found.Count == 0
            ? $"there is no asset '{address.Text}'"
            : $"'{address.Text}' leads to {string.Join(" and ", found)}");
        return null;
    }

    private sealed class Kept(IAssetLoader loader)
    {
        private readonly Dictionary<Type, object> _views = [];
        private EngineObject? _asset;
        private WeakReference<EngineObject>? _letGo;

        public EngineObject? Asset
        {
            get
            {
                if (_asset is null && _letGo is not null && _letGo.TryGetTarget(out var living)) Asset = living;
                return _asset;
            }
            set
            {
                _asset = value;
                _letGo = null;
            }
        }

        public bool IsComplete { get; set; }

        /// <summary>Nobody used it any more, or somebody destroyed it: the file has to be read again.</summary>
        public bool IsGone => _asset is { IsDestroyed: true } || (_asset is null && _letGo is not null && !_letGo.TryGetTarget(out _));

        public void LetGo()
        {
            if (_asset is null) return;
            _letGo = new WeakReference<EngineObject>(_asset);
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
