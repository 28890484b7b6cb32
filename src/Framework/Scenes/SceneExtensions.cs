using Korvex.Engine;

namespace Korvex.Quendel.Core.Utilities;

/// <summary>
/// Searches for components over one scene or all loaded ones: roots in order, each object before its children. Lists
/// belong to the caller.
/// </summary>
public static class SceneExtensions
{
    public static T? GetComponent<T>(this Scene scene, bool includeInactive)
        where T : class =>
        Find.FirstIn<T>(scene, includeInactive);

    /// <summary>The first one of all loaded scenes, inactive ones included.</summary>
    public static T? FindObjectOfTypeInScenes<T>()
        where T : class
    {
        foreach (var scene in Engine.Scenes.All)
        {
            if (scene.IsLoaded && scene.GetComponent<T>(includeInactive: true) is { } found) return found;
        }

        return null;
    }

    /// <summary>Inactive ones included.</summary>
    public static List<T> FindObjectsOfTypeInScene<T>(this Scene scene)
        where T : class
    {
        var found = new List<T>();
        Collect(scene.Roots, found, includeChildren: true);
        return found;
    }

    /// <summary>Inactive ones included.</summary>
    /// <param name="includeChildren">False to look at the roots alone, one component each.</param>
    /// <param name="includePersistent">True to add the objects that survive scene loads, behind all others.</param>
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
