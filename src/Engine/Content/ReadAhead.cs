using System.Collections.Concurrent;
using Korvex.Engine.Assets;

namespace Korvex.Engine.Content;

/// <summary>
/// Parses the files of the game's first screens on another thread while the window opens. Each file is parsed once: by this
/// or, if the game needs it earlier, by the thread that loads it.
/// </summary>
internal sealed class ReadAhead(ContentCatalogue catalogue)
{
    // Null for a file that has been handed over or that the game has read itself.
    private readonly ConcurrentDictionary<string, Lazy<ParsedFile>?> _files = new();
    private volatile bool _hasBegun;

    /// <summary>The images and models that the parsed files refer to, in the order in which the game will need them.</summary>
    public ConcurrentQueue<AssetEntry> Assets { get; } = new();

    public void Begin()
    {
        _hasBegun = true;
        foreach (var address in catalogue.Project.FirstScreens)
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
