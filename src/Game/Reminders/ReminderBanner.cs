using System.Collections;
using Korvex.Engine.Animation;
using Korvex.Engine.Input;

namespace Korvex.Vantor.System.LocalNotification;

/// <summary>Shows reminders at the top of the window, one at a time. A click dismisses the current one.</summary>
public sealed class ReminderBanner : Component
{
    private const string Visible = "Visible";

    private readonly Queue<ShadeRecord> _waiting = new();

    [Authored] private Animator _animator = null!;
    [Authored] private SceneObject _card = null!;
    [Authored] private PlainLabel _title = null!;
    [Authored] private PlainLabel _text = null!;
    [Authored] private float _showSeconds = 8;
    [Authored] private float _hideSeconds = 0.3f;

    private RoutineHandle? _display;
    private bool _isDismissed;

    public void Show(ShadeRecord reminder)
    {
        _waiting.Enqueue(reminder);
        if (_display is not { IsRunning: true }) _display = StartRoutine(Display());
    }

    /// <summary>Called by the card's button.</summary>
    public void Dismiss() => _isDismissed = true;

    private IEnumerator Display()
    {
        while (_waiting.TryDequeue(out var reminder))
        {
            _title.Text = reminder.Title ?? "";
            _text.Text = reminder.Text ?? "";
            _isDismissed = false;
            _card.SetActive(true);
            _animator.SetBool(Visible, true);

            // The time runs only while the window has the focus, so a player who is away still finds the reminder.
            for (var shown = 0f; shown < _showSeconds && !_isDismissed; shown += PlayerInput.HasFocus ? Time.UnscaledDelta : 0)
                yield return null;

            _animator.SetBool(Visible, false);
            yield return Wait.Seconds(_hideSeconds);
            _card.SetActive(false);
        }
    }
}

/// <summary>Connects the shade to the banner, which is created for the first reminder.</summary>
internal sealed class ReminderPresenter : IDisposable
{
    private readonly NotificationShade _shade;
    private ReminderBanner? _banner;

    public ReminderPresenter(NotificationShade shade)
    {
        _shade = shade;
        shade.PoppedUp += Show;
    }

    public void Dispose()
    {
        _shade.PoppedUp -= Show;
        if (!EngineObject.IsMissing(_banner)) EngineObject.Destroy(_banner.Owner);
    }

    private void Show(ShadeRecord reminder)
    {
        if (EngineObject.IsMissing(_banner)) _banner = OverlayTemplate.Open<ReminderBanner>();
        _banner.Show(reminder);
    }
}
