using Korvex.Vantor.System.Services;

namespace Korvex.Vantor.System.ServiceWrappers;

/// <summary>
/// Provides the notification bus of each scope. All three buses are created up front and live until the next restart, so
/// code in any area can subscribe to any of them.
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
}
