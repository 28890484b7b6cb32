using System.Collections;

namespace Korvex.Vantor.Global.EventListener;

/// <summary>
/// Raises an event one frame after its object is enabled or disabled. Silent until start-up has bound the routine runner.
/// Not used by the game.
/// </summary>
public sealed class OnEnableDisableEventListener : EnabledStateObserver
{
    public new event Action? OnEnabled;

    public new event Action? OnDisabled;

    protected override void OnEnabledChanged(bool isEnabled)
    {
        // The component's own routines would pause while it is disabled.
        if (QuendelContainer.TryGet<IRoutineRunner>(out var runner)) runner?.StartRoutine(RaiseNextFrame(isEnabled));
    }

    private IEnumerator RaiseNextFrame(bool isEnabled)
    {
        yield return null;
        (isEnabled ? OnEnabled : OnDisabled)?.Invoke();
    }
}

/// <summary>Overrides the two lifecycle hooks for the listener, which cannot both override them and declare events of the same names.</summary>
public abstract class EnabledStateObserver : Component
{
    protected abstract void OnEnabledChanged(bool isEnabled);

    protected sealed override void OnEnabled() => OnEnabledChanged(true);

    protected sealed override void OnDisabled() => OnEnabledChanged(false);
}
