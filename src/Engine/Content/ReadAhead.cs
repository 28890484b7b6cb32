using System.Collections.Concurrent;
using Korvex.Engine.Assets;

namespace Korvex.Engine.Content;

/// <summary>
/// Parses files on another thread that the game will soon load, such as those of its first screens while the window opens. Each file
/// is parsed once: by this or, if the game needs it earlier, by the thread that loads it.
/// </summary>
internal sealed class ReadAhead(ContentCatalogue catalogue)
{
    // Null for a file that has been handed over or that the game has read itself.
    private readonly ConcurrentDictionary<string, Lazy<ParsedFile>?> _files = new();
    private volatile bool _hasBegun;

    /// <summary>The images and models that the parsed files refer to, in the order in which the game will need them.</summary>
    public ConcurrentQueue<AssetEntry> Assets { get; } = new();

    /// <summary>Reads the files with these addresses and those that they refer to.</summary>
    /// <param name="addresses">In the order in which the game will need them.</param>
    /// <param name="loaded">Files that the game has loaded already.</param>
    public void Begin(IEnumerable<string> addresses, IEnumerable<AssetEntry>? loaded = null)
    {
        foreach (var entry in loaded ?? []) _files[entry.Path] = null;
        _hasBegun = true;
        foreach (var address in addresses)
            foreach (var entry in catalogue.Find(address)) Read(entry);
    }

    /// <summary>Hands over a parsed file, waiting for it if it is being parsed; null if the caller has to parse it.</summary>
    public ParsedFile? Take(string path)
    {
        if (!_hasBegun || _files.TryAdd(path, null)) return null;
        return _files.TryGetValue(path, out var file) && file is not null && _files.TryUpdate(path, null, file) ? file.Value : null;
    }

    private void Read(AssetEntry entry)
    {
        if (entry.Extension != ContentScenes.Extension && AssetLoaders.For(entry.Extension) is not { IsYaml: true })
        {
            if (AssetLoaders.For(entry.Extension)?.IsIndependent(entry) == true) Assets.Enqueue(entry);
            return;
        }

        var file = new Lazy<ParsedFile>(() => catalogue.ParseFile(entry.Path));
        if (_files.TryAdd(entry.Path, file) && file.Value.Root is { } root) Follow(root);
    }

    private void Follow(ContentNode node)
    {
        foreach (var item in node.Items) Follow(item);
        foreach (var (key, value) in node.Entries)
        {
            if (key.Text is "asset" or "template" && catalogue.Find(value.Text) is [var entry]) Read(entry);
            else Follow(value);
        }
    }
}

/// <summary>A YAML file's content and errors.</summary>
internal sealed record ParsedFile(ContentNode? Root, ContentProblems Problems);
