using Korvex.Library.Component.Notification;

namespace Korvex.Vantor.Global.Errors.Notifications;

/// <summary>A failure waits to be shown. Comes on the application's bus.</summary>
public readonly record struct ErrorToastQueuedNotification : INotification;
