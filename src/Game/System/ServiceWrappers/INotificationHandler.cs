/*
 * Hands out delegates that publish one notification type, either without an argument or with the
 * notification itself.
 */
using Korvex.Library.Component.Notification;

namespace Korvex.Vantor.System.ServiceWrappers;

/// <summary>Both sides of a bus.</summary>
public interface INotificationHandler : INotificationProvider
{
    Action GetPublishAction<T>()
        where T : INotification;

    Action<T> GetPublishDataAction<T>()
        where T : INotification;
}
