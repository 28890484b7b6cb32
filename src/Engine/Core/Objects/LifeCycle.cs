namespace Korvex.Engine;

/// <summary>Runs the lifecycle hooks in the right order when objects are activated, deactivated, reparented or destroyed.</summary>
internal static class LifeCycle
{
    /// <summary>A pool of lists. One is not enough, because a hook can start a nested pass.</summary>
    private static readonly HostValue<Stack<List<Component>>> _listPool = new(static () => new Stack<List<Component>>());

    /// <summary>
    /// Activates a subtree: first every OnCreated, then every OnEnabled, each in hierarchy order. If a hook deactivates or
    /// destroys its own object, the descendants are skipped.
    /// </summary>
    public static void Activate(SceneObject root)
    {
        SetFlags(root, ShouldBeActive(root));
        if (!root.IsActiveInHierarchy) return;
        Wake(RentList(root));
        root.Parent?.ChildrenChanged();
    }

    /// <summary>Activates a whole scene: every OnCreated runs before the first OnEnabled.</summary>
    public static void Activate(IReadOnlyList<SceneObject> roots)
    {
        foreach (var root in roots) SetFlags(root, ShouldBeActive(root));
        var components = RentList();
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
    /// Updates the active state after reparenting. An object that is reparented during activation still gets its hooks in the
    /// original order.
    /// </summary>
    public static void Refresh(SceneObject moved)
    {
        var before = moved.IsActiveInHierarchy;
        SetFlags(moved, ShouldBeActive(moved));
        if (before == moved.IsActiveInHierarchy) return;
        if (before) Sleep(moved);
        else Wake(RentList(moved));
    }

    /// <summary>Enables or disables a component after its own flag changed.</summary>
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

    /// <summary>
    /// Maintains the invariant that an object is active in the hierarchy exactly when its own flag is set and its parent is
    /// active.
    /// </summary>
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
        ReturnList(components);
    }

    private static void Sleep(SceneObject root)
    {
        var components = RentList(root);
        foreach (var component in components) Disable(component);
        ReturnList(components);
    }

    /// <summary>
    /// Collects components depth first. This snapshot is taken before any hook runs, so that hooks can move, add and remove
    /// objects without causing others to be skipped.
    /// </summary>
    private static void Collect(SceneObject at, List<Component> into)
    {
        for (var i = 0; i < at.Components.Count; i++) into.Add(at.Components[i]);
        for (var i = 0; i < at.Children.Count; i++) Collect(at.Children[i], into);
    }

    private static List<Component> RentList() => _listPool.Value.TryPop(out var list) ? list : [];

    private static List<Component> RentList(SceneObject root)
    {
        var components = RentList();
        Collect(root, components);
        return components;
    }

    private static void ReturnList(List<Component> list)
    {
        list.Clear();
        _listPool.Value.Push(list);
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
            // The hook may have removed the component, which shifts the next one to this index.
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
        // Clear the flag first, because the hook may destroy its own object again.
        var wasAwake = component.IsAwake;
        component.IsAwake = false;
        if (wasAwake) component.Notify(Hooks.Destroyed);
        EngineHost.Current.Routines.StopAll(component);
        component.MarkDestroyed();
    }
}
