namespace Korvex.Engine;

/// <summary>The order in which hooks run when something is switched on or off, moved or destroyed.</summary>
internal static class LifeCycle
{
    private static readonly Action<Component> _create = Create;
    private static readonly Action<Component> _enable = Enable;
    private static readonly Action<Component> _disable = Disable;

    /// <summary>
    /// Wakes what became active at or below an object: first every "created", then every "enabled", each in hierarchy
    /// order. A hook may switch off or destroy its own object; what lies below then does not wake.
    /// </summary>
    public static void Activate(SceneObject root)
    {
        SetFlags(root, ShouldBeActive(root));
        if (!root.IsActiveInHierarchy) return;
        Walk(root, wakes: true, _create);
        Walk(root, wakes: true, _enable);
        root.Parent?.ChildrenChanged();
    }

    /// <summary>A scene wakes as one: all its objects are created before the first is enabled.</summary>
    public static void Activate(IReadOnlyList<SceneObject> roots)
    {
        var all = roots.ToArray();
        foreach (var root in all) SetFlags(root, ShouldBeActive(root));
        foreach (var root in all) Walk(root, wakes: true, _create);
        foreach (var root in all) Walk(root, wakes: true, _enable);
    }

    public static void Activate(Component component)
    {
        if (!component.Owner.IsActiveInHierarchy) return;
        Create(component);
        if (component.IsDestroyed || !component.Owner.IsActiveInHierarchy) return;
        Enable(component);
    }

    public static void Deactivate(SceneObject root)
    {
        if (!root.IsActiveInHierarchy) return;
        SetFlags(root, false);
        Walk(root, wakes: false, _disable);
        root.Parent?.ChildrenChanged();
    }

    /// <summary>After a move: the new place may be active where the old was not, or the other way round.</summary>
    public static void Refresh(SceneObject moved)
    {
        var before = moved.IsActiveInHierarchy;
        SetFlags(moved, ShouldBeActive(moved));
        if (before && !moved.IsActiveInHierarchy) Walk(moved, wakes: false, _disable);
        else if (moved.IsActiveInHierarchy)
        {
            Walk(moved, wakes: true, _create);
            Walk(moved, wakes: true, _enable);
        }
    }

    /// <summary>After a change of the component's own flag.</summary>
    public static void Refresh(Component component)
    {
        if (component.IsActiveAndEnabled) Enable(component);
        else Disable(component);
    }

    public static void Destroy(SceneObject root)
    {
        SetFlags(root, false);
        Walk(root, wakes: false, _disable);
        Finish(root);
    }

    public static void Destroy(Component component)
    {
        Disable(component);
        Finish(component);
        component.Owner.DetachComponent(component);
    }

    private static bool ShouldBeActive(SceneObject at) =>
        at is { IsActive: true, IsDestroyed: false, Scene.IsAwake: true } &&
        (at.Parent is null || at.Parent.IsActiveInHierarchy);

    /// <summary>An object is active exactly when its own flag is on and its parent is active; this keeps it so.</summary>
    private static void SetFlags(SceneObject at, bool active)
    {
        if (at.IsActiveInHierarchy == active) return;
        at.IsActiveInHierarchy = active;
        for (var i = 0; i < at.Children.Count; i++) SetFlags(at.Children[i], active && at.Children[i].IsActive);
    }

    private static void Create(Component component)
    {
        if (component.IsAwake || component.IsDestroyed) return;
        component.IsAwake = true;
        component.Notify(Hooks.Created);
    }

    private static void Enable(Component component)
    {
        if (component.IsRunning || component.IsDestroyed || !component.IsAwake || !component.Enabled) return;
        component.IsRunning = true;
        EngineHost.Current.Updates.Add(component);
        component.Notify(Hooks.Enabled);
        if (component is { IsRunning: true, Paused: not null }) EngineHost.Current.Routines.Resume(component);
    }

    /// <summary>Components first, then children, in their order. Wakes only while the object is active, but puts all to sleep.</summary>
    private static void Walk(SceneObject at, bool wakes, Action<Component> call)
    {
        for (var i = 0; i < at.Components.Count;)
        {
            if (wakes && (!at.IsActiveInHierarchy || at.IsDestroyed)) return;
            var component = at.Components[i];
            call(component);
            i = After(at.Components, i, component);
        }

        for (var i = 0; i < at.Children.Count;)
        {
            if (wakes && !at.IsActiveInHierarchy) return;
            var child = at.Children[i];
            Walk(child, wakes, call);
            i = After(at.Children, i, child);
        }
    }

    private static void Disable(Component component)
    {
        if (!component.IsRunning) return;
        component.IsRunning = false;
        EngineHost.Current.Updates.Remove(component);
        component.Notify(Hooks.Disabled);
    }

    private static void Finish(SceneObject at)
    {
        for (var i = 0; i < at.Components.Count;)
        {
            var component = at.Components[i];
            Finish(component);
            i = After(at.Components, i, component);
        }

        while (at.Children.Count > 0)
        {
            var child = at.Children[0];
            child.Mark();
            Finish(child);
        }

        at.MarkDestroyed();
    }

    /// <summary>
    /// The next index to look at. A hook may have taken the item out of its list, and then the next one has moved up; an
    /// item that was looked at already does nothing a second time.
    /// </summary>
    private static int After<T>(IReadOnlyList<T> list, int index, T item) where T : class =>
        index < list.Count && ReferenceEquals(list[index], item) ? index + 1 : index;

    private static void Finish(Component component)
    {
        if (component.IsDestroyed) return;
        if (component.IsAwake) component.Notify(Hooks.Destroyed);
        EngineHost.Current.Routines.StopAll(component);
        component.MarkDestroyed();
    }
}
