/*
 * Lets callers drive one of two animators through a single interface, chosen by _appliedMode.
 * Calls by name first turn the name into a hash, which is cached per mode, and then go through the
 * overload that takes a hash. That overload forwards to RunningCustom or RunningDefault, of which
 * at most one is not null, so a call has one receiver or none. Without a receiver, setters do
 * nothing and getters return a default. The authored _mode takes effect only when OnCreated,
 * SetMode or ApplyGlobalAnimatorModeOverrides copies it to _appliedMode.
 */
using Korvex.Engine;
using Korvex.Engine.Animation;
using Korvex.Quendel.EditorExtensions.Attributes;

namespace Korvex.Quendel.Core.Animation;

/// <summary>
/// Forwards to the engine's animator or a custom one, depending on the mode, and ignores calls while that animator is not
/// operable.
/// </summary>
public class AnimatorAdapter : AbstractAnimator
{
    /// <summary>The animator that is driven.</summary>
    public enum Mode
    {
        /// <summary>
        /// The numeric values index the arrays of the hash cache, so they have to run from 0
        /// without gaps.
        /// </summary>
        Default = 0,
        Custom = 1,
    }

    [Authored] private Animator? _defaultAnimator;
    [Authored] private AbstractAnimator? _customAnimator;
    [Authored] private Mode _mode;
    /// <summary>
    /// The mode that calls are dispatched by; it can differ from _mode until that is copied here.
    /// </summary>
    private Mode _appliedMode;
    /// <summary>
    /// Negative until CacheHash first needs the number of modes.
    /// </summary>
    private int _modeCount = -1;
    /// <summary>
    /// Holds one hash per mode for each name, since the two animators may number the same parameter
    /// differently. INVALID_ID marks a slot without a usable hash.
    /// </summary>
    private readonly Dictionary<string, int[]> _parameterHashCache = [];

    public Animator? DefaultAnimator
    {
        get => _defaultAnimator;
        set => _defaultAnimator = value;
    }

    public AbstractAnimator? CustomAnimator
    {
        get => _customAnimator;
        set => _customAnimator = value;
    }

    public Mode SerializedMode => _mode;

    public Mode CurrentMode => _appliedMode;

    /// <summary>
    /// Turns a missing reference into a plain null, so that patterns, ?. and ?? can be used on it.
    /// </summary>
    private AbstractAnimator? Custom => IsMissing(_customAnimator) ? null : _customAnimator;

    private Animator? Default => IsMissing(_defaultAnimator) ? null : _defaultAnimator;

    /// <summary>The custom animator if it is selected and operable.</summary>
    private AbstractAnimator? RunningCustom => _appliedMode == Mode.Custom && IsOperable() ? _customAnimator : null;

    /// <summary>The engine's animator if it is selected and operable.</summary>
    private Animator? RunningDefault => _appliedMode == Mode.Default && IsOperable() ? _defaultAnimator : null;

    /// <summary>
    /// Enables the selected animator and disables the other, so that they do not run together. A
    /// missing one is skipped, and the mode changes even if its animator is missing.
    /// </summary>
    public void SetMode(Mode mode)
    {
        _mode = mode;
        _appliedMode = mode;
        if (Default is { } animator) animator.Enabled = mode == Mode.Default;
        Custom?.Enable(mode == Mode.Custom);
    }

    /// <summary>
    /// Copies the mode only; unlike SetMode it leaves both animators enabled or disabled as they
    /// are.
    /// </summary>
    public void ApplyGlobalAnimatorModeOverrides() => _appliedMode = _mode;

    /// <summary>For authoring: fills empty references from the components of this object and selects the custom animator.</summary>
    [InspectorButton]
    public void Reset()
    {
        _defaultAnimator = Default ?? GetComponent<Animator>();
        // The adapter is itself an AbstractAnimator on this object and has to be left out: as its
        // own target, IsOperable would call itself without end.
        _customAnimator = Custom ?? Owner.Components.OfType<AbstractAnimator>().FirstOrDefault(other => !ReferenceEquals(other, this));
        SetMode(Mode.Custom);
    }

