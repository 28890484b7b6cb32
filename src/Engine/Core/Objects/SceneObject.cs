using System.Diagnostics.CodeAnalysis;

namespace Korvex.Engine;

/// <summary>A named node of a scene or template. It has components and children, and can be active or inactive.</summary>
public sealed class SceneObject : EngineObject
{
    private readonly List<Component> _components = [];
    private readonly List<SceneObject> _children = [];
    private bool _marked;
    private int _layer;

    /// <summary>Creates an active object in the active scene.</summary>
    public SceneObject(string name) : this(name, new Transform(), EngineHost.Current.Scenes.Active)
    {
    }

    /// <summary>Creates an object with a specific transform type, such as a UI rectangle.</summary>
    public SceneObject(string name, Transform transform) : this(name, transform, EngineHost.Current.Scenes.Active)
    {
    }

    /// <summary>Creates an object in a template (no scene, never awake) or in a scene that is being built.</summary>
    internal SceneObject(string name, Transform transform, Scene? scene)
    {
        Name = name;
        Transform = transform;
        transform.Attach(this);
        _components.Add(transform);
        Scene = scene;
        if (scene is null) return;
        scene.AddRoot(this);
        if (scene.IsAwake) LifeCycle.Activate(this);
    }

    public Transform Transform { get; }

    /// <summary>Null in a template.</summary>
    public Scene? Scene { get; private set; }

    public string Tag { get; set; } = "";

    /// <summary>0 to 31. Setting it does not affect the children.</summary>
    public int Layer
    {
        get => _layer;
        set
        {
            if (_layer == value) return;
            _layer = value;
            foreach (var component in _components) component.OwnerChanged();
        }
    }

    /// <summary>The object's own flag; see also <see cref="IsActiveInHierarchy"/>.</summary>
    public bool IsActive { get; private set; } = true;

    public bool IsActiveInHierarchy { get; internal set; }

    /// <summary>
    /// True if this object or an ancestor is marked for destruction. Searches, layout, drawing and hit tests skip it, but its
    /// components live until the end of the frame.
    /// </summary>
    public bool IsPendingDestroy { get; private set; }

    public SceneObject? Parent { get; private set; }

    /// <summary>In order, without those marked for destruction.</summary>
    public IReadOnlyList<SceneObject> Children => _children;

    public IReadOnlyList<Component> Components => _components;

    public int SiblingIndex => Siblings?.IndexOf(this) ?? 0;

    /// <summary>Names from the root down, joined by slashes.</summary>
    public string Path => Parent is null ? Name : Parent.Path + "/" + Name;

    private List<SceneObject>? Siblings => Parent?._children ?? Scene?.RootList;

    public void SetActive(bool active)
    {
        if (IsActive == active) return;
        IsActive = active;
        if (IsDestroyed || Scene is not { IsAwake: true }) return;
        if (active) LifeCycle.Activate(this);
        else LifeCycle.Deactivate(this);
    }

    /// <summary>Reparents the object, keeping either its world transform or its local transform.</summary>
    public void SetParent(SceneObject? parent, bool keepWorldPlacement = true)
    {
        if (ReferenceEquals(parent, Parent)) return;
        if (parent is not null && parent.IsWithin(this))
        {
            EngineLog.Error($"{Name} cannot become a child of its own child {parent.Name}.", this);
            return;
        }

        var placement = keepWorldPlacement ? Transform.CaptureWorld() : default;
        var previous = Parent;
        Siblings?.Remove(this);
        var scene = parent is null ? Scene ?? EngineHost.Current.Scenes.Active : parent.Scene;
        Parent = parent;
        if (!_marked) (parent?._children ?? scene?.RootList)?.Add(this);
        PropagateScene(scene);
        PropagatePendingDestroy(parent is { IsPendingDestroy: true });
        Transform.ParentChanged();
        if (keepWorldPlacement) Transform.RestoreWorld(placement);
        LifeCycle.Refresh(this);
        previous?.ChildrenChanged();
        parent?.ChildrenChanged();
    }

    public void SetSiblingIndex(int index)
    {
        var siblings = Siblings;
        if (siblings is null || !siblings.Remove(this)) return;
        siblings.Insert(Math.Clamp(index, 0, siblings.Count), this);
        Parent?.ChildrenChanged();
    }

    /// <summary>Finds a direct child by name, or a descendant by slash-separated path. Includes inactive objects.</summary>
    public SceneObject? FindChild(string path)
    {
        var at = this;
        foreach (var name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            SceneObject? next = null;
            foreach (var child in at._children)
            {
                if (child.Name != name) continue;
                next = child;
                break;
            }

            if (next is null) return null;
            at = next;
        }

        return at;
    }

