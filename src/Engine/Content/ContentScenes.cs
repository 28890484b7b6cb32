using Korvex.Engine.Assets;

namespace Korvex.Engine.Content;

/// <summary>The scenes written below the content folder.</summary>
public sealed class ContentScenes : ISceneSource
{
    public const string Ending = ".scene";

    private readonly AssetStore _store;
    private readonly Dictionary<string, AssetEntry> _scenes = [];

    public ContentScenes(AssetStore store)
    {
        _store = store;
        foreach (var entry in store.Catalogue.Entries)
            if (entry.Ending == Ending)
                _scenes[entry.Name] = entry;
    }

    public IReadOnlyList<string> BuildOrder => _store.Catalogue.Project.Scenes;

    public bool Has(string name) => _scenes.ContainsKey(name);

    public void Build(string name, SceneAssembly into)
    {
        var entry = _scenes[name];
        if (new AssetFile(_store, entry).Parse() is not { } root) throw new InvalidDataException($"{entry} cannot be read");
        new ObjectReader(_store, entry, into.Scene).ReadScene(root);
    }
}
