namespace Korvex.Library.Component.Notification;

/// <summary>Marks a type that can be published on a <see cref="NotificationHandler"/>.</summary>
public interface INotification;
