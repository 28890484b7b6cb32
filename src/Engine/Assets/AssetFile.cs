using Korvex.Engine.Content;

namespace Korvex.Engine.Assets;

/// <summary>The input of an asset loader: the file, its import settings and access to the assets it references.</summary>
public sealed class AssetFile
{
    internal AssetFile(AssetStore store, AssetEntry entry, bool isPrefetch = false)
    {
        Store = store;
        Entry = entry;
        IsPrefetch = isPrefetch;
    }

    internal AssetStore Store { get; }

    public AssetEntry Entry { get; }

    /// <summary>True when prefetching on a background thread, where a loader must not touch other assets.</summary>
    internal bool IsPrefetch { get; }

    public string Name => Entry.Name;

    public byte[] ReadBytes() => File.ReadAllBytes(Entry.FullPath);

    public string ReadText() => File.ReadAllText(Entry.FullPath);

    /// <summary>Decodes the file, unless an earlier host of this process has kept the result. It must not depend on other files.</summary>
    internal T Decode<T>(Func<T> decode, Func<T, bool>? isShareable = null)
        where T : notnull => Store.Catalogue.Decode(Entry.FullPath, decode, isShareable);

    /// <summary>Parses the file as YAML; returns null after reporting an error.</summary>
    public ContentNode? Parse()
    {
        var root = Store.Catalogue.Parse(Entry.Path);
        if (root?["address"] is { } address && address.Text != Entry.Address)
            Report(address.Place, "the catalogue reads addresses only at the top of a file, before any field");
        return root;
    }

    public void Report(string message) => Report(new ContentLocation(Entry.Path), message);

    public void Report(ContentLocation place, string message)
    {
        if (IsPrefetch) throw new PrefetchAbortedException();
        Store.Catalogue.Problems.Report(place, message);
    }

    /// <summary>Reads the import settings from the folder's `assets.yaml` into a plain class. Omitted fields keep their defaults.</summary>
    public T Settings<T>() where T : class, new()
    {
        var settings = new T();
        if (Entry.Settings is { } written) Fill(settings, written, "address", "labels");
        return settings;
    }

    /// <summary>Writes a map's entries into the fields of the same names.</summary>
    public void Fill(object target, ContentNode map, params ReadOnlySpan<string> except) =>
        new ValueReader(Store).Fill(target, map, except);

    /// <summary>Reads a single value into a field.</summary>
    public void Read(object target, string field, ContentNode value) =>
        new ValueReader(Store).Set(target, value, field, value, null);

    /// <summary>Reports every key of a map that is not in the given list.</summary>
    public void AllowOnly(ContentNode map, params ReadOnlySpan<string> keys)
    {
        foreach (var (key, _) in map.Entries)
            if (!keys.Contains(key.Text))
                Report(key.Place, $"unknown key '{key.Text}'; expected one of {string.Join(", ", keys!)}");
    }

    /// <summary>Loads a dependency by address. A missing asset is reported at the location of the reference.</summary>
    public T? LoadDependency<T>(ContentNode address) where T : class => Store.LoadDependency(address, typeof(T)) as T;

    /// <summary>Registers the asset before it is fully loaded, which allows circular references.</summary>
    public void Publish(EngineObject asset) => Store.Publish(Entry, asset);
}
