using Korvex.Quendel.Gameplay.AnimationTools;

namespace Korvex.Vantor.Meta.Council;

/// <summary>Moves the menu's backdrop along with the tabs.</summary>
public sealed class MainBackGroundController : Component, IController
{
    [Authored] private AnimatorFloatTransition _transition = null!;

    private Action? _unsubscribe;

    /// <summary>Called by the template each time the backdrop is shown.</summary>
    public void Populate()
    {
        if (_unsubscribe is null) NotificationBuses.Meta.Subscribe<MainSubstateWillChangeNotification>(OnSubstateWillChange, ref _unsubscribe);
    }

    protected override void OnDestroyed()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    private void OnSubstateWillChange(MainSubstateWillChangeNotification change)
    {
        if (_transition.IsActiveAndEnabled) _transition.TransitionTo(change.SubstateIndexToChangeTo);
    }
}
