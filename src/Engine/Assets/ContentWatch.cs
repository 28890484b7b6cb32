using System.Collections.Concurrent;

namespace Korvex.Engine.Assets;

/// <summary>
/// Reads data assets again when their files are edited while the program runs, into the same objects, so that a value can
/// be tuned by saving a file.
/// </summary>
public sealed class ContentWatch : IDisposable
{
    // Editors write a file in several steps.
    private const long QuietMilliseconds = 100;

    private readonly AssetStore _store;
    private readonly FileSystemWatcher _watcher;
    private readonly ConcurrentDictionary<string, long> _changed = new();

    /// <summary>Watches the running host's content until it is disposed.</summary>
    public ContentWatch(EngineHost host)
    {
        _store = host.AssetStore;
        _watcher = new FileSystemWatcher(_store.Catalogue.Folder) { IncludeSubdirectories = true };
        _watcher.Changed += Note;
        _watcher.Created += Note;
        _watcher.Deleted += Note;
        _watcher.Renamed += Note;
        host.AddStep(FrameStep.Completions, Step);
        try
        {
            _watcher.EnableRaisingEvents = true;
        }
        catch (IOException exception)
        {
            // Systems limit how many folders a user may watch; the game plays without it.
            EngineLog.Warning($"Edited content is not read again: {exception.Message}");
        }
    }

    public void Dispose() => _watcher.Dispose();

    private void Note(object sender, FileSystemEventArgs change) => _changed[change.FullPath] = global::System.Environment.TickCount64;

    private void Step()
    {
        if (_changed.IsEmpty) return;
        foreach (var (path, time) in _changed)
        {
            if (global::System.Environment.TickCount64 - time < QuietMilliseconds || !_changed.TryRemove(path, out _)) continue;
            var inside = Path.GetRelativePath(_store.Catalogue.Folder, path).Replace('\\', '/');
            var known = _store.Catalogue.AtPath(inside);
            if (known is null || !File.Exists(path)) _store.Catalogue.Refresh();
            else if (_store.Reread(known)) EngineLog.Info($"{known} was read again.");
        }
    }
}
