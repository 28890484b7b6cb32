using System.Collections;

namespace Korvex.Engine;

/// <summary>
/// Behaviour attached to a scene object. The engine calls its hooks in frame order; an exception in a hook is logged and aborts
/// only that call.
/// </summary>
public abstract class Component : EngineObject
{
    private bool _enabled = true;

    protected Component() => Kind = ComponentKind.Of(GetType());

    public SceneObject Owner { get; private set; } = null!;

    public Transform Transform => Owner.Transform;

    public override string Name
    {
        get => Owner is null ? base.Name : Owner.Name;
        set
        {
            if (Owner is null) base.Name = value;
            else Owner.Name = value;
        }
    }

    /// <summary>The component's own enabled flag. It runs only while its object is also active.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            FlagChanged();
            if (IsDestroyed || !IsAwake) return;
            LifeCycle.Refresh(this);
        }
    }

    public bool IsActiveAndEnabled => _enabled && Owner is { IsActiveInHierarchy: true };

    /// <summary>This component or its object is marked for destruction.</summary>
    public bool IsPendingDestroy => IsMarked || Owner is { IsPendingDestroy: true };

    /// <summary>
    /// Valid during <see cref="OnValuesAnimated"/>, which is called every frame: true if an animated value actually changed. Lets
    /// a component skip redundant work.
    /// </summary>
    protected internal bool HasAnimatedChange { get; internal set; }

    internal ComponentKind Kind { get; }

    internal bool IsMarked { get; set; }

    /// <summary>True once <see cref="OnCreated"/> has been dispatched, whether or not it is overridden.</summary>
    internal bool IsAwake { get; set; }

    /// <summary>True between <see cref="OnEnabled"/> and <see cref="OnDisabled"/>.</summary>
    internal bool IsRunning { get; set; }

    internal bool IsStarted { get; set; }

    /// <summary>The component's indices in the per-frame hook lists.</summary>
    internal int UpdateSlot = -1;
    internal int LateSlot = -1;
    internal int FixedSlot = -1;

    /// <summary>Routines that became due while the component was disabled; they resume when it is enabled again.</summary>
    internal List<Routine>? Paused { get; set; }

    /// <summary>
    /// Starts a coroutine owned by this component: it pauses while the component is disabled and stops when it is destroyed. It
    /// runs to its first yield inside this call. Yield null (one frame), a <see cref="Wait"/>, an operation or another routine.
    /// </summary>
    public RoutineHandle StartRoutine(IEnumerator steps) => EngineHost.Current.Routines.Start(steps, this);

    public void StopRoutine(RoutineHandle? routine) => EngineHost.Current.Routines.Stop(routine);

    public void StopRoutine(IEnumerator? steps) => EngineHost.Current.Routines.Stop(steps, this);

    public T? GetComponent<T>() where T : class => Owner.GetComponent<T>();

    public bool TryGetComponent<T>([global::System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out T? component) where T : class =>
        Owner.TryGetComponent(out component);

    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class =>
        Owner.GetComponentInChildren<T>(includeInactive);

    public List<T> GetComponentsInChildren<T>(bool includeInactive = false) where T : class =>
        Owner.GetComponentsInChildren<T>(includeInactive);

    public T? GetComponentInParent<T>(bool includeInactive = true) where T : class =>
        Owner.GetComponentInParent<T>(includeInactive);

    /// <summary>For property setters: assigns the value and returns whether it changed.</summary>
    protected static bool Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return false;
        field = value;
        return true;
    }

    /// <summary>Called once, when the object first becomes active. References between authored objects are already resolved.</summary>
    protected virtual void OnCreated()
    {
    }

    protected virtual void OnEnabled()
    {
    }

    protected virtual void OnDisabled()
    {
    }

    /// <summary>Called once, before the first update, late update and draw.</summary>
    protected virtual void OnStarted()
    {
    }

    /// <summary>Called for every 0.02 s of scaled time.</summary>
    protected virtual void OnFixedStep()
    {
    }

    protected virtual void OnUpdate()
    {
    }

    protected virtual void OnLateUpdate()
    {
    }

    /// <summary>Called once on destruction, if <see cref="OnCreated"/> was called.</summary>
    protected virtual void OnDestroyed()
    {
    }

    /// <summary>Called when the program quits, before anything is destroyed.</summary>
    protected virtual void OnQuitting()
    {
    }

    /// <summary>Called when the world transform changes; not called again until the transform has been read.</summary>
    protected virtual void OnTransformChanged()
    {
    }

    /// <summary>A child was added, removed, reordered, activated or deactivated.</summary>
    protected virtual void OnChildrenChanged()
    {
    }

    /// <summary>The object's rectangle was resized.</summary>
    protected virtual void OnRectChanged()
    {
    }

    /// <summary>A canvas group on this object or an ancestor changed.</summary>
    protected virtual void OnGroupChanged()
    {
    }

    /// <summary>An ancestor canvas was enabled or disabled, or the object moved to another canvas.</summary>
    protected virtual void OnCanvasSwitched()
    {
    }

    /// <summary>An animator wrote authored fields of this component in this frame.</summary>
    protected internal virtual void OnValuesAnimated()
    {
    }

    /// <summary>The object's layer or its pending-destroy state changed.</summary>
    internal virtual void OwnerChanged()
    {
    }

    internal static Component Create(Type type) =>
        (Component)(Activator.CreateInstance(type, true) ?? throw new InvalidOperationException($"{type} cannot be instantiated."));

    internal virtual void Attach(SceneObject owner) => Owner = owner;

    /// <summary>The component's own flag changed, whether or not the object is active.</summary>
    internal virtual void FlagChanged()
    {
    }

    internal void CallUpdate() => OnUpdate();

    internal void CallLateUpdate() => OnLateUpdate();

    internal void CallFixedStep() => OnFixedStep();

    /// <summary>Calls a hook if the type overrides it, and logs any exception.</summary>
    internal void Notify(Hooks hook)
    {
        if (!Kind.Has(hook)) return;
        try
        {
            switch (hook)
            {
                case Hooks.Created: OnCreated(); break;
                case Hooks.Enabled: OnEnabled(); break;
                case Hooks.Disabled: OnDisabled(); break;
                case Hooks.Started: OnStarted(); break;
                case Hooks.Destroyed: OnDestroyed(); break;
                case Hooks.Quitting: OnQuitting(); break;
                case Hooks.TransformChanged: OnTransformChanged(); break;
                case Hooks.ChildrenChanged: OnChildrenChanged(); break;
                case Hooks.RectChanged: OnRectChanged(); break;
                case Hooks.GroupChanged: OnGroupChanged(); break;
                case Hooks.CanvasSwitched: OnCanvasSwitched(); break;
                case Hooks.ValuesAnimated: OnValuesAnimated(); break;
                default: throw new ArgumentOutOfRangeException(nameof(hook));
            }
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, this);
        }
    }

    internal override void Remove()
    {
        if (IsDestroyed) return;
        IsMarked = true;
        LifeCycle.Destroy(this);
    }

    public override string ToString() => $"{Owner} ({GetType().Name})";
}
