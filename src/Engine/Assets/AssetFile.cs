using Korvex.Engine.Content;

namespace Korvex.Engine.Assets;

/// <summary>What a loader gets to read: the file, its settings, and the assets it refers to.</summary>
public sealed class AssetFile
{
    internal AssetFile(AssetStore store, AssetEntry entry, bool isAhead = false)
    {
        Store = store;
        Entry = entry;
        IsAhead = isAhead;
    }

    internal AssetStore Store { get; }

    public AssetEntry Entry { get; }

    /// <summary>Read on another thread, where a loader must not touch other assets.</summary>
    internal bool IsAhead { get; }

    public string Name => Entry.Name;

    public byte[] ReadBytes() => File.ReadAllBytes(Entry.FullPath);

    public string ReadText() => File.ReadAllText(Entry.FullPath);

    /// <summary>The file as YAML; null after a reported fault.</summary>
    public ContentNode? Parse()
    {
        var root = ContentParser.Parse(Entry.Path, ReadText(), Store.Catalogue.Problems);
        if (root?["address"] is { } address && address.Text != Entry.Address)
            Report(address.Place, "the catalogue reads addresses only at the top of a file, before any field");
        return root;
    }

    public void Report(string message) => Report(new ContentPlace(Entry.Path), message);

    public void Report(ContentPlace place, string message)
    {
        if (IsAhead) throw new NotAheadException();
        Store.Catalogue.Problems.Report(place, message);
    }

    /// <summary>
    /// Import settings from the folder's `assets.yaml`, read into the fields of a plain class; what is not written
    /// there keeps the class's default.
    /// </summary>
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

    /// <summary>Reports every entry of a map that its reader does not know.</summary>
    public void AllowOnly(ContentNode map, params ReadOnlySpan<string> keys)
    {
        foreach (var (key, _) in map.Entries)
            if (!keys.Contains(key.Text))
                Report(key.Place, $"'{key.Text}' is not known here; known are {string.Join(", ", keys!)}");
    }

    /// <summary>An asset that this one needs, by address. A missing one is reported at the place that names it.</summary>
    public T? Need<T>(ContentNode address) where T : class => Store.Need(address, typeof(T)) as T;

    /// <summary>Makes the asset known before it is complete, so that assets may refer to each other in a circle.</summary>
    public void Publish(EngineObject asset) => Store.Publish(Entry, asset);
}
