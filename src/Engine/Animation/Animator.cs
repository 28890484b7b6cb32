namespace Korvex.Engine.Animation;

/// <summary>
/// Animates authored fields of its object and its descendants, driven by a controller's state machine. Parameters may be set at
/// any time, even while the object is inactive. Deactivating the object resets the states and parameters.
/// </summary>
public sealed class Animator : Component
{
    private const int MaxTransitionsPerUpdate = 16;

    [Authored] private AnimatorController? _controller;

    private readonly AnimatorValues _parameters = new();
    private LayerPlayback[] _layers = [];
    private AnimationTarget[] _targets = [];
    private float[] _values = [];
    private float[] _from = [];
    private Component[] _written = [];
    private HashSet<int>? _reportedParameters;
    private bool _isBound;

    public AnimatorController? Controller
    {
        get => _controller;
        set
        {
            if (ReferenceEquals(_controller, value)) return;
            _controller = value;
            _isBound = false;
            Reset();
        }
    }

    public bool HasController => !IsMissing(_controller);

    /// <summary>True once the object has been active.</summary>
    public bool IsInitialized { get; private set; }

    public IReadOnlyList<AnimatorParameter> Parameters => _controller?.Parameters ?? [];

    public int LayerCount => _controller?.Layers.Count ?? 0;

    /// <summary>Returns -1 if there is no layer of that name.</summary>
    public int GetLayerIndex(string name)
    {
        for (var i = 0; i < LayerCount; i++)
            if (_controller!.Layers[i].Name == name) return i;
        return -1;
    }

    public AnimatorStateInfo GetCurrentState(int layer)
    {
        Prepare();
        return layer >= 0 && layer < _layers.Length
            ? new AnimatorStateInfo(_controller!.Plan.Layers[layer].States[_layers[layer].State].Data)
            : default;
    }

    /// <summary>Setting a parameter that the controller lacks logs an error; check first if one is optional.</summary>
    public bool HasParameter(string name) => HasParameter(AnimatorNames.Hash(name));

    /// <inheritdoc cref="HasParameter(string)"/>
    public bool HasParameter(int hash) => _parameters.Has(_controller, hash);

    public void SetBool(string name, bool value) => Set(name, value ? 1 : 0);

    public void SetBool(int hash, bool value) => Set(hash, value ? 1 : 0);

    public bool GetBool(string name) => Get(AnimatorNames.Hash(name)) != 0;

    public bool GetBool(int hash) => Get(hash) != 0;

    /// <summary>The trigger stays set until a transition consumes it or it is reset.</summary>
    public void SetTrigger(string name) => Set(name, 1);

    public void SetTrigger(int hash) => Set(hash, 1);

    public void ResetTrigger(string name) => Set(name, 0);

    public void ResetTrigger(int hash) => Set(hash, 0);

    public void SetInteger(string name, int value) => Set(name, value);

    public void SetInteger(int hash, int value) => Set(hash, value);

    public int GetInteger(int hash) => (int)Get(hash);

    public void SetFloat(string name, float value) => Set(name, value);

    public void SetFloat(int hash, float value) => Set(hash, value);

    public float GetFloat(string name) => Get(AnimatorNames.Hash(name));

    public float GetFloat(int hash) => Get(hash);

    /// <summary>Advances the animation. Pass 0 to apply parameter changes immediately.</summary>
    public void Update(float seconds)
    {
        if (!HasController || !IsActiveAndEnabled) return;
        Prepare();
        Bind();
        for (var i = 0; i < _layers.Length; i++) Advance(i, seconds);
        Write();
    }

    protected override void OnCreated() => IsInitialized = true;

    protected override void OnEnabled() => AnimatorList.Current.Add(this);

    protected override void OnDisabled()
    {
        AnimatorList.Current.Remove(this);
        if (!Owner.IsActiveInHierarchy) Reset();
    }

    private void Reset()
    {
        _layers = [];
        _parameters.Clear();
    }

