/*
 * Checks a whole catalogue in one pass and returns the problems from its shared list, including
 * those reported before the run. Run compares names first, then loads or builds each entry behind
 * Guard, and finally hands itself to the content rules. By then Assets and Scenes are filled, so
 * rules can use them and FindComponents. Call Run once per instance, because the two lists are not
 * cleared.
 */
using Korvex.Engine.Assets;

namespace Korvex.Engine.Content;

/// <summary>Loads all content as the game does, without running hooks, and collects the errors.</summary>
public sealed class ContentCheck
{
    private readonly AssetStore _store;
    private readonly List<(AssetEntry Entry, EngineObject Asset)> _assets = [];
    private readonly List<(AssetEntry Entry, Scene Scene)> _scenes = [];

    public ContentCheck(ContentCatalogue catalogue) => _store = new AssetStore(catalogue);

    public ContentCatalogue Catalogue => _store.Catalogue;

    /// <summary>Every asset that could be loaded, with its file.</summary>
    public IReadOnlyList<(AssetEntry Entry, EngineObject Asset)> Assets => _assets;

    /// <summary>The scenes, built but not activated.</summary>
    public IReadOnlyList<(AssetEntry Entry, Scene Scene)> Scenes => _scenes;

    public IReadOnlyList<ContentProblem> Run()
    {
        CheckNames();
        var scenes = new ContentScenes(_store);
        foreach (var entry in Catalogue.Entries)
        {
            if (entry.Extension == ContentScenes.Extension) Guard(entry, () => Build(entry, scenes));
            else Guard(entry, () => Load(entry));
        }

        foreach (var rule in TypeRegistry.CreateAll<IContentRule>()) rule.Check(this);
        return Catalogue.Problems.All;
    }

    /// <summary>Every component of a type in templates and scenes, with its file.</summary>
    public IEnumerable<(AssetEntry Entry, T Component)> FindComponents<T>()
        where T : class
    {
        // The query is lazy: each enumeration walks the object trees again.
        var templates = _assets.Where(static asset => asset.Asset is SceneObject).Select(static asset => (asset.Entry, Root: (SceneObject)asset.Asset));
        var stages = _scenes.SelectMany(static scene => scene.Scene.Roots, static (scene, root) => (scene.Entry, Root: root));
        // Inactive objects have to be included, because the scenes here are built without being
        // activated.
        return templates.Concat(stages).SelectMany(
            static at => at.Root.GetComponentsInChildren<T>(includeInactive: true), static (at, component) => (at.Entry, component));
    }

    public void Report(AssetEntry entry, string message) => Catalogue.Problems.Report(new ContentLocation(entry.Path), message);

    private void CheckNames()
    {
        var scenes = new HashSet<string>();
        foreach (var entry in Catalogue.Entries)
        {
            // Find matches labels and ids as well, so the address is compared again. Two files
            // that share an address each get a report that names the other.
            foreach (var other in Catalogue.Find(entry.Address))
                if (other != entry && other.Address == entry.Address)
                    Report(entry, $"{other} has the address '{entry.Address}' too");
            // The set holds file names rather than addresses, and the project's scene list is
            // checked against it below.
            if (entry.Extension == ContentScenes.Extension && !scenes.Add(entry.Name)) Report(entry, $"a second scene is named '{entry.Name}'");
        }

        foreach (var name in Catalogue.Project.Scenes)
            if (!scenes.Contains(name))
                Catalogue.Problems.Report(new ContentLocation("project.yaml"), $"there is no scene '{name}'");
        foreach (var address in Catalogue.Project.FirstScreens)
            if (Catalogue.Find(address).Count == 0)
                Catalogue.Problems.Report(new ContentLocation("project.yaml"), $"there is no asset '{address}'");
    }

    private void Load(AssetEntry entry)
    {
        if (_store.Load(entry, typeof(EngineObject)) is EngineObject asset) _assets.Add((entry, asset));
    }

    private void Build(AssetEntry entry, ContentScenes scenes)
    {
        var scene = new Scene(entry.Name);
        scenes.Build(entry.Name, new SceneAssembly(scene));
        // Reached only if Build returns, so a scene whose build throws is missing from Scenes.
        _scenes.Add((entry, scene));
    }

    /// <summary>An exception in one file's loader must not hide the errors in other files.</summary>
    private void Guard(AssetEntry entry, Action work)
    {
        var known = Catalogue.Problems.All.Count;
        try
        {
            work();
        }
        catch (Exception exception)
        {
            // The exception is reported only if the work added no problem of its own. With 3
            // problems before and 4 now, the failure counts as explained; with 3 still, the
            // message would otherwise be lost.
            if (Catalogue.Problems.All.Count == known) Report(entry, exception.Message);
        }
    }
}
