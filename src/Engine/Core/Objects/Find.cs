namespace Korvex.Engine;

/// <summary>
/// Searches the loaded scenes, skipping objects marked for destruction and scenes that are unloading. The order is stable, and
/// the caller owns the returned lists.
/// </summary>
public static class Find
{
    /// <summary>The first active component of a class, base class or interface: loaded scenes, then the persistent one.</summary>
    public static T? First<T>() where T : class
    {
        var scenes = EngineHost.Current.Scenes;
        foreach (var scene in scenes.All)
            if (scene.IsLoaded && FirstIn<T>(scene) is { } found) return found;
        return FirstIn<T>(scenes.Persistent);
    }

    /// <summary>The first matching component in one scene, searched depth first.</summary>
    public static T? FirstIn<T>(Scene scene, bool includeInactive = false) where T : class
    {
        foreach (var root in scene.Roots)
            if (root.GetComponentInChildren<T>(includeInactive) is { } found) return found;
        return null;
    }

    /// <summary>All matching components, by default including inactive ones: scenes in load order, parents before children.</summary>
    public static List<T> All<T>(bool includePersistent = false, bool includeInactive = true) where T : class
    {
        var found = new List<T>();
        var scenes = EngineHost.Current.Scenes;
        foreach (var scene in scenes.All)
            if (scene.IsLoaded) Collect(scene, found, includeInactive);
        if (includePersistent) Collect(scenes.Persistent, found, includeInactive);
        return found;
    }

    /// <summary>The first active object with a tag.</summary>
    public static SceneObject? WithTag(string tag) => First(tag, static (o, wanted) => o.Tag == wanted);

    /// <summary>The first active object with a name.</summary>
    public static SceneObject? Named(string name) => First(name, static (o, wanted) => o.Name == wanted);

    private static SceneObject? First(string wanted, Func<SceneObject, string, bool> matches)
    {
        var scenes = EngineHost.Current.Scenes;
        foreach (var scene in scenes.All)
            if (scene.IsLoaded && First(scene.Roots, wanted, matches) is { } found) return found;
        return First(scenes.Persistent.Roots, wanted, matches);
    }

    private static SceneObject? First(IReadOnlyList<SceneObject> objects, string wanted, Func<SceneObject, string, bool> matches)
    {
        foreach (var candidate in objects)
        {
            if (!candidate.IsActiveInHierarchy) continue;
            if (matches(candidate, wanted)) return candidate;
            if (First(candidate.Children, wanted, matches) is { } below) return below;
        }

        return null;
    }

    private static void Collect<T>(Scene scene, List<T> into, bool includeInactive) where T : class
    {
        foreach (var root in scene.Roots) root.CollectComponents(into, includeInactive);
    }
}
