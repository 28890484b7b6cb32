/*
 * Takes a reminder through permission, rules and platform, and records it only once the platform
 * has accepted it. The schedule lives in the data model, which is read and changed through a
 * separate reader and writer that must share one model. It is loaded from the file at construction
 * and saved after each change made here. Reminders that lack permission wait in a list until
 * OnLocalNotificationPermissionCallback sends them through ScheduleNotification again. When one
 * falls due, it leaves the schedule and a notification is published.
 */
namespace Korvex.Vantor.System.LocalNotification;

/// <summary>Checks reminders against the rules and mirrors the accepted ones in a file, so that the rules see earlier runs too.</summary>
public sealed class LocalNotificationService : ILocalNotificationService
{
    private const string FileName = "ln";

    private static readonly ILogger _logger = LoggerProvider.Get<LocalNotificationService>();

    private readonly IPlatformNotificationService _platformNotification;
    /// <summary>
    /// The reader has to be in the cache before this service is constructed.
    /// </summary>
    private readonly LocalNotificationDataReader _dataReader = DataReaders.Cache.Require<LocalNotificationDataReader>();
    private readonly LocalNotificationDataWriter _dataWriter;
    /// <summary>
    /// Held in memory only, so reminders still waiting when the game ends are gone.
    /// </summary>
    private readonly List<ILocalNotification> _notificationsWaitingForPermission = [];
    private readonly string _folder = Machine.Folders.Persistent;

    private readonly Action<LocalNotificationReceivedNotification> _receivedNotificationEvent =
        NotificationBuses.Application.GetPublishDataAction<LocalNotificationReceivedNotification>();

    public LocalNotificationService(LocalNotificationDataWriter writer, NotificationShade shade)
        : this(writer, shade, [new LocalNotificationChannel("default_channel", "Default", "Default Notification Channel")])
    {
    }

    public LocalNotificationService(LocalNotificationDataWriter writer, NotificationShade shade, LocalNotificationChannel[] channels)
        : this(writer, new LocalNotificationServiceAndroid(shade, channels))
    {
    }

    public LocalNotificationService(LocalNotificationDataWriter writer, IPlatformNotificationService platform)
    {
        _dataWriter = writer;
        _platformNotification = platform;
        platform.OnNotificationReceived += OnLocalNotificationReceived;
        // Comes last, because loading creates reminders through the platform and stores them
        // through the writer, so both fields must be set.
        LoadNotifications();
    }

    public bool IsInitialized => _platformNotification.IsInitialized;

    public string? DefaultChannelId => _platformNotification.DefaultChannelId;

    /// <summary>
    /// Without initialization the call does nothing. A refusal by a rule or by the platform leaves
    /// the recorded schedule and the file unchanged, although a rule may already have moved the
    /// delivery time.
    /// </summary>
    public void ScheduleNotification(ILocalNotification notification)
    {
        if (!IsInitialized) return;
        if (!_platformNotification.IsAuthorized())
        {
            // The check keeps a reminder that is scheduled repeatedly during the wait from being
            // sent several times once permission arrives.
            if (!_notificationsWaitingForPermission.Contains(notification)) _notificationsWaitingForPermission.Add(notification);
            _platformNotification.RequestAuthorization();
            return;
        }

        if (!CanScheduleNotification(notification)) return;
        if (string.IsNullOrEmpty(notification.Channel)) notification.Channel = DefaultChannelId;
        if (!_platformNotification.ScheduleNotification(notification))
        {
            _logger.Warn("#Local Notification# Not able to schedule: {0}", notification);
            return;
        }

        foreach (var rule in _dataReader.GetRules()) rule.NotificationScheduled();
        // The platform may have replaced a reminder under this id, so the old record goes before
        // the new one is added. With a record 7 in the schedule, accepting another 7 leaves just
        // the new one.
        if (notification.Id is { } id) _dataWriter.RemoveNotification(id);
        _dataWriter.AddScheduledNotification(notification);
        SaveNotifications();
        _logger.Debug("#Local Notification# Notification Scheduled: {0}", notification);
    }

    public void CancelNotification(int id)
    {
        if (IsInitialized) _platformNotification.CancelNotification(id);
    }

    public void CancelAllScheduledNotifications()
    {
        if (IsInitialized) _platformNotification.CancelAllScheduledNotifications();
    }

    public ILocalNotification? CreateNotification() => IsInitialized ? _platformNotification.CreateNotification() : null;

    public ILocalNotification? WasGameLaunchedFromNotification() =>
        IsInitialized ? _platformNotification.WasGameLaunchedFromNotification() : null;

    /// <summary>Called by a platform that asks the player for permission.</summary>
    public void OnLocalNotificationPermissionCallback(bool granted)
    {
        // Scheduling may put a reminder back on the list.
        var waiting = _notificationsWaitingForPermission.ToArray();
        // Cleared before the answer is checked, so a refusal drops the waiting reminders.
        _notificationsWaitingForPermission.Clear();
        if (!granted) return;
        foreach (var notification in waiting) ScheduleNotification(notification);
    }

    /// <summary>
    /// Nothing is saved here, because each change to the schedule has already been written.
    /// </summary>
    public void Dispose()
    {
        _platformNotification.Dispose();
        _platformNotification.OnNotificationReceived -= OnLocalNotificationReceived;
    }

    private bool CanScheduleNotification(ILocalNotification notification)
    {
        // The record that this one would replace must not block it.
        var others = _dataReader.GetAllScheduledNotifications().Where(held => held.Id != notification.Id).ToList();
        // All stops at the first refusal, and the order of the rules matters. With quiet hours
        // from 22:00 to 08:00, a delivery at 23:00 moves to 08:30 the next day, and a cooldown
        // rule listed later measures from 08:30.
        return _dataReader.GetRules().All(rule => rule.CanScheduleNotification(notification, others));
    }

    private void OnLocalNotificationReceived(int id)
    {
        // An id without a record is ignored, and nothing is published for it.
        if (_dataReader.GetNotification(id) is not { } notification) return;
        // The record is removed and the file saved before the publish, so a subscriber that reads
        // the schedule no longer finds the delivered reminder.
        _dataWriter.RemoveNotification(notification);
        SaveNotifications();
        _receivedNotificationEvent(new LocalNotificationReceivedNotification(new LocalNotificationId(id)));
    }

    private void LoadNotifications()
    {
        _dataWriter.ClearScheduledNotifications();
        // Reading needs CreateNotification, which gives null without initialization. Returning
        // here also skips the save below, which would overwrite the file with an empty schedule.
        if (!IsInitialized) return;
        // Reverse is called as a static method because the list's own Reverse works in place and
        // returns nothing to loop over.
        foreach (var notification in Enumerable.Reverse(LocalNotificationSerializer.Deserialize(this, _folder, FileName)))
        {
            if (!notification.HasExpired()) _dataWriter.AddScheduledNotification(notification);
            else if (notification.Id is { } id) _platformNotification.CancelNotification(id.Index);
        }

        // Writes the file without the expired records, so they are not processed again at the next
        // start.
        SaveNotifications();
    }

    private void SaveNotifications()
    {
        // A failed save is logged and not thrown, so the scheduling or delivery that caused it
        // still completes.
        try
        {
            LocalNotificationSerializer.Serialize(_dataReader.GetAllScheduledNotifications(), _folder, FileName);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // The schedule in memory stays valid, and the next save writes all of it.
            _logger.Error(exception, "The reminder schedule cannot be saved");
        }
    }
}
