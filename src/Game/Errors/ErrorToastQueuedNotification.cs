namespace Korvex.Vantor.Global.Errors.Notifications;

/// <summary>An error toast was queued. Published on the application bus.</summary>
public readonly record struct ErrorToastQueuedNotification : INotification;
