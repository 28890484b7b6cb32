namespace Korvex.Engine.Ui;

/// <summary>
/// Lays out one tree: wanted widths from the leaves up, widths from the root down, then the same for heights. So wrapped
/// text knows its width before it is asked for its height.
/// </summary>
internal static class LayoutPass
{
    public static void Run(RectTransform root)
    {
        for (var axis = 0; axis < 2; axis++)
        {
            Measure(root, axis);
            Arrange(root, axis);
        }
    }

    public static LayoutGroup? GroupOf(RectTransform rect)
    {
        var components = rect.Owner.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is LayoutGroup { Enabled: true, IsDoomed: false } group) return group;
        return null;
    }

    public static bool HasLayout(RectTransform rect)
    {
        var components = rect.Owner.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is LayoutGroup or ISelfLayout && components[i] is { Enabled: true, IsDoomed: false })
                return true;
        return false;
    }

    /// <summary>What an object wants along an axis: the answer with the highest priority, else null.</summary>
    public static float? Wanted(RectTransform rect, int axis)
    {
        var (best, priority) = (default(float?), int.MinValue);
        var components = rect.Owner.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not (ILayoutSource source and Component { Enabled: true, IsDoomed: false })) continue;
            if (source.LayoutPriority < priority) continue;
            var wanted = axis == 0 ? source.PreferredWidth : source.PreferredHeight;
            if (wanted < 0) continue;
            best = source.LayoutPriority == priority && best is { } other ? MathF.Max(other, wanted) : wanted;
            priority = source.LayoutPriority;
        }

        return best;
    }

    /// <summary>Takes part in its parent's layout.</summary>
    public static bool IsPlaced(SceneObject child) => child.IsActive && child.Transform is RectTransform && !IgnoresLayout(child);

    /// <summary>The parent, when its layout places this object.</summary>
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

        SizeItself(rect, axis, fromContent: true);
    }

    private static void Arrange(RectTransform rect, int axis)
    {
        SizeItself(rect, axis, fromContent: false);
        if (GroupOf(rect) is not { } group) return;
        group.Arrange(axis);
        var children = rect.Owner.Children;
        for (var i = 0; i < children.Count; i++)
            if (IsPlaced(children[i])) Arrange((RectTransform)children[i].Transform, axis);
    }

    private static void SizeItself(RectTransform rect, int axis, bool fromContent)
    {
        var components = rect.Owner.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is ISelfLayout own && own.FollowsContent == fromContent && components[i] is { Enabled: true, IsDoomed: false })
                own.SizeItself(axis);
    }
}
