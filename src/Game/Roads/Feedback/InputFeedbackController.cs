/*
 * Shows, hides and moves the indicator by listening to three notifications on the Core bus. The
 * activity and position handlers ignore any payload and read the current state from the placement
 * feedback reader, so that state must be written before the notification goes out. The mode
 * handler needs no state and only switches the animator.
 */
using Korvex.Engine.Animation;
using Korvex.Vantor.Core.PlacementFeedback.Data;
using Korvex.Vantor.Core.PlacementFeedback.Notifications;

namespace Korvex.Vantor.Core.PlacementFeedback.Controllers;

/// <summary>Moves a small mode indicator along with the touch that draws a road.</summary>
[SkipWithout(typeof(PlacementFeedbackDataReader))]
public sealed class InputFeedbackController : ControllerComponent, IController
{
    private const string VisibleParameter = "Visible";
    private const string SecondaryModeParameter = "SecondaryMode";

    [Authored] private RectTransform _parentCanvasRect = null!;
    [Authored] private RectTransform _indicatorRect = null!;
    [Authored] private Animator _modeDisplayAnimator = null!;

    [Inject] private PlacementFeedbackDataReader _reader = null!;

    /// <summary>
    /// Collects all three subscriptions, so one call removes them. It is null before initialization
    /// and after Dispose, which makes repeated disposal harmless.
    /// </summary>
    private Action? _unsubscribe;

    public void InitializeController(ServiceLocator services)
    {
        var bus = NotificationBuses.Core;
        bus.Subscribe<InputActiveChangedNotification>(OnInputActiveChanged, ref _unsubscribe);
        bus.Subscribe<ActiveInputPositionChangedNotification>(OnPositionChanged, ref _unsubscribe);
        bus.Subscribe<SecondaryPlacementInputModeActiveNotification>(OnModeChosen, ref _unsubscribe);
    }

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    protected override void OnDestroyed() => Dispose();

    private void OnInputActiveChanged()
    {
        var isActive = _reader.IsInputActive();
        _modeDisplayAnimator.SetBool(VisibleParameter, isActive);
        // Each activation starts in the primary mode. On deactivation the mode is left alone, so
        // the indicator does not switch its look while hiding.
        if (isActive) _modeDisplayAnimator.SetBool(SecondaryModeParameter, false);
    }

    private void OnPositionChanged()
    {
        var screen = _reader.GetActiveInputScreenPosition();
        // If the screen point can not be converted, the indicator stays where it was.
        if (_parentCanvasRect.ScreenPointToLocal(new Vector2(screen.X, screen.Y), _parentCanvasRect.Canvas?.Camera, out var local))
            _indicatorRect.AnchoredPosition = local;
    }

    private void OnModeChosen() => _modeDisplayAnimator.SetBool(SecondaryModeParameter, true);
}
