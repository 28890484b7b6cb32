namespace Korvex.Vantor.System.LocalNotification;

/// <summary>A condition that a reminder must meet before it is scheduled.</summary>
public interface ILocalNotificationRule
{
    /// <summary>May change the reminder's delivery time, which later rules then see.</summary>
    bool CanScheduleNotification(ILocalNotification notification, IReadOnlyList<ILocalNotification> scheduled);

    /// <summary>Called after every accepted reminder.</summary>
    void NotificationScheduled()
    {
    }
}

/// <summary>Moves a delivery out of the quiet hours, which may span midnight. Both limits are outside the window.</summary>
public sealed class LocalNotificationSnoozeTimeRule(TimeSpan snoozeStartTime, TimeSpan snoozeEndTime) : ILocalNotificationRule
{
    private static readonly TimeSpan _delayAfterSnooze = TimeSpan.FromMinutes(30);

    public bool CanScheduleNotification(ILocalNotification notification, IReadOnlyList<ILocalNotification> scheduled)
    {
        if (notification.DeliveryTime is not { } time || !IsTimeBetween(time.TimeOfDay, snoozeStartTime, snoozeEndTime)) return true;
        var day = time.TimeOfDay < snoozeEndTime ? time.Date : time.Date.AddDays(1);
        notification.DeliveryTime = day + snoozeEndTime + _delayAfterSnooze;
        return true;
    }

    private static bool IsTimeBetween(TimeSpan now, TimeSpan start, TimeSpan end) =>
        start > end ? start < now || now < end : start < now && now < end;
}

/// <summary>Keeps a minimum interval between any two deliveries.</summary>
public sealed class LocalNotificationCooldownRule(float cooldownMinutes) : ILocalNotificationRule
{
    public bool CanScheduleNotification(ILocalNotification notification, IReadOnlyList<ILocalNotification> scheduled) =>
        !scheduled.Any(other => (other.DeliveryTime - notification.DeliveryTime)?.Duration().TotalMinutes < cooldownMinutes);
}

/// <summary>Limits the deliveries per calendar day.</summary>
public sealed class MaxDailyLocalNotificationsRule(int maxDailyNotifications) : ILocalNotificationRule
{
    public bool CanScheduleNotification(ILocalNotification notification, IReadOnlyList<ILocalNotification> scheduled) =>
        scheduled.Count(other => other.DeliveryTime?.Date == notification.DeliveryTime?.Date) < maxDailyNotifications;
}
