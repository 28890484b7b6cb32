using Korvex.Engine;

namespace Korvex.Quendel.Core.Utilities;

/// <summary>
/// Searches one scene or all loaded scenes for components, depth-first in root order. The caller owns the returned lists.
/// </summary>
public static class SceneExtensions
{
    public static T? GetComponent<T>(this Scene scene, bool includeInactive)
        where T : class =>
        Find.FirstIn<T>(scene, includeInactive);

    /// <summary>The first match in all loaded scenes, including inactive objects.</summary>
    public static T? FindObjectOfTypeInScenes<T>()
        where T : class
    {
        foreach (var scene in Engine.Scenes.All)
        {
            if (scene.IsLoaded && scene.GetComponent<T>(includeInactive: true) is { } found) return found;
        }

        return null;
    }

    /// <summary>Includes inactive objects.</summary>
    public static List<T> FindObjectsOfTypeInScene<T>(this Scene scene)
        where T : class
    {
        var found = new List<T>();
        Collect(scene.Roots, found, includeChildren: true);
        return found;
    }

    /// <summary>Includes inactive objects.</summary>
    /// <param name="includeChildren">False to search only the roots, taking one component from each.</param>
    /// <param name="includePersistent">True to append the objects that survive scene loads.</param>
    public static List<T> FindObjectsOfTypeInScenes<T>(bool includeChildren, bool includePersistent)
        where T : Component
    {
        var found = new List<T>();
        foreach (var scene in Engine.Scenes.All)
        {
            if (scene.IsLoaded) Collect(scene.Roots, found, includeChildren);
        }

        if (includePersistent && PersistentObjectAccessor.Instance is { } accessor)
        {
            Collect(accessor.GetAllPersistentRoots(), found, includeChildren);
        }

        return found;
    }

    private static void Collect<T>(IReadOnlyList<SceneObject> roots, List<T> found, bool includeChildren)
        where T : class
    {
        foreach (var root in roots)
        {
            if (includeChildren) root.CollectComponents(found, includeInactive: true);
            else if (root.GetComponent<T>() is { } own) found.Add(own);
        }
    }
}
