/*
 * Walks a tree of layout groups recursively, once per axis, and calls the layout components found
 * on each object. Measure visits the children before their group, while Arrange lets a group place
 * its children before descending into them. Both descend only through objects with an enabled
 * group. LayoutQueue supplies the root, which it finds with PlacedBy and HasLayout.
 */
namespace Korvex.Engine.Ui;

/// <summary>
/// Lays out one tree: measures widths bottom-up, arranges them top-down, then does the same for heights. Wrapped text therefore
/// has its width before its height is measured.
/// </summary>
internal static class LayoutPass
{
    public static void Run(RectTransform root)
    {
        for (var axis = 0; axis < 2; axis++)
        {
            // Must precede arranging, which uses the Placed list that each group refills here.
            Measure(root, axis);
            Arrange(root, axis);
        }
    }

    public static LayoutGroup? GroupOf(RectTransform rect)
    {
        var components = rect.Owner.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is LayoutGroup { Enabled: true, IsPendingDestroy: false } group) return group;
        return null;
    }

    /// <summary>
    /// A self-sizing component is enough, so an object without a group can still be the root of a
    /// layout.
    /// </summary>
    public static bool HasLayout(RectTransform rect)
    {
        var components = rect.Owner.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is LayoutGroup or ISelfLayout && components[i] is { Enabled: true, IsPendingDestroy: false })
                return true;
        return false;
    }

    /// <summary>The preferred size along an axis from the highest-priority source; null if there is none.</summary>
    public static float? PreferredSize(RectTransform rect, int axis)
    {
        // Equal priorities take the larger value and a higher one replaces it: 80 and 120 at
        // priority 0 give 120, but adding 50 at priority 1 gives 50, in whatever order the
        // components are listed.
        var (best, priority) = (default(float?), int.MinValue);
        var components = rect.Owner.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not (ILayoutSource source and Component { Enabled: true, IsPendingDestroy: false })) continue;
            if (source.LayoutPriority < priority) continue;
            var preferred = axis == 0 ? source.PreferredWidth : source.PreferredHeight;
            // Skipped before the priority is raised, so an override of -1 leaves lower-priority
            // sources in effect.
            if (preferred < 0) continue;
            best = source.LayoutPriority == priority && best is { } other ? MathF.Max(other, preferred) : preferred;
            priority = source.LayoutPriority;
        }

        return best;
    }

    /// <summary>True if the child takes part in its parent's layout.</summary>
    public static bool IsPlaced(SceneObject child) => child.IsActive && child.Transform is RectTransform && !IgnoresLayout(child);

    /// <summary>The parent, if its layout group positions this object; otherwise null.</summary>
    public static RectTransform? PlacedBy(RectTransform rect) =>
        rect.Owner.Parent?.Transform is RectTransform parent && GroupOf(parent) is not null && !IgnoresLayout(rect.Owner) ? parent : null;

    private static bool IgnoresLayout(SceneObject child)
    {
        for (var i = 0; i < child.Components.Count; i++)
            if (child.Components[i] is LayoutElement { IgnoresLayout: true, Enabled: true }) return true;
        return false;
    }

    private static void Measure(RectTransform rect, int axis)
    {
        if (GroupOf(rect) is { } group)
        {
            var children = rect.Owner.Children;
            for (var i = 0; i < children.Count; i++)
                if (IsPlaced(children[i])) Measure((RectTransform)children[i].Transform, axis);
            group.Measure(axis);
        }

        // Comes after the group is measured, because the component may read the group's new
        // preferred size.
        SizeItself(rect, axis, fromContent: true);
    }

    private static void Arrange(RectTransform rect, int axis)
    {
        // Comes before the group arranges, because children are positioned within this object's
        // size.
        SizeItself(rect, axis, fromContent: false);
        if (GroupOf(rect) is not { } group) return;
        // Children get their size and position here, before the loop below arranges their own
        // contents.
        group.Arrange(axis);
        var children = rect.Owner.Children;
        for (var i = 0; i < children.Count; i++)
            if (IsPlaced(children[i])) Arrange((RectTransform)children[i].Transform, axis);
    }

    /// <summary>
    /// Each component runs in just one of the two phases, chosen by FollowsContent.
    /// </summary>
    private static void SizeItself(RectTransform rect, int axis, bool fromContent)
    {
        var components = rect.Owner.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is ISelfLayout own && own.FollowsContent == fromContent && components[i] is { Enabled: true, IsPendingDestroy: false })
                own.SizeItself(axis);
    }
}
