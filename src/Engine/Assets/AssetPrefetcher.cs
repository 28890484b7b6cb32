using System.Collections.Concurrent;
using Korvex.Engine.Content;

namespace Korvex.Engine.Assets;

/// <summary>Prefetches assets on background threads. Only for files without dependencies, such as models and plain textures.</summary>
internal sealed class AssetPrefetcher(AssetStore store)
{
    private readonly ConcurrentDictionary<AssetEntry, (DateTime Version, Task<EngineObject?> Reading)> _files = new();

    /// <summary>Thread-safe. Files that cannot be prefetched are ignored and load normally later.</summary>
    public void Begin(AssetEntry entry)
    {
        if (AssetLoaders.For(entry.Extension) is not { } loader || !loader.IsIndependent(entry) || _files.ContainsKey(entry)) return;
        var version = File.GetLastWriteTimeUtc(entry.FullPath);
        _files.TryAdd(entry, (version, Task.Run(() => Read(loader, entry))));
    }

    public bool IsReading(AssetEntry entry) => _files.TryGetValue(entry, out var file) && !file.Reading.IsCompleted;

    /// <summary>Returns the prefetched asset, blocking until it is ready; null if it must be loaded normally.</summary>
    public EngineObject? Take(AssetEntry entry) =>
        _files.TryRemove(entry, out var file) && file.Version == File.GetLastWriteTimeUtc(entry.FullPath)
            ? file.Reading.GetAwaiter().GetResult()
            : null;

    private EngineObject? Read(IAssetLoader loader, AssetEntry entry)
    {
        try
        {
            return loader.Load(new AssetFile(store, entry, isPrefetch: true));
        }
        catch (Exception exception) when (exception is not OutOfMemoryException)
        {
            // The normal load will fail in the same way and report the error.
            return null;
        }
    }
}
