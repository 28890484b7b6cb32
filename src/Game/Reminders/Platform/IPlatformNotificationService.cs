namespace Korvex.Vantor.System.LocalNotification;

/// <summary>The bridge between the reminder service and whatever delivers reminders on this platform.</summary>
public interface IPlatformNotificationService : IDisposable
{
    bool IsInitialized { get; }

    string? DefaultChannelId { get; }

    /// <summary>Raised with the id of a reminder that falls due while the game runs.</summary>
    event Action<int>? OnNotificationReceived;

    /// <summary>False when the platform refuses the reminder.</summary>
    bool ScheduleNotification(ILocalNotification notification);

    void CancelNotification(int id);

    void CancelAllScheduledNotifications();

    ILocalNotification CreateNotification();

    ILocalNotification? WasGameLaunchedFromNotification();

    bool IsAuthorized();

    void RequestAuthorization();
}
