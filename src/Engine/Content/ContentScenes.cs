/*
 * Finds scene files by name in the asset store's catalogue and builds their objects through
 * ObjectReader. Build works without preparation, but Prepare can be called repeatedly until it
 * returns true: it parses the file, queues the referenced assets and loads them in slices of time.
 * Build then takes the parsed tree out of the shared dictionary. Prefetch runs on a worker task
 * and leaves that dictionary alone.
 */
using System.Diagnostics;
using Korvex.Engine.Assets;

namespace Korvex.Engine.Content;

/// <summary>Loads scenes from the content folder.</summary>
public sealed class ContentScenes : ISceneSource
{
    public const string Extension = ".scene";

    private readonly AssetStore _store;
    /// <summary>
    /// Trees parsed by Prepare that wait for Build, by scene name. A null root is kept too, so an
    /// unreadable file is not parsed again by the next call.
    /// </summary>
    private readonly Dictionary<string, Prepared> _prepared = [];

    public ContentScenes(AssetStore store) => _store = store;

    public IReadOnlyList<string> BuildOrder => _store.Catalogue.Project.Scenes;

    public bool Has(string name) => Find(name) is not null;

    public void Build(string name, SceneAssembly into)
    {
        var entry = Find(name)!;
        _prepared.Remove(name, out var prepared);
        var root = prepared is null ? new AssetFile(_store, entry).Parse() : prepared.Root;
        if (root is null) throw new InvalidDataException($"{entry} cannot be read");
        new ObjectReader(_store, entry, into.Scene).ReadScene(root);
    }

    public void Prefetch(string name)
    {
        var entry = Find(name)!;
        Task.Run(() =>
        {
            // Errors are ignored here and reported when the scene is loaded.
            var dependencies = new Queue<AssetEntry>();
            if (_store.Catalogue.Parse(entry.Path, new ContentProblems()) is { } root) Collect(root, dependencies);
            foreach (var dependency in dependencies) _store.Prefetch(dependency);
        });
    }

    /// <summary>Parses the file and loads the assets it references, so that building the scene causes no frame spike.</summary>
    public bool Prepare(string name, TimeSpan budget)
    {
        var startedAt = Stopwatch.GetTimestamp();
        if (!_prepared.TryGetValue(name, out var scene))
        {
            scene = new Prepared(new AssetFile(_store, Find(name)!).Parse());
            _prepared[name] = scene;
            if (scene.Root is not null) Collect(scene.Root, scene.Dependencies);
            foreach (var dependency in scene.Dependencies)
                if (!_store.IsLoaded(dependency)) _store.Prefetch(dependency);
        }

        while (scene.Dependencies.TryDequeue(out var dependency))
        {
            if (_store.IsLoaded(dependency)) continue;
            _store.Load(dependency, typeof(EngineObject));
            // The budget is checked after a load, so a call gets through at least one missing
            // asset. If three are missing and each load exceeds the budget, the calls return
            // false, false and true.
            if (AssetSystem.IsOverBudget(startedAt, budget)) return scene.Dependencies.Count == 0;
        }

        return true;
    }

    private AssetEntry? Find(string name)
    {
        foreach (var entry in _store.Catalogue.Entries)
            if (entry.Extension == Extension && entry.Name == name) return entry;
        return null;
    }

    /// <summary>
    /// Queues an 'asset' or 'template' value that matches exactly one catalogue entry and searches
    /// other values further, down to text nodes, which have no items or entries. An asset used
    /// twice is queued twice; Prepare skips it once it is loaded.
    /// </summary>
    private void Collect(ContentNode node, Queue<AssetEntry> dependencies)
    {
        foreach (var item in node.Items) Collect(item, dependencies);
        foreach (var (key, value) in node.Entries)
        {
            // A wrong address is reported when the scene is built, with the field that names it.
            if (key.Text is "asset" or "template" && _store.Catalogue.Find(value.Text) is [var entry]) dependencies.Enqueue(entry);
            else Collect(value, dependencies);
        }
    }

    private sealed record Prepared(ContentNode? Root)
    {
        public Queue<AssetEntry> Dependencies { get; } = new();
    }
}
