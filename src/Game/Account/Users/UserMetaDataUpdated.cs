using Korvex.Library.Component.Notification;

namespace Korvex.Vantor.Global.User.Notifications;

/// <summary>More is known of a player. Comes on the application's bus.</summary>
public readonly record struct UserMetaDataUpdated(string? UserId) : INotification;
