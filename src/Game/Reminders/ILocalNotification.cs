namespace Korvex.Vantor.System.LocalNotification;

/// <summary>A reminder for the player, delivered at a local time.</summary>
public interface ILocalNotification
{
    /// <summary>Null until the caller sets one or the platform assigns one.</summary>
    LocalNotificationId? Id { get; set; }

    string? Title { get; set; }

    string? Subtitle { get; set; }

    string? Body { get; set; }

    /// <summary>Empty means the default channel.</summary>
    string? Channel { get; set; }

    int? BadgeNumber { get; set; }

    /// <summary>In local time.</summary>
    DateTime? DeliveryTime { get; set; }

    bool IsScheduled { get; }

    /// <summary>Whether a click dismisses the reminder.</summary>
    bool ShouldAutoCancel { get; set; }

    string? SmallIcon { get; set; }

    string? LargeIcon { get; set; }

    /// <summary>Free text for the caller's own use.</summary>
    string? Data { get; set; }

    void OnScheduled();

    string ToString();

    bool HasExpired();
}

/// <summary>Identifies a reminder. Scheduling under an id that is in use replaces that reminder.</summary>
public readonly record struct LocalNotificationId(int Index)
{
    public static readonly LocalNotificationId INVALID = new(-1);
}

/// <summary>Published on the application bus when a reminder falls due while the game runs.</summary>
public readonly record struct LocalNotificationReceivedNotification(LocalNotificationId Id) : INotification;
