using Korvex.Engine.Content;

namespace Korvex.Engine.Assets;

/// <summary>Loads files of the catalogue through their loaders and keeps what was loaded. Knows nothing of frames.</summary>
public sealed class AssetStore
{
    private readonly Dictionary<AssetEntry, Loaded> _loaded = [];
    private readonly Dictionary<string, IAssetLoader> _loaders = [];

    public AssetStore(ContentCatalogue catalogue)
    {
        Catalogue = catalogue;
        foreach (var loader in TypeRegistry.CreateAll<IAssetLoader>())
            foreach (var ending in loader.Endings)
                _loaders[ending] = loader;
    }

    public ContentCatalogue Catalogue { get; }

    public bool CanLoad(string ending) => _loaders.ContainsKey(ending);

    public bool IsLoaded(AssetEntry entry) => _loaded.TryGetValue(entry, out var loaded) && loaded.IsComplete;

    /// <summary>The asset as the wanted type; null when it is broken or something else.</summary>
    public object? Load(AssetEntry entry, Type wanted)
    {
        if (!_loaded.TryGetValue(entry, out var loaded))
        {
            if (!_loaders.TryGetValue(entry.Ending, out var loader))
            {
                Catalogue.Problems.Report(new ContentPlace(entry.Path), $"no part of the program reads '{entry.Ending}' files");
                return null;
            }

            _loaded[entry] = loaded = new Loaded(loader);
            try
            {
                loaded.Asset = loader.Load(new AssetFile(this, entry));
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or FormatException or InvalidDataException)
            {
                Catalogue.Problems.Report(new ContentPlace(entry.Path), exception.Message);
            }

            loaded.IsComplete = true;
            if (loaded.Asset is { Name: "" } unnamed) unnamed.Name = entry.Name;
        }

        return loaded.As(wanted);
    }

    internal void Publish(AssetEntry entry, EngineObject asset) => _loaded[entry].Asset = asset;

    /// <summary>What a file refers to by address.</summary>
    internal object? Need(AssetEntry by, ContentNode at, string address, Type wanted)
    {
        if (Resolve(at, address) is not { } entry) return null;
        var asset = Load(entry, wanted);
        if (asset is null && IsLoaded(entry)) Catalogue.Problems.Report(at.Place, $"'{address}' is no {wanted.Name}");
        return asset;
    }

    internal AssetEntry? Resolve(ContentNode at, string address)
    {
        var found = Catalogue.Find(address);
        if (found.Count == 1) return found[0];
        Catalogue.Problems.Report(at.Place, found.Count == 0
            ? $"there is no asset '{address}'"
            : $"'{address}' leads to {string.Join(" and ", found)}");
        return null;
    }

    private sealed class Loaded(IAssetLoader loader)
    {
        public EngineObject? Asset { get; set; }

        public bool IsComplete { get; set; }

        public object? As(Type wanted)
        {
            if (Asset is null || wanted.IsInstanceOfType(Asset)) return Asset;
            return Asset is SceneObject template ? template.GetComponent(wanted) : loader.As(Asset, wanted);
        }
    }
}
