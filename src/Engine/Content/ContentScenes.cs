using System.Diagnostics;
using Korvex.Engine.Assets;

namespace Korvex.Engine.Content;

/// <summary>The scenes written below the content folder.</summary>
public sealed class ContentScenes : ISceneSource
{
    public const string Ending = ".scene";

    private readonly AssetStore _store;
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

    public void ReadAhead(string name)
    {
        var entry = Find(name)!;
        Task.Run(() =>
        {
            // Its faults are reported when the scene's turn comes.
            var needs = new Queue<AssetEntry>();
            if (ContentParser.Parse(entry.Path, File.ReadAllText(entry.FullPath), new ContentProblems()) is { } root) Collect(root, needs);
            foreach (var need in needs) _store.ReadAhead(need);
        });
    }

    /// <summary>Reads the file, then the assets that it names, so that building it takes no long frame.</summary>
    public bool Prepare(string name, TimeSpan share)
    {
        var began = Stopwatch.GetTimestamp();
        if (!_prepared.TryGetValue(name, out var scene))
        {
            scene = new Prepared(new AssetFile(_store, Find(name)!).Parse());
            _prepared[name] = scene;
            if (scene.Root is not null) Collect(scene.Root, scene.Needs);
            foreach (var need in scene.Needs)
                if (!_store.IsLoaded(need)) _store.ReadAhead(need);
        }

        while (scene.Needs.TryDequeue(out var need))
        {
            if (_store.IsLoaded(need)) continue;
            _store.Load(need, typeof(EngineObject));
            if (AssetSystem.IsOver(began, share)) return scene.Needs.Count == 0;
        }

        return true;
    }

    private AssetEntry? Find(string name)
    {
        foreach (var entry in _store.Catalogue.Entries)
            if (entry.Ending == Ending && entry.Name == name) return entry;
        return null;
    }

    private void Collect(ContentNode node, Queue<AssetEntry> needs)
    {
        foreach (var item in node.Items) Collect(item, needs);
        foreach (var (key, value) in node.Entries)
        {
            // A wrong address is reported when the scene is built, with the field that names it.
            if (key.Text is "asset" or "template" && _store.Catalogue.Find(value.Text) is [var entry]) needs.Enqueue(entry);
            else Collect(value, needs);
        }
    }

    private sealed record Prepared(ContentNode? Root)
    {
        public Queue<AssetEntry> Needs { get; } = new();
    }
}
