using Korvex.Engine.Animation;

namespace Korvex.Vantor.Meta.MainSidePanel;

/// <summary>Base of the main menu's tabs: passes the menu's scroll direction to the tab's animator.</summary>
public abstract class SidePanelEntryController : Component, IController
{
    /// <summary>Defaults to the animator on this object.</summary>
    [Authored] private Animator? _animator;

    private Action? _unsubscribe;

    public void InitializeController(ServiceLocator services)
    {
        _animator ??= GetComponent<Animator>();
        NotificationBuses.Meta.Subscribe<MainSubstateWillChangeNotification>(OnSubstateWillChange, ref _unsubscribe);
        InitializeSidePanelController(services);
    }

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
        DisposeSidePanelController();
        GC.SuppressFinalize(this);
    }

    protected abstract void InitializeSidePanelController(ServiceLocator services);

    protected virtual void DisposeSidePanelController()
    {
    }

    /// <summary>For leaving the menu, so that the tab does not come back with the motion of its last switch.</summary>
    protected void ClearScrollDirection()
    {
        if (IsMissing(_animator)) return;
        _animator.SetBool("Up", false);
        _animator.SetBool("Down", false);
    }

    private void OnSubstateWillChange(MainSubstateWillChangeNotification change)
    {
        if (!IsMissing(_animator)) _animator.PrepareTabSwitch(change);
    }
}
