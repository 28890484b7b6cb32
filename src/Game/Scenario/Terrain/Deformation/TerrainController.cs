/*
 * Turns terrain notifications into rebuild requests on the adapter. The subscription made at
 * initialization also marks ownership.
 */
using Korvex.Vantor.Core.Scenario.Adapters;
using Korvex.Vantor.Core.Scenario.Notifications;

namespace Korvex.Vantor.Core.Scenario.Controllers;

/// <summary>Rebuilds the terrain on <see cref="UpdateTerrainNotification"/>, and owns the adapter once it is initialized.</summary>
public sealed class TerrainController(IEcsTerrainAdapter ecsTerrainAdapter) : IController
{
    private Action? _unsubscribeNotifications;

    public void InitializeController(ServiceLocator services) =>
        NotificationBuses.Core.Subscribe<UpdateTerrainNotification>(OnTerrainUpdateHandler, ref _unsubscribeNotifications);

    public void Dispose()
    {
        // Null before initialization and after disposal, so the adapter is disposed at most once,
        // and not at all if this controller was never initialized.
        if (_unsubscribeNotifications is null) return;
        ecsTerrainAdapter.Dispose();
        _unsubscribeNotifications();
        _unsubscribeNotifications = null;
    }

    private void OnTerrainUpdateHandler() => ecsTerrainAdapter.UpdateTerrain();
}