    /// <summary>Initializes parameters and layer states, unless that has been done already.</summary>
    private void Prepare()
    {
        if (_controller is null) return;
        _parameters.Prepare(_controller);
        if (_layers.Length == _controller.Layers.Count) return;
        var plan = _controller.Plan;
        _layers = new LayerPlayback[plan.Layers.Length];
        for (var i = 0; i < _layers.Length; i++) _layers[i] = new LayerPlayback { State = plan.Layers[i].Start, Next = -1, EventTime = -1 };
    }

    /// <summary>Resolves the targets once. An unresolved path is logged once and then skipped.</summary>
    private void Bind()
    {
        if (_isBound) return;
        _isBound = true;
        var paths = _controller!.Plan.Targets;
        _targets = new AnimationTarget[paths.Length];
        _values = new float[paths.Length];
        _from = new float[paths.Length];
        var written = new List<Component>();
        for (var i = 0; i < paths.Length; i++)
        {
            _targets[i] = AnimationTarget.Resolve(Owner, paths[i]);
            if (_targets[i].Owner is null) EngineLog.Error($"{_controller.Name} animates '{paths[i]}', which does not exist.", this);
            if (_targets[i].Owner is Component component && !written.Contains(component)) written.Add(component);
        }

        _written = [.. written];
    }

    private void Advance(int index, float seconds)
    {
        var plan = _controller!.Plan.Layers[index];
        ref var layer = ref _layers[index];
        if (!layer.HasEntered)
        {
            layer.HasEntered = true;
            Notify(plan.States[layer.State], entered: true);
            if (index >= _layers.Length) return;
        }

        Play(plan.States[layer.State], ref layer.Time, ref layer.EventTime, seconds);
        // An event may have deactivated this object, which resets the animator.
        if (index >= _layers.Length) return;
        layer = ref _layers[index];
        if (layer.Next >= 0)
        {
            layer.Elapsed += seconds;
            Play(plan.States[layer.Next], ref layer.NextTime, ref layer.NextEventTime, seconds);
            if (index >= _layers.Length) return;
            layer = ref _layers[index];
            if (layer.Elapsed < layer.Duration) return;
            FinishTransition(index);
        }

        for (var i = 0; i < MaxTransitionsPerUpdate && index < _layers.Length && _layers[index].Next < 0; i++)
            if (!TryStartTransition(index)) break;
    }

    /// <summary>Starts the first transition whose conditions hold; any-state transitions take priority.</summary>
    private bool TryStartTransition(int index)
    {
        var plan = _controller!.Plan.Layers[index];
        var state = plan.States[_layers[index].State];
        var isDone = _layers[index].Time >= state.Length;
        if (!_parameters.TryFindTransition(plan.AnyStateTransitions, isDone, out var transition)
            && !_parameters.TryFindTransition(state.Transitions, isDone, out transition)) return false;
        _parameters.ConsumeTriggers(transition);
        ref var layer = ref _layers[index];
        layer.Next = transition.To;
        layer.NextTime = 0;
        layer.NextEventTime = -1;
        layer.Elapsed = 0;
        layer.Duration = transition.Seconds;
        if (transition.Seconds <= 0) FinishTransition(index);
        return true;
    }

    private void FinishTransition(int index)
    {
        var plan = _controller!.Plan.Layers[index];
        ref var layer = ref _layers[index];
        var left = layer.State;
        layer.State = layer.Next;
        layer.Time = layer.NextTime;
        layer.EventTime = layer.NextEventTime;
        layer.Next = -1;
        var entered = layer.State;
        Notify(plan.States[left], entered: false);
        Notify(plan.States[entered], entered: true);
    }

