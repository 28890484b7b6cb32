namespace Korvex.Vantor.System.LocalNotification;

/// <summary>Delivers reminders through the <see cref="NotificationShade"/>, which needs no permission.</summary>
public sealed class LocalNotificationServiceAndroid : IPlatformNotificationService
{
    private readonly NotificationShade _shade;

    /// <param name="shade">The platform's store of reminders.</param>
    /// <param name="channels">The first one is the default.</param>
    public LocalNotificationServiceAndroid(NotificationShade shade, LocalNotificationChannel[] channels)
    {
        _shade = shade;
        foreach (var channel in channels)
        {
            DefaultChannelId ??= channel.Id;
            shade.RegisterChannel(channel);
        }

        shade.Received += OnReceived;
    }

    public event Action<int>? OnNotificationReceived;

    public bool IsInitialized => true;

    public string? DefaultChannelId { get; }

    public bool ScheduleNotification(ILocalNotification notification)
    {
        if (notification is not AndroidLocalNotification own) return false;
        own.Id = new LocalNotificationId(_shade.Send(own.Record, own.Channel, own.Id?.Index));
        own.OnScheduled();
        return true;
    }

    public void CancelNotification(int id) => _shade.Cancel(id);

    public void CancelAllScheduledNotifications() => _shade.CancelAll();

    public ILocalNotification CreateNotification() =>
        new AndroidLocalNotification { Channel = DefaultChannelId, SmallIcon = "small_icon", LargeIcon = "large_icon", ShouldAutoCancel = true };

    /// <summary>Always null: the shade exists only while the game runs, so it cannot start it.</summary>
    public ILocalNotification? WasGameLaunchedFromNotification() => null;

    public bool IsAuthorized() => true;

    public void RequestAuthorization()
    {
    }

    public void Dispose() => _shade.Received -= OnReceived;

    private void OnReceived(ShadeEntry entry) => OnNotificationReceived?.Invoke(entry.Id);
}
