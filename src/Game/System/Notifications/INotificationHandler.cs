namespace Korvex.Vantor.System.ServiceWrappers;

/// <summary>A bus that supports both publishing and subscribing. Not used by the game.</summary>
public interface INotificationHandler : INotificationProvider
{
    Action GetPublishAction<T>()
        where T : INotification;

    Action<T> GetPublishDataAction<T>()
        where T : INotification;
}
