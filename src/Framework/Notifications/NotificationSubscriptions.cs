namespace Korvex.Library.Component.Notification;

/// <summary>
/// All that a bus knows of one notification type. One record, which publish and unsubscribe actions keep hold of, so that
/// a publication looks nothing up by type.
/// </summary>
public sealed class NotificationSubscriptions
{
    internal NotificationSubscriptions(Type notificationType) => NotificationType = notificationType;

    public Type NotificationType { get; }

    /// <summary>
    /// In order of subscription; handlers with and without data alike. Every change makes a new array, so that a walk needs
    /// no guard: publications are many, changes are few.
    /// </summary>
    internal Delegate[] Handlers { get; set; } = [];

    /// <summary>Changes of <see cref="Handlers"/> asked for while the type was being delivered.</summary>
    internal List<Action> DelayedUpdates { get; } = [];

    /// <summary>Deliveries of the type under way.</summary>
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
