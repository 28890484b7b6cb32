using Korvex.Vantor.System.Services;

namespace Korvex.Vantor.System.ServiceWrappers;

/// <summary>The notification bus of each scope. Fetch it once, at construction; it throws before start-up has bound the factory.</summary>
public static class NotificationBuses
{
    public static NotificationHandler Application => Of(VantorServiceScope.Application);

    public static NotificationHandler Meta => Of(VantorServiceScope.Meta);

    public static NotificationHandler Core => Of(VantorServiceScope.Core);

    private static NotificationHandler Of(ServiceScope scope) =>
        GlobalServices.Require<NotificationHandlerFactory>().GetNotificationHandler(scope)
        ?? throw new InvalidOperationException($"There is no notification bus for the scope {scope}.");
}
