using Korvex.Engine;
using Korvex.Engine.Animation;
using Korvex.Quendel.Core.Animation;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>Writes a control's state to its animator, skipping parameters that the animator does not define.</summary>
internal sealed class AnimatorParameters
{
    private readonly Dictionary<string, bool> _parameterExistence = [];
    private Animator? _animator;
    private AnimatorAdapter? _adapter;

    /// <summary>
    /// Uses an existing adapter on the object if there is one. Otherwise uses the engine's animator, or adds an adapter for
    /// a custom one.
    /// </summary>
    public void Prepare(Component control, AbstractAnimator? customAnimator)
    {
        _adapter = control.GetComponent<AnimatorAdapter>();
        if (_adapter is not null) return;
        _animator = control.GetComponent<Animator>();
        if (EngineObject.IsMissing(customAnimator)) customAnimator = control.GetComponent<AbstractAnimator>();
        if (customAnimator is null) return;
        _adapter = control.Owner.AddComponent<AnimatorAdapter>();
        _adapter.DefaultAnimator = _animator;
        _adapter.CustomAnimator = customAnimator;
    }

    public bool GetBool(string parameter)
    {
        if (!EngineObject.IsMissing(_adapter)) return _adapter.GetBooleanParameter(parameter);
        return IsAnimatorReady && _animator!.GetBool(parameter);
    }

    public void SetBool(string parameter, bool value)
    {
        if (!EngineObject.IsMissing(_adapter)) _adapter.SetBooleanParameter(parameter, value);
        if (!IsAnimatorReady) return;
        if (!_parameterExistence.TryGetValue(parameter, out var exists))
            _parameterExistence[parameter] = exists = Has(parameter);
        if (exists) _animator!.SetBool(parameter, value);
    }

    public bool Has(string parameter) => !EngineObject.IsMissing(_animator) && _animator.HasParameter(parameter);

    /// <summary>Applies the new values within this frame.</summary>
    public void Apply()
    {
        if (!EngineObject.IsMissing(_animator)) _animator.Update(0);
    }

    private bool IsAnimatorReady => !EngineObject.IsMissing(_animator) && _animator is { IsInitialized: true, HasController: true };
}
