namespace Korvex.Vantor.System.LocalNotification;

/// <summary>The rules, in the order in which they are checked, and the reminders that the platform has accepted.</summary>
public sealed class LocalNotificationDataModel
{
    public List<ILocalNotificationRule> Rules { get; } = [];

    public List<ILocalNotification> ScheduledNotifications { get; } = [];
}

/// <summary>Lists the scheduled reminders, and the rules that a new one has to meet.</summary>
public sealed class LocalNotificationDataReader(LocalNotificationDataModel model) : IDataReader
{
    public IReadOnlyList<ILocalNotificationRule> GetRules() => model.Rules;

    public IReadOnlyList<ILocalNotification> GetAllScheduledNotifications() => model.ScheduledNotifications;

    public ILocalNotification? GetNotification(LocalNotificationId id) => model.ScheduledNotifications.Find(held => held.Id == id);

    public ILocalNotification? GetNotification(int id) => GetNotification(new LocalNotificationId(id));
}

/// <summary>Changes the reminder schedule. Only the service holds it.</summary>
public sealed class LocalNotificationDataWriter(LocalNotificationDataModel model)
{
    public void AddRule(ILocalNotificationRule rule) => model.Rules.Add(rule);

    public void AddScheduledNotification(ILocalNotification notification) => model.ScheduledNotifications.Add(notification);

    public void RemoveNotification(ILocalNotification? notification)
    {
        if (notification is not null) model.ScheduledNotifications.Remove(notification);
    }

    public void RemoveNotification(LocalNotificationId id) => RemoveNotification(model.ScheduledNotifications.Find(held => held.Id == id));

    public void ClearScheduledNotifications() => model.ScheduledNotifications.Clear();
}
