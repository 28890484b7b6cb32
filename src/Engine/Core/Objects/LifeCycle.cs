namespace Korvex.Engine;

/// <summary>The order in which hooks run when something is switched on or off, moved or destroyed.</summary>
internal static class LifeCycle
{
    /// <summary>Empty lists for the next passes; hooks begin new passes inside a running one.</summary>
    private static readonly HostValue<Stack<List<Component>>> _lists = new(static () => new Stack<List<Component>>());

    /// <summary>
    /// Wakes what became active at or below an object: first every "created", then every "enabled", each in hierarchy
    /// order. A hook may switch off or destroy its own object; what lies below then does not wake.
    /// </summary>
    public static void Activate(SceneObject root)
    {
        SetFlags(root, ShouldBeActive(root));
        if (!root.IsActiveInHierarchy) return;
        Wake(TakeList(root));
        root.Parent?.ChildrenChanged();
    }

    /// <summary>A scene wakes as one: all its objects are created before the first is enabled.</summary>
    public static void Activate(IReadOnlyList<SceneObject> roots)
    {
        foreach (var root in roots) SetFlags(root, ShouldBeActive(root));
        var components = TakeList();
        foreach (var root in roots) Collect(root, components);
        Wake(components);
    }

    public static void Activate(Component component)
    {
        Create(component);
        Enable(component);
    }

    public static void Deactivate(SceneObject root)
    {
        if (!root.IsActiveInHierarchy) return;
        SetFlags(root, false);
        Sleep(root);
        root.Parent?.ChildrenChanged();
    }

    /// <summary>
    /// After a move: the new place may be active where the old was not, or the other way round. What moves while it
    /// wakes keeps its turn.
    /// </summary>
    public static void Refresh(SceneObject moved)
    {
        var before = moved.IsActiveInHierarchy;
        SetFlags(moved, ShouldBeActive(moved));
        if (before == moved.IsActiveInHierarchy) return;
        if (before) Sleep(moved);
        else Wake(TakeList(moved));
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
        Sleep(root);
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

    private static void Wake(List<Component> components)
    {
        foreach (var component in components) Create(component);
        foreach (var component in components) Enable(component);
        GiveBack(components);
    }

    private static void Sleep(SceneObject root)
    {
        var components = TakeList(root);
        foreach (var component in components) Disable(component);
        GiveBack(components);
    }

    /// <summary>
    /// Components first, then children, in their order. The list is made before the first hook runs, so that hooks may move,
    /// add and remove objects without costing others their turn.
    /// </summary>
    private static void Collect(SceneObject at, List<Component> into)
    {
        for (var i = 0; i < at.Components.Count; i++) into.Add(at.Components[i]);
        for (var i = 0; i < at.Children.Count; i++) Collect(at.Children[i], into);
    }

    private static List<Component> TakeList() => _lists.Value.TryPop(out var list) ? list : [];

    private static List<Component> TakeList(SceneObject root)
    {
        var components = TakeList();
        Collect(root, components);
        return components;
    }

    private static void GiveBack(List<Component> list)
    {
        list.Clear();
        _lists.Value.Push(list);
    }

    private static void Create(Component component)
    {
        if (component.IsAwake || component.IsDestroyed || !component.Owner.IsActiveInHierarchy) return;
        component.IsAwake = true;
        component.Notify(Hooks.Created);
    }

    private static void Enable(Component component)
    {
        if (component.IsRunning || component.IsDestroyed || !component.IsAwake || !component.IsActiveAndEnabled) return;
        component.IsRunning = true;
        EngineHost.Current.Updates.Add(component);
        component.Notify(Hooks.Enabled);
        if (component is { IsRunning: true, Paused: not null }) EngineHost.Current.Routines.Resume(component);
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
            // The hook may have taken the component off, and then the next one has moved up.
            if (i < at.Components.Count && ReferenceEquals(at.Components[i], component)) i++;
        }

        while (at.Children.Count > 0)
        {
            var child = at.Children[0];
            child.Mark();
            Finish(child);
        }

        at.MarkDestroyed();
    }

    private static void Finish(Component component)
    {
        if (component.IsDestroyed) return;
        // The hook may destroy its own object once more.
        var wasAwake = component.IsAwake;
        component.IsAwake = false;
        if (wasAwake) component.Notify(Hooks.Destroyed);
        EngineHost.Current.Routines.StopAll(component);
        component.MarkDestroyed();
    }
}
