using System.Numerics;
using Korvex.Engine;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.PlacementFeedback.Data;
using Korvex.Vantor.Core.PlacementFeedback.Notifications;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.System.Controllers;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.ServiceWrappers;

namespace Korvex.Vantor.Core.Roads.HUD;

/// <summary>Shows the markers of the road tool and the bulldozer in the world. Driven by the placement service.</summary>
public interface IInteractionMarkerController : IController
{
    /// <summary>Toggles the active marker when the type is the secondary input mode.</summary>
    void TriggerActiveMarkerModeChange(InputListenerType listenerType);

    void SetAreaBulldozeMarkerPosition(Vector3 position);

    void SetAreaBulldozeMarkerVisible(bool visible);
}

/// <inheritdoc cref="IInteractionMarkerController"/>
public sealed class InteractionMarkerController : IInteractionMarkerController
{
    private readonly RoadsGlobalConfig _config;
    private readonly ActiveRoadInteractionMarker _activeMarker;
    private readonly SceneObject _areaBulldozeMarker;
    private Action? _unsubscribeNotifications;

    public InteractionMarkerController(RoadsGlobalConfig config)
    {
        _config = config;
        var parent = new SceneObject("InteractionMarkers");
        _activeMarker = Templates.Instantiate(config.ActiveMarkerTemplate ?? throw Missing(nameof(config.ActiveMarkerTemplate)), parent);
        _areaBulldozeMarker = Templates.Instantiate(config.AreaBulldozeMarker ?? throw Missing(nameof(config.AreaBulldozeMarker)), parent);
        _areaBulldozeMarker.SetActive(false);

        var bus = NotificationBuses.Core;
        bus.Subscribe<ActiveInputPositionChangedNotification>(OnPositionChanged, ref _unsubscribeNotifications);
        bus.Subscribe<InputActiveChangedNotification>(OnInputActiveChanged, ref _unsubscribeNotifications);
    }

    // Created by a later loading step than this controller.
    private PlacementFeedbackDataReader Feedback => field ??= DataReaders.Cache.Require<PlacementFeedbackDataReader>();

    public void InitializeController(ServiceLocator services)
    {
    }

    public void TriggerActiveMarkerModeChange(InputListenerType listenerType)
    {
        if (listenerType == _config.SecondaryInputMode) _activeMarker.ToggleMode();
    }

    public void SetAreaBulldozeMarkerPosition(Vector3 position) => _areaBulldozeMarker.Transform.Position = position;

    public void SetAreaBulldozeMarkerVisible(bool visible) => _areaBulldozeMarker.SetActive(visible);

    public void Dispose()
    {
        _unsubscribeNotifications?.Invoke();
        _unsubscribeNotifications = null;
    }

    private static InvalidOperationException Missing(string template) => new($"{nameof(RoadsGlobalConfig)} has no {template}.");

    private void OnPositionChanged() => _activeMarker.SetPosition(Feedback.GetActiveInputWorldPosition());

    private void OnInputActiveChanged() => _activeMarker.SetVisible(Feedback.IsInputActive());
}
