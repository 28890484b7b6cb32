namespace Korvex.Vantor.System.LocalNotification;

/// <summary>A category of reminders and how they are presented.</summary>
/// <param name="VibrationPattern">In milliseconds.</param>
public readonly record struct LocalNotificationChannel(
    string Id,
    string Name,
    string Description,
    LocalNotificationChannel.NotificationStyle Style = LocalNotificationChannel.NotificationStyle.Popup,
    bool ShowsBadge = true,
    bool ShowLights = false,
    bool Vibrates = true,
    bool HighPriority = false,
    LocalNotificationChannel.PrivacyMode Privacy = LocalNotificationChannel.PrivacyMode.Public,
    long[]? VibrationPattern = null)
{
    /// <summary>The platform's importance levels.</summary>
    public enum NotificationStyle
    {
        None = 0,
        NoSound = 2,
        Default = 3,
        Popup = 4,
    }

    /// <summary>The platform's lock-screen visibilities.</summary>
    public enum PrivacyMode
    {
        Secret = -1,
        Private = 0,
        Public = 1,
    }
}