    /// <summary>
    /// Asks for both animators, whichever mode is applied, and rejects an adapter that refers to
    /// itself.
    /// </summary>
    public bool HasNecessaryReferences() => Default is not null && Custom is { } custom && !ReferenceEquals(custom, this);

    public override bool IsOperable() => _appliedMode switch
    {
        Mode.Custom => Custom is { } custom && custom.IsOperable(),
        Mode.Default => Default is { IsInitialized: true, HasController: true },
        _ => false,
    };

    /// <summary>
    /// Works without an IsOperable check, so an animator that is not ready can still be switched.
    /// The animator of the other mode is not touched.
    /// </summary>
    public override void Enable(bool enabled)
    {
        Component? target = _appliedMode switch { Mode.Custom => Custom, Mode.Default => Default, _ => null };
        if (target is not null) target.Enabled = enabled;
    }

    /// <summary>
    /// A null receiver makes its call yield null, which passes the question on. In default mode the
    /// first part is null and the engine's animator answers; if that is not operable, INVALID_ID
    /// remains.
    /// </summary>
    public override int GetLayerIndex(string name) =>
        RunningCustom?.GetLayerIndex(name) ?? RunningDefault?.GetLayerIndex(name) ?? Constants.INVALID_ID;

    public override string? GetParameterName(int index) =>
        RunningCustom is { } custom ? custom.GetParameterName(index) : ParameterAt(index)?.Name;

    public override int GetParameterRuntimeHashByIndex(int index) =>
        RunningCustom is { } custom ? custom.GetParameterRuntimeHashByIndex(index) : ParameterAt(index)?.Hash ?? Constants.INVALID_ID;

    public override bool IsCurrentAnimatorStateName(int layerId, string stateName) =>
        RunningCustom?.IsCurrentAnimatorStateName(layerId, stateName) ??
        RunningDefault?.GetCurrentState(layerId).IsName(stateName) ?? false;

    /// <summary>
    /// A cached hash is returned even while the animator is not operable; the overloads that take a
    /// hash check that themselves. A cached INVALID_ID does not count as a hit, so a parameter that
    /// was not found is looked up again.
    /// </summary>
    public override int GetParameterRuntimeHash(string parameterName)
    {
        if (_parameterHashCache.TryGetValue(parameterName, out var known) && (int)_appliedMode < known.Length &&
            known[(int)_appliedMode] != Constants.INVALID_ID) return known[(int)_appliedMode];
        // Leaves before CacheHash, so nothing is stored for an animator that could not be asked.
        if (!IsOperable()) return Constants.INVALID_ID;
        var hash = RunningCustom?.GetParameterRuntimeHash(parameterName) ?? FindHash(parameterName);
        CacheHash(parameterName, hash);
        return hash;
    }

    public override void SetTriggerParameter(string parameterName) => SetTriggerParameter(GetParameterRuntimeHash(parameterName));

    /// <summary>
    /// At most one of the two calls below has a receiver. An unknown name arrives here as
    /// INVALID_ID and is ignored; the other setters follow the same pattern.
    /// </summary>
    public override void SetTriggerParameter(int hash)
    {
        if (hash == Constants.INVALID_ID) return;
        RunningCustom?.SetTriggerParameter(hash);
        RunningDefault?.SetTrigger(hash);
    }

    public void ResetTriggerParameter(string parameterName) => ResetTriggerParameter(GetParameterRuntimeHash(parameterName));

    public override void ResetTriggerParameter(int hash)
    {
        if (hash == Constants.INVALID_ID) return;
        RunningCustom?.ResetTriggerParameter(hash);
        RunningDefault?.ResetTrigger(hash);
    }

    public override void SetBooleanParameter(string parameterName, bool value) =>
        SetBooleanParameter(GetParameterRuntimeHash(parameterName), value);