    public bool IsWithin(SceneObject ancestor)
    {
        for (var at = this; at is not null; at = at.Parent)
            if (ReferenceEquals(at, ancestor)) return true;
        return false;
    }

    /// <summary>Adds a component; if the object is active, its hooks run inside the call. Null if a duplicate was rejected.</summary>
    public T AddComponent<T>() where T : Component => (T)AddComponent(typeof(T))!;

    public Component? AddComponent(Type type)
    {
        if (type.IsDefined(typeof(SingleOnObjectAttribute), true) && GetComponent(type) is not null)
        {
            EngineLog.Error($"{Path} already has a {type.Name}; only one is allowed.", this);
            return null;
        }

        var component = Component.Create(type);
        AttachComponent(component);
        if (Scene is { IsAwake: true }) LifeCycle.Activate(component);
        return component;
    }

    /// <summary>Attaches a component without running any hook; for loading and copying.</summary>
    internal void AttachComponent(Component component)
    {
        component.Attach(this);
        _components.Add(component);
    }

    internal void DetachComponent(Component component) => _components.Remove(component);

    /// <summary>The first component of a class, base class or interface on this object.</summary>
    public T? GetComponent<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T wanted && !component.IsMarked) return wanted;
        return null;
    }

    public Component? GetComponent(Type type)
    {
        foreach (var component in _components)
            if (type.IsInstanceOfType(component) && !component.IsMarked) return component;
        return null;
    }

    public bool TryGetComponent<T>([NotNullWhen(true)] out T? component) where T : class
    {
        component = GetComponent<T>();
        return component is not null;
    }

    public List<T> GetComponents<T>() where T : class
    {
        var found = new List<T>();
        foreach (var component in _components)
            if (component is T wanted && !component.IsMarked) found.Add(wanted);
        return found;
    }

    /// <summary>The first matching component on this object or a descendant, in hierarchy order.</summary>
    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !IsActiveInHierarchy) return null;
        if (GetComponent<T>() is { } own) return own;
        foreach (var child in _children)
            if (child.GetComponentInChildren<T>(includeInactive) is { } found) return found;
        return null;
    }

    public List<T> GetComponentsInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        CollectComponents(found, includeInactive);
        return found;
    }

    /// <summary>Appends to the caller's list, to avoid allocation.</summary>
    public void CollectComponents<T>(List<T> into, bool includeInactive = false) where T : class
    {
        if (!includeInactive && !IsActiveInHierarchy) return;
        foreach (var component in _components)
            if (component is T wanted && !component.IsMarked) into.Add(wanted);
        foreach (var child in _children) child.CollectComponents(into, includeInactive);
    }

    /// <summary>The nearest matching component on this object or an ancestor.</summary>
    public T? GetComponentInParent<T>(bool includeInactive = true) where T : class => FindAbove<T>(this, includeInactive);

    /// <summary>The nearest matching component on an ancestor, excluding this object.</summary>
    public T? GetComponentAbove<T>(bool includeInactive = true) where T : class => FindAbove<T>(Parent, includeInactive);

    private static T? FindAbove<T>(SceneObject? from, bool includeInactive) where T : class
    {
        for (var at = from; at is not null; at = at.Parent)
            if ((includeInactive || at.IsActiveInHierarchy) && at.GetComponent<T>() is { } found) return found;
        return null;
    }

    internal void Mark()
    {
        if (_marked) return;
        Siblings?.Remove(this);
        _marked = true;
        PropagatePendingDestroy(true);
        Parent?.ChildrenChanged();
    }

    internal override void Remove()
    {
        if (IsDestroyed) return;
        if (!_marked) Mark();
        LifeCycle.Destroy(this);
    }

    internal void MoveTo(Scene scene)
    {
        if (Parent is not null) SetParent(null);
        if (ReferenceEquals(Scene, scene)) return;
        Siblings?.Remove(this);
        if (!_marked) scene.AddRoot(this);
        PropagateScene(scene);
        LifeCycle.Refresh(this);
    }

    internal void ChildrenChanged()
    {
        if (IsPendingDestroy) return;
        foreach (var component in _components)
            if (component.Kind.Has(Hooks.ChildrenChanged)) component.Notify(Hooks.ChildrenChanged);
    }

    private void PropagateScene(Scene? scene)
    {
        if (ReferenceEquals(Scene, scene)) return;
        Scene = scene;
        foreach (var child in _children) child.PropagateScene(scene);
    }

    private void PropagatePendingDestroy(bool isParentPending)
    {
        var isPending = isParentPending || _marked;
        if (IsPendingDestroy == isPending) return;
        IsPendingDestroy = isPending;
        foreach (var component in _components) component.OwnerChanged();
        foreach (var child in _children) child.PropagatePendingDestroy(isPending);
    }

    public override string ToString() => Scene is null ? Path : $"{Scene.Name}:{Path}";
}
