namespace Korvex.Library.Component.Notification;

/// <summary>
/// A bus's state for one notification type. Publish and unsubscribe actions capture it, so publishing needs no lookup by
/// type.
/// </summary>
public sealed class NotificationSubscriptions
{
    internal NotificationSubscriptions(Type notificationType) => NotificationType = notificationType;

    public Type NotificationType { get; }

    /// <summary>
    /// Handlers with and without data, in subscription order. Copy-on-write, because publishing is far more frequent than
    /// subscribing.
    /// </summary>
    internal Delegate[] Handlers { get; set; } = [];

    /// <summary>Changes to <see cref="Handlers"/> deferred during a delivery.</summary>
    internal List<Action> DelayedUpdates { get; } = [];

    /// <summary>Number of deliveries in progress.</summary>
    internal int ActivePublications { get; private set; }

    internal void BeginPublication() => ActivePublications++;

    internal void EndPublication()
    {
        if (ActivePublications == 0)
        {
            throw new NotSupportedException(
                $"Trying to decrement active publication counter below zero. Type: '{NotificationType.Name}'");
        }

        ActivePublications--;
    }
}
