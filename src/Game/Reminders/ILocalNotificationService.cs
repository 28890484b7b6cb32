namespace Korvex.Vantor.System.LocalNotification;

/// <summary>Schedules reminders, subject to the limits from the balancing.</summary>
public interface ILocalNotificationService : IService
{
    bool IsInitialized { get; }

    string? DefaultChannelId { get; }

    /// <summary>A rule may move the delivery time or silently refuse the reminder.</summary>
    void ScheduleNotification(ILocalNotification notification);

    /// <summary>Prevents the delivery. The record stays in the schedule, and counts for the rules, until it expires.</summary>
    void CancelNotification(int id);

    void CancelAllScheduledNotifications();

    /// <summary>Null when the service is not initialized.</summary>
    ILocalNotification? CreateNotification();

    ILocalNotification? WasGameLaunchedFromNotification();
}