    private void Notify(AnimatorPlan.State state, bool entered)
    {
        foreach (var behaviour in state.Data.Behaviours)
        {
            try
            {
                if (entered) behaviour.OnEnter(this);
                else behaviour.OnExit(this);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, this);
            }
        }
    }

    /// <summary>Advances a state's time and fires every event reached in this step, once per loop.</summary>
    private void Play(AnimatorPlan.State state, ref float time, ref float eventTime, float seconds)
    {
        if (state.Data.Clip is not { } clip) return;
        if (state.TimeParameter >= 0)
        {
            time = Math.Clamp(_parameters[state.TimeParameter] / state.Data.TimeRange, 0, 1) * clip.Length;
            return;
        }

        time += seconds;
        var (from, to) = (eventTime, time);
        if (!clip.Loops || clip.Length <= 0)
        {
            time = Math.Min(time, clip.Length);
            eventTime = time;
            FireEvents(clip, from, time);
            return;
        }

        var loops = (int)(to / clip.Length);
        time = to - loops * clip.Length;
        eventTime = time;
        for (var i = 0; i < loops; i++)
        {
            FireEvents(clip, from, clip.Length);
            from = -1;
        }

        FireEvents(clip, from, to - loops * clip.Length);
    }

    /// <summary>Fires the events in the interval (after, upTo].</summary>
    private void FireEvents(AnimationClip clip, float after, float upTo)
    {
        for (var i = 0; i < clip.Events.Count; i++)
        {
            var call = clip.Events[i];
            if (call.Time > after && call.Time <= upTo) FireEvent(clip, call);
        }
    }

    /// <summary>The animator itself is tried last, or its own SetTrigger would hide a receiver's method of that name.</summary>
    private void FireEvent(AnimationClip clip, ClipEvent call)
    {
        foreach (var component in Owner.Components)
            if (component != this && TryCall(component, call)) return;
        if (!TryCall(this, call)) EngineLog.Error($"{clip.Name} calls '{call.Method}', which no component on this object receives.", this);
    }

    private static bool TryCall(Component component, ClipEvent call)
    {
        if (EventCall.Resolve(component.GetType(), call.Method, call.Argument?.GetType()) is not { } method) return false;
        try
        {
            method.Invoke(component, global::System.Reflection.BindingFlags.DoNotWrapExceptions, null,
                call.Argument is null ? null : [call.Argument], null);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, component);
        }

        return true;
    }

    private void Write()
    {
        if (_layers.Length == 0) return;
        for (var i = 0; i < _targets.Length; i++) _values[i] = _targets[i].Authored;
        for (var i = 0; i < _layers.Length; i++)
        {
            var states = _controller!.Plan.Layers[i].States;
            ref readonly var layer = ref _layers[i];
            if (layer.Next < 0)
            {
                Pose(states[layer.State], layer.Time, _values);
                continue;
            }

            Array.Copy(_values, _from, _values.Length);
            Pose(states[layer.State], layer.Time, _from);
            Pose(states[layer.Next], layer.NextTime, _values);
            var weight = layer.Duration <= 0 ? 1 : Math.Clamp(layer.Elapsed / layer.Duration, 0, 1);
            for (var k = 0; k < _values.Length; k++) _values[k] = _from[k] + (_values[k] - _from[k]) * weight;
        }

        for (var i = 0; i < _targets.Length; i++)
        {
            if (IsMissing(_targets[i].Owner) || _targets[i].Read() == _values[i]) continue;
            _targets[i].Write(_values[i]);
            if (_targets[i].Owner is Component changed) changed.HasAnimatedChange = true;
        }

        foreach (var component in _written)
        {
            if (component.IsDestroyed) continue;
            component.Notify(Hooks.ValuesAnimated);
            component.HasAnimatedChange = false;
        }
    }

    private static void Pose(AnimatorPlan.State state, float time, float[] values)
    {
        foreach (var track in state.Tracks) values[track.Target] = track.Curve.Evaluate(time);
    }

    private void Set(string name, float value) => Set(AnimatorNames.Hash(name), value, name);

    /// <summary>A misspelled parameter would leave a screen waiting forever, so it is logged, once per animator.</summary>
    private void Set(int hash, float value, string? name = null)
    {
        if (_parameters.TrySet(_controller, hash, value) || !HasController || !(_reportedParameters ??= []).Add(hash)) return;
        EngineLog.Error($"{_controller!.Name} has no parameter '{name ?? AnimatorNames.NameOf(hash)}'.", this);
    }

    private float Get(int hash) => _parameters.Get(_controller, hash);

    /// <summary>The playback state of one layer.</summary>
    private struct LayerPlayback
    {
        public int State;
        public float Time;
        public float EventTime;
        public int Next;
        public float NextTime;
        public float NextEventTime;
        public float Elapsed;
        public float Duration;
        public bool HasEntered;
    }
}
