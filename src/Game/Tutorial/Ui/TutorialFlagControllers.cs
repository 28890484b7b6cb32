using Korvex.Quendel.UI.Widgets;

namespace Korvex.Vantor.Global.Tutorial.Ui;

/// <summary>Base of the components that make an ordinary screen follow the tutorial flags.</summary>
public abstract class TutorialFlagController : ControllerComponent, IController
{
    [Inject] private ITutorialDataReader _reader = null!;

    private Action? _unsubscribe;

    public void InitializeController(ServiceLocator services)
    {
        NotificationBuses.Application.Subscribe<TutorialFlagsUpdateNotification>(_ => Check(_reader), ref _unsubscribe);
        Check(_reader);
    }

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    protected abstract void Check(ITutorialDataReader reader);

    protected override void OnDestroyed() => Dispose();
}

/// <summary>Deactivates its object while all of its flags are set.</summary>
public sealed class TutorialDisableController : TutorialFlagController
{
    [Authored] private TutorialBoolFlags _disableSceneObjectFlag = TutorialBoolFlags.None;

    protected override void Check(ITutorialDataReader reader) => Owner.SetActive(!reader.IsFlagSet(_disableSceneObjectFlag));
}

/// <summary>Fades a control that does nothing while any of its flags is set. The selected tab stays opaque.</summary>
public sealed class TutorialFadeController : TutorialFlagController
{
    private const float LockedAlpha = 0.35f;

    [Authored] private TutorialBoolFlags _lockFlags = TutorialBoolFlags.None;
    [Authored] private CanvasGroup _canvasGroup = null!;

    private bool _isLocked;

    protected override void Check(ITutorialDataReader reader) => _isLocked = (reader.GetCurrentFlags() & _lockFlags) != 0;

    // Polled, because the side panel switches its toggles without notifying.
    protected override void OnLateUpdate()
    {
        var alpha = _isLocked && GetComponent<Toggle>() is not { IsOn: true } ? LockedAlpha : 1;
        if (_canvasGroup.Alpha != alpha) _canvasGroup.Alpha = alpha;
    }
}

/// <summary>Freezes a snapping scroll view while all of its flags are set. Not used by the game.</summary>
public sealed class TutorialStopSnappingScrollRectController : TutorialFlagController
{
    [Authored] private TutorialBoolFlags _stopScrollFlags = TutorialBoolFlags.None;
    [Authored] private SnappingScrollRect _scrollRect = null!;

    protected override void Check(ITutorialDataReader reader)
    {
        _scrollRect.StopMovement();
        _scrollRect.Enabled = !reader.IsFlagSet(_stopScrollFlags);
    }
}
