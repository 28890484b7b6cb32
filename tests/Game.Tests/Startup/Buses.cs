using Korvex.Library.Component.Notification;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.Services;
using Korvex.Vantor.System.ServiceWrappers;

namespace Korvex.Vantor.Tests.Startup;

/// <summary>Creates the game's buses on the running host and records notifications on the application bus.</summary>
public sealed class Buses
{
    private readonly NotificationHandler _application;
    private Action? _unsubscribe;

    public Buses()
    {
        var buses = new NotificationHandlerFactory(LoggerProvider.Get<NotificationHandlerFactory>());
        GlobalServices.Bind(buses);
        _application = buses.GetNotificationHandler(VantorServiceScope.Application)!;
    }

    public List<string> Received { get; } = [];

    public Buses Note<T>()
        where T : INotification
    {
        _application.Subscribe<T>(() => Received.Add(typeof(T).Name.Replace("Notification", "")), ref _unsubscribe);
        return this;
    }

    /// <summary>For notifications with data, which are not delivered to parameterless handlers.</summary>
    public Buses NoteData<T>()
        where T : INotification
    {
        _application.Subscribe<T>(_ => Received.Add(typeof(T).Name.Replace("Notification", "")), ref _unsubscribe);
        return this;
    }
}
