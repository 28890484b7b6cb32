namespace Korvex.Vantor.System.ServiceWrappers;

/// <summary>The subscribe-only interface of a bus. Not used by the game.</summary>
public interface INotificationProvider
{
    void Subscribe<T>(Action action, ref Action? unsubscribeAction)
        where T : INotification;

    void Subscribe<T>(Action<T> action, ref Action? unsubscribeAction)
        where T : INotification;
}
