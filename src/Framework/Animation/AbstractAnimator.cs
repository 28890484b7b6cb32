/*
 * Sets the contract through which callers drive an animator without knowing which kind runs.
 * Parameters are set by name or by integer hash and read by hash. AnimatorAdapter implements the
 * contract and also forwards to another implementation of it.
 */
using Korvex.Engine;

namespace Korvex.Quendel.Core.Animation;

/// <summary>Base of parameter-driven animators: the adapter for the engine's animator, or a custom implementation.</summary>
public abstract class AbstractAnimator : Component
{
    /// <summary>
    /// While this is false, AnimatorAdapter forwards no parameter calls and answers queries with a
    /// default.
    /// </summary>
    public abstract bool IsOperable();

    public abstract void Enable(bool enabled);

    public abstract int GetLayerIndex(string name);

    public abstract string? GetParameterName(int index);

    /// <summary>
    /// AnimatorAdapter takes Constants.INVALID_ID as "not found" and asks again on the next call.
    /// </summary>
    public abstract int GetParameterRuntimeHash(string parameterName);

    public abstract int GetParameterRuntimeHashByIndex(int index);

    public abstract bool IsCurrentAnimatorStateName(int layerId, string stateName);

    public abstract void SetTriggerParameter(string parameterName);

    public abstract void SetTriggerParameter(int hash);

    public abstract void ResetTriggerParameter(int hash);

    public abstract void SetBooleanParameter(string parameterName, bool value);

    public abstract void SetBooleanParameter(int hash, bool value);

    public abstract bool GetBooleanParameter(int hash);

    public abstract void SetIntegerParameter(string parameterName, int value);

    public abstract void SetIntegerParameter(int hash, int value);

    public abstract int GetIntegerParameter(int hash);

    public abstract void SetFloatParameter(string parameterName, float value);

    public abstract void SetFloatParameter(int hash, float value);

    public abstract float GetFloatParameter(int hash);
}
