using Korvex.Library.Component.Notification;
using Korvex.Library.Component.ServiceLocator.Interfaces;
using Korvex.Library.Logging;

namespace Korvex.Vantor.System.ServiceWrappers;

/// <summary>A bus that can be bound as a service, for those who are to know only their own side of it.</summary>
public sealed class NotificationHandlerWrapper(ILogger logger, IThreadRunner? threadRunner = null)
    : NotificationHandler(logger, threadRunner), IService, INotificationHandler
{
    public void Dispose()
    {
    }
}
