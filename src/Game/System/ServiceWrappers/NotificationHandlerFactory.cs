using Korvex.Library.Component.Notification;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Library.Component.ServiceLocator.Interfaces;
using Korvex.Library.Logging;
using Korvex.Vantor.System.Services;

namespace Korvex.Vantor.System.ServiceWrappers;

/// <summary>
/// Gives every publisher and subscriber the bus of its scope. It comes with its three buses; they live until the next start,
/// so code of any area can listen on any of them.
/// </summary>
public sealed class NotificationHandlerFactory : NotificationHandler.NotificationHandlerProvider<ServiceScope>, IGlobalService
{
    public NotificationHandlerFactory(ILogger logger)
        : base(logger)
    {
        CreateNotificationHandler(VantorServiceScope.Application);
        CreateNotificationHandler(VantorServiceScope.Meta);
        CreateNotificationHandler(VantorServiceScope.Core);
    }

    public void Dispose()
    {
    }
}
