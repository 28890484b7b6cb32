namespace Korvex.Vantor.System.ServiceWrappers;

/// <summary>A bus that can be bound as a service, so that clients depend only on the interface they need. Not used by the game.</summary>
public sealed class NotificationHandlerWrapper(ILogger logger, IThreadRunner? threadRunner = null)
    : NotificationHandler(logger, threadRunner), IService, INotificationHandler
{
}
