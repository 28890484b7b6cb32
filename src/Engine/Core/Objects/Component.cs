using System.Collections;

namespace Korvex.Engine;

/// <summary>
/// Behaviour on a scene object. The hooks run in the order of the frame; an exception in one is logged and ends only
/// that call.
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

    /// <summary>The component's own flag; it works only while the object is active too.</summary>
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
    public bool IsDoomed => IsMarked || Owner is { IsDoomed: true };

    /// <summary>
    /// Valid inside "values animated", which comes every frame: whether one of them is another than before. What only
    /// follows its own values rests without it.
    /// </summary>
    protected internal bool HasAnimatedChange { get; internal set; }

    internal ComponentKind Kind { get; }

    internal bool IsMarked { get; set; }

    /// <summary>Its "created" hook has run (or was due and is not overridden).</summary>
    internal bool IsAwake { get; set; }

    /// <summary>Its "enabled" hook has run and its "disabled" hook has not.</summary>
    internal bool IsRunning { get; set; }

    internal bool IsStarted { get; set; }

    /// <summary>Its places in the lists of the frame's hooks.</summary>
    internal int UpdateSlot = -1;
    internal int LateSlot = -1;
    internal int FixedSlot = -1;

    /// <summary>Routines that came due while the component was off; they go on when it is on again.</summary>
    internal List<Routine>? Paused { get; set; }

    /// <summary>
    /// Runs a routine that belongs to this component: it pauses while the component is off and ends with it. The first
    /// step runs inside the call. Yield null for the next frame, a <see cref="Wait"/>, an operation or another routine.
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

    /// <summary>For the setters of properties: takes over the value, and tells whether it is another than before.</summary>
    protected static bool Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return false;
        field = value;
        return true;
    }

    /// <summary>Once, when the object is first active; references between authored objects are there already.</summary>
    protected virtual void OnCreated()
    {
    }

    protected virtual void OnEnabled()
    {
    }

    protected virtual void OnDisabled()
    {
    }

    /// <summary>Once, before the first update, late update and drawing.</summary>
    protected virtual void OnStarted()
    {
    }

    /// <summary>Per 0.02 s of scaled time.</summary>
    protected virtual void OnFixedStep()
    {
    }

    protected virtual void OnUpdate()
    {
    }

    protected virtual void OnLateUpdate()
    {
    }

    /// <summary>Once, if the component was ever awake.</summary>
    protected virtual void OnDestroyed()
    {
    }

    /// <summary>The program ends; nothing is torn down yet.</summary>
    protected virtual void OnQuitting()
    {
    }

    /// <summary>The placement in the world changed: once until it is read again.</summary>
    protected virtual void OnTransformChanged()
    {
    }

    /// <summary>A child was added, removed, moved or switched on or off.</summary>
    protected virtual void OnChildrenChanged()
    {
    }

    /// <summary>The object's rectangle changed its size.</summary>
    protected virtual void OnRectChanged()
    {
    }

    /// <summary>A canvas group at or above the object changed.</summary>
    protected virtual void OnGroupChanged()
    {
    }

    /// <summary>A canvas above the object was switched on or off, or the object came under another one.</summary>
    protected virtual void OnCanvasSwitched()
    {
    }

    /// <summary>An animator wrote authored fields of this component in this frame.</summary>
    protected internal virtual void OnValuesAnimated()
    {
    }

    /// <summary>The object's layer changed, or whether it is about to be destroyed.</summary>
    internal virtual void OwnerChanged()
    {
    }

    internal static Component Create(Type type) =>
        (Component)(Activator.CreateInstance(type, true) ?? throw new InvalidOperationException($"{type} cannot be made."));

    internal virtual void Attach(SceneObject owner) => Owner = owner;

    /// <summary>The component's own flag changed, whether or not the object is active.</summary>
    internal virtual void FlagChanged()
    {
    }

    internal void CallUpdate() => OnUpdate();

    internal void CallLateUpdate() => OnLateUpdate();

    internal void CallFixedStep() => OnFixedStep();

    /// <summary>Calls one hook, if the type has it, and keeps its exception to itself.</summary>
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
