/*
 * Orders two objects without walking the tree: the deeper one is lifted to the other's depth, then
 * both climb until they share a parent and their sibling positions decide.
 */
namespace Korvex.Engine.Ui;

/// <summary>Compares objects in depth-first hierarchy order: parents before children.</summary>
internal static class HierarchyOrder
{
    public static int Compare(SceneObject a, SceneObject b)
    {
        if (ReferenceEquals(a, b)) return 0;
        var (depthA, depthB) = (Depth(a), Depth(b));
        var (atA, atB) = (a, b);
        for (var i = depthA; i > depthB; i--) atA = atA.Parent!;
        for (var i = depthB; i > depthA; i--) atB = atB.Parent!;
        // Meeting here means one object is an ancestor of the other, so the shallower sorts first.
        if (ReferenceEquals(atA, atB)) return depthA.CompareTo(depthB);
        while (!ReferenceEquals(atA.Parent, atB.Parent)) (atA, atB) = (atA.Parent!, atB.Parent!);
        // Roots of different scenes are ordered by creation.
        return ReferenceEquals(atA.Scene, atB.Scene)
            ? atA.SiblingIndex.CompareTo(atB.SiblingIndex)
            : atA.Id.CompareTo(atB.Id);
    }

    private static int Depth(SceneObject at)
    {
        var depth = 0;
        for (var above = at.Parent; above is not null; above = above.Parent) depth++;
        return depth;
    }
}
