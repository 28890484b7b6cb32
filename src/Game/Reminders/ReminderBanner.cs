using System.Collections;
using Korvex.Engine.Animation;
using Korvex.Engine.Input;
using Korvex.Vantor.Meta.MessageInbox.Notifications;
using Korvex.Vantor.Meta.MessageInbox.Services;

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

/// <summary>
/// Connects the shade to the banner, which is created for the first reminder. The daily parcel is announced only when it is in the
/// inbox, because it is fetched when the main menu loads.
/// </summary>
internal sealed class ReminderPresenter : IDisposable
{
    private readonly NotificationShade _shade;
    private Action? _unsubscribe;
    private ReminderBanner? _banner;
    private ShadeRecord? _parcel;

    public ReminderPresenter(NotificationShade shade)
    {
        _shade = shade;
        shade.PoppedUp += OnDue;
        NotificationBuses.Application.Subscribe<DailyRewardReceivedNotification>(OnParcelReceived, ref _unsubscribe);
    }

    public void Dispose()
    {
        _shade.PoppedUp -= OnDue;
        _unsubscribe?.Invoke();
        if (!EngineObject.IsMissing(_banner)) EngineObject.Destroy(_banner.Owner);
    }

    private void OnDue(ShadeEntry reminder)
    {
        if (reminder.Id == DailyRewardReminder.DAILY_REWARD_LOCAL_NOTIFICATION_ID) _parcel = reminder.Record;
        else Show(reminder.Record);
    }

    private void OnParcelReceived()
    {
        if (_parcel is { } reminder) Show(reminder);
        _parcel = null;
    }

    private void Show(ShadeRecord reminder)
    {
        if (EngineObject.IsMissing(_banner)) _banner = OverlayTemplate.Open<ReminderBanner>();
        _banner.Show(reminder);
    }
}