    public override void SetBooleanParameter(int hash, bool value)
    {
        if (hash == Constants.INVALID_ID) return;
        RunningCustom?.SetBooleanParameter(hash, value);
        RunningDefault?.SetBool(hash, value);
    }

    public bool GetBooleanParameter(string parameterName) => GetBooleanParameter(GetParameterRuntimeHash(parameterName));

    /// <summary>
    /// False can also mean an invalid hash or an animator that is not operable.
    /// </summary>
    public override bool GetBooleanParameter(int hash) => hash != Constants.INVALID_ID &&
        (RunningCustom?.GetBooleanParameter(hash) ?? RunningDefault?.GetBool(hash) ?? false);

    public override void SetIntegerParameter(string parameterName, int value) =>
        SetIntegerParameter(GetParameterRuntimeHash(parameterName), value);

    public override void SetIntegerParameter(int hash, int value)
    {
        if (hash == Constants.INVALID_ID) return;
        RunningCustom?.SetIntegerParameter(hash, value);
        RunningDefault?.SetInteger(hash, value);
    }

    public int GetIntegerParameter(string parameterName) => GetIntegerParameter(GetParameterRuntimeHash(parameterName));

    /// <summary>
    /// DEFAULT_INTEGER stands for an invalid hash as well as for an animator that is not operable,
    /// so callers cannot tell these cases from a parameter with that value.
    /// </summary>
    public override int GetIntegerParameter(int hash) => hash == Constants.INVALID_ID
        ? Constants.DEFAULT_INTEGER
        : RunningCustom?.GetIntegerParameter(hash) ?? RunningDefault?.GetInteger(hash) ?? Constants.DEFAULT_INTEGER;

    public override void SetFloatParameter(string parameterName, float value) =>
        SetFloatParameter(GetParameterRuntimeHash(parameterName), value);

    public override void SetFloatParameter(int hash, float value)
    {
        if (hash == Constants.INVALID_ID) return;
        RunningCustom?.SetFloatParameter(hash, value);
        RunningDefault?.SetFloat(hash, value);
    }

    public float GetFloatParameter(string parameterName) => GetFloatParameter(GetParameterRuntimeHash(parameterName));

    public override float GetFloatParameter(int hash) => hash == Constants.INVALID_ID
        ? Constants.DEFAULT_FLOAT
        : RunningCustom?.GetFloatParameter(hash) ?? RunningDefault?.GetFloat(hash) ?? Constants.DEFAULT_FLOAT;

    /// <summary>
    /// Makes the authored mode effective without enabling or disabling either animator.
    /// </summary>
    protected override void OnCreated() => _appliedMode = _mode;

    /// <summary>
    /// Gives null for an index out of range, and in custom mode, where RunningDefault is null.
    /// </summary>
    private AnimatorParameter? ParameterAt(int index) =>
        RunningDefault is { } animator && index >= 0 && index < animator.Parameters.Count ? animator.Parameters[index] : null;

    /// <summary>
    /// The hash is computed from the name alone, so HasParameter has to confirm first that the
    /// parameter exists.
    /// </summary>
    private int FindHash(string parameterName) =>
        RunningDefault is { } animator && animator.HasParameter(parameterName) ? AnimatorNames.Hash(parameterName) : Constants.INVALID_ID;

    private void CacheHash(string parameterName, int hash)
    {
        if (!_parameterHashCache.TryGetValue(parameterName, out var hashes))
        {
            if (_modeCount < 0) _modeCount = Enum.GetValues<Mode>().Length;
            hashes = new int[_modeCount];
            // Marks the slots of the other modes as unknown. After a first lookup in custom mode,
            // slot 1 gets the result and slot 0 stays INVALID_ID until default mode asks.
            Array.Fill(hashes, Constants.INVALID_ID);
            _parameterHashCache[parameterName] = hashes;
        }

        hashes[(int)_appliedMode] = hash;
    }
}
