using System.Collections.Concurrent;

namespace Korvex.Engine.Assets;

/// <summary>Hot-reloads edited data assets into their existing instances, so that values can be tuned while the game runs.</summary>
public sealed class ContentWatch : IDisposable
{
    // Debounce, because editors save a file in several steps.
    private const long DebounceMilliseconds = 100;

    private readonly AssetStore _store;
    private readonly FileSystemWatcher _watcher;
    private readonly ConcurrentDictionary<string, long> _changed = new();

    /// <summary>Watches the running host's content until it is disposed.</summary>
    public ContentWatch(EngineHost host)
    {
        _store = host.AssetStore;
        _watcher = new FileSystemWatcher(_store.Catalogue.Folder) { IncludeSubdirectories = true };
        _watcher.Changed += OnFileChanged;
        _watcher.Created += OnFileChanged;
        _watcher.Deleted += OnFileChanged;
        _watcher.Renamed += OnFileChanged;
        host.AddStep(FrameStep.Completions, Step);
        try
        {
            _watcher.EnableRaisingEvents = true;
        }
        catch (IOException exception)
        {
            // The system limits the number of file watches; the game runs fine without hot reload.
            EngineLog.Warning($"Content hot reload is unavailable: {exception.Message}");
        }
    }

    public void Dispose() => _watcher.Dispose();

    private void OnFileChanged(object sender, FileSystemEventArgs change) => _changed[change.FullPath] = global::System.Environment.TickCount64;

    private void Step()
    {
        if (_changed.IsEmpty) return;
        foreach (var (path, time) in _changed)
        {
            if (global::System.Environment.TickCount64 - time < DebounceMilliseconds || !_changed.TryRemove(path, out _)) continue;
            var inside = Path.GetRelativePath(_store.Catalogue.Folder, path).Replace('\\', '/');
            var known = _store.Catalogue.AtPath(inside);
            if (known is null || !File.Exists(path)) _store.Catalogue.Refresh();
            else if (_store.Reload(known)) EngineLog.Info($"{known} was reloaded.");
        }
    }
}
