namespace Korvex.Vantor.Global.User.Notifications;

/// <summary>A player's public data was updated. Published on the application bus.</summary>
public readonly record struct UserMetaDataUpdated(string? UserId) : INotification;
