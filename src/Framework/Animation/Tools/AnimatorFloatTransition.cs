/*
 * Reads and writes one named float on cached animators as the value of a transition.
 * PrepareTransition fills the cache and has to run first: until then GetValue returns 0 and
 * SetValue changes nothing.
 */
using Korvex.Engine;
using Korvex.Engine.Animation;
using Korvex.Quendel.Core;

namespace Korvex.Quendel.Gameplay.AnimationTools;

/// <summary>Animates a float parameter of the animator on its object, and optionally of the animators below it.</summary>
public sealed class AnimatorFloatTransition : BaseFloatTransition
{
    private readonly List<Animator> _childAnimators = [];

    [Authored] private string _parameterName = "";
    [Authored] private bool _forwardToChildren;

    private Animator? _animator;

    public override float GetValue() => IsMissing(_animator) ? 0 : _animator.GetFloat(_parameterName);

    public override void SetValue(float value)
    {
        SetParameter(_animator, value);
        if (!_forwardToChildren) return;
        // Children may use different controllers, so those without the parameter are passed over.
        foreach (var child in _childAnimators)
            if (child.HasParameter(_parameterName)) SetParameter(child, value);
    }

    protected override void PrepareTransition()
    {
        _animator = GetComponent<Animator>();
        // Cleared first so that repeated preparation does not list an animator twice.
        _childAnimators.Clear();
        Owner.CollectComponents(_childAnimators);
    }

    private void SetParameter(Animator? animator, float value)
    {
        // Skips an animator that is missing, has no controller or sits on an inactive object.
        if (animator is { IsDestroyed: false, HasController: true, Owner.IsActiveInHierarchy: true }) animator.SetFloat(_parameterName, value);
    }
}
