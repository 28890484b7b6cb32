using System.Collections.Concurrent;
using Korvex.Engine.Content;

namespace Korvex.Engine.Assets;

/// <summary>Prefetches assets on background threads. Only for files without dependencies, such as models and plain textures.</summary>
internal sealed class AssetPrefetcher(AssetStore store)
{
    /// <summary>The other threads are left to the requests that loading steps wait for.</summary>
    private static readonly int _maxReaders = Math.Max(1, Environment.ProcessorCount / 2);

    private readonly ConcurrentDictionary<AssetEntry, (DateTime Version, Lazy<EngineObject?> Asset)> _files = new();
    private readonly ConcurrentQueue<Lazy<EngineObject?>> _queue = new();
    private int _readers;

    /// <summary>Thread-safe. Files that cannot be prefetched are ignored and load normally later.</summary>
    public void Begin(AssetEntry entry)
    {
        if (AssetLoaders.For(entry.Extension) is not { } loader || !loader.IsIndependent(entry) || _files.ContainsKey(entry)) return;
        var asset = new Lazy<EngineObject?>(() => Read(loader, entry));
        if (!_files.TryAdd(entry, (File.GetLastWriteTimeUtc(entry.FullPath), asset))) return;
        _queue.Enqueue(asset);
        AddReader();
    }

    public bool IsReading(AssetEntry entry) => _files.TryGetValue(entry, out var file) && !file.Asset.IsValueCreated;

    /// <summary>Returns the prefetched asset, which is read now if no thread has got to it; null if it must be loaded normally.</summary>
    public EngineObject? Take(AssetEntry entry) =>
        _files.TryRemove(entry, out var file) && file.Version == File.GetLastWriteTimeUtc(entry.FullPath) ? file.Asset.Value : null;

    /// <summary>Forgets an asset that nobody has taken.</summary>
    public void Drop(AssetEntry entry) => _files.TryRemove(entry, out _);

    private void AddReader()
    {
        if (Interlocked.Increment(ref _readers) <= _maxReaders) Task.Run(ReadQueue);
        else Interlocked.Decrement(ref _readers);
    }

    private void ReadQueue()
    {
        while (_queue.TryDequeue(out var asset)) _ = asset.Value;
        Interlocked.Decrement(ref _readers);

        // A file that was added meanwhile may have met too many readers.
        if (!_queue.IsEmpty) AddReader();
    }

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
