/*
 * Forwards area changes to the area manager, passing false for a first load and true for a reload.
 * LoadContext publishes the notification before it calls the manager, while ReloadContext calls
 * the manager directly, with an empty scene name and no notification.
 */
namespace Korvex.Vantor.System.Bootstraps;

/// <inheritdoc/>
public sealed class VantorGameAreaService(VantorGameAreaManager gameAreaManager) : IGameAreaService
{
    // Resolved lazily: this service is created before the buses.
    private Action<WillChangeContextNotification>? _willChangeContextNotification;

    private Action<WillChangeContextNotification> WillChangeContext => _willChangeContextNotification ??=
        NotificationBuses.Application
            .GetPublishDataAction<WillChangeContextNotification>();

    public Task LoadContext(GameArea gameArea, string scene)
    {
        WillChangeContext(new WillChangeContextNotification(gameArea));
        return gameAreaManager.LoadContext(gameArea, false, scene);
    }

    public Task ReloadContext(GameArea gameArea) => gameAreaManager.LoadContext(gameArea, true, "");
}
