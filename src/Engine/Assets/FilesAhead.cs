using System.Collections.Concurrent;
using Korvex.Engine.Content;

namespace Korvex.Engine.Assets;

/// <summary>
/// Reads files on other threads that the game will soon ask for. Only models and plain pictures: they need nothing else.
/// </summary>
internal sealed class FilesAhead(AssetStore store)
{
    private readonly ConcurrentDictionary<AssetEntry, (DateTime Version, Task<EngineObject?> Reading)> _files = new();

    /// <summary>May be called on any thread. A file that cannot be read ahead is left to its turn.</summary>
    public void Begin(AssetEntry entry)
    {
        if (AssetLoaders.For(entry.Ending) is not { } loader || !loader.IsIndependent(entry) || _files.ContainsKey(entry)) return;
        var version = File.GetLastWriteTimeUtc(entry.FullPath);
        _files.TryAdd(entry, (version, Task.Run(() => Read(loader, entry))));
    }

    /// <summary>The asset, if need be after a short wait; null when it has to be read now.</summary>
    public EngineObject? Take(AssetEntry entry) =>
        _files.TryRemove(entry, out var file) && file.Version == File.GetLastWriteTimeUtc(entry.FullPath)
            ? file.Reading.GetAwaiter().GetResult()
            : null;

    private EngineObject? Read(IAssetLoader loader, AssetEntry entry)
    {
        try
        {
            return loader.Load(new AssetFile(store, entry, isAhead: true));
        }
        catch (Exception exception) when (exception is not OutOfMemoryException)
        {
            // Read again in its turn, it fails where somebody hears of it.
            return null;
        }
    }
}
