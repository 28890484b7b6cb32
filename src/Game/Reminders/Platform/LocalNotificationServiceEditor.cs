/*
 * Takes the calls of the bridge without storing, timing or delivering a reminder.
 * CreateNotification hands out a plain property bag, and ScheduleNotification answers true but
 * leaves that object as it was, so the service sets neither an id nor IsScheduled.
 */
namespace Korvex.Vantor.System.LocalNotification;

/// <summary>The bridge for programs that show no reminders. It never counts as initialized. Not used by the game.</summary>
public sealed class LocalNotificationServiceEditor : IPlatformNotificationService
{
    public event Action<int>? OnNotificationReceived
    {
        // No reminder falls due here, so handlers are dropped and not kept in a field.
        add { }
        remove { }
    }

    public bool IsInitialized => false;

    public string? DefaultChannelId => null;

    public bool ScheduleNotification(ILocalNotification notification) => true;

    public void CancelNotification(int id)
    {
    }

    public void CancelAllScheduledNotifications()
    {
    }

    public ILocalNotification CreateNotification() => new EditorLocalNotification();

    public ILocalNotification? WasGameLaunchedFromNotification() => null;

    public bool IsAuthorized() => true;

    public void RequestAuthorization()
    {
    }

    public void Dispose()
    {
    }
}

/// <summary>A reminder that is never delivered.</summary>
public sealed class EditorLocalNotification : ILocalNotification
{
    public LocalNotificationId? Id { get; set; }

    public string? Title { get; set; }

    public string? Subtitle { get; set; }

    public string? Body { get; set; }

    public string? Channel { get; set; }

    public int? BadgeNumber { get; set; }

    public DateTime? DeliveryTime { get; set; }

    public bool IsScheduled { get; private set; }

    public bool ShouldAutoCancel { get; set; }

    public string? SmallIcon { get; set; }

    public string? LargeIcon { get; set; }

    public string? Data { get; set; }

    /// <summary>
    /// The setter is private and nothing sets it back, so it stays true from the first call.
    /// </summary>
    public void OnScheduled() => IsScheduled = true;

    /// <summary>
    /// Independent of DeliveryTime: a time in the future and null both give true.
    /// </summary>
    public bool HasExpired() => true;

    public override string ToString() => AndroidLocalNotification.Describe(this, withIcons: false);
}
