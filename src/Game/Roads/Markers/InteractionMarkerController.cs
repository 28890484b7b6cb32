/*
 * Keeps the road tool's active marker in step with the placement input and lets callers move and
 * show a separate area bulldoze marker. The constructor creates both markers under one parent and
 * subscribes to two notifications on the core bus. Their handlers pull the current position or
 * activity from the feedback reader and pass it to the active marker. That reader is looked up on
 * first use, so it has to be registered before the first of these notifications arrives. Dispose
 * ends the subscriptions and destroys the two materials created here.
 */
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.PlacementFeedback.Data;
using Korvex.Vantor.Core.PlacementFeedback.Notifications;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;

namespace Korvex.Vantor.Core.Roads.HUD;

/// <summary>
/// Shows the markers of the road tool and the bulldozer in the world. Driven by the placement service. Roads are not edited
/// point by point, so the operations for the markers of single points and segments have no effect.
/// </summary>
public interface IInteractionMarkerController : IController
{
    /// <summary>Toggles the active marker when the type is the secondary input mode.</summary>
    void TriggerActiveMarkerModeChange(InputListenerType listenerType);

    void CreateInteractionMarkersForSegment(Segment segment, RoadGraphViewType viewType);

    void RemoveMarkersForSegment(Segment segment, RoadGraphViewType viewType);

    void SetMarkerVisible(bool visible, RoadGraphViewType viewType, PointId pointId, bool isCenterMarker);

    void SetTextureRenderMaterial(bool active, RoadGraphViewType viewType, PointId pointId, bool isCenterMarker);

    void SetInteractionMarkerPosition(Vector3 position, RoadGraphViewType viewType, PointId pointId, bool isCenterMarker);

    void RemoveAllMarkers(RoadGraphViewType viewType);

    void SetAreaBulldozeMarkerPosition(Vector3 position);

    void SetAreaBulldozeMarkerVisible(bool visible);
}

/// <inheritdoc cref="IInteractionMarkerController"/>
public sealed class InteractionMarkerController : IInteractionMarkerController
{
    /// <summary>
    /// The constructor adds an inner map for every RoadGraphViewType value, so a lookup by a
    /// defined view type finds one, even if it is empty.
    /// </summary>
    private readonly Dictionary<RoadGraphViewType, Dictionary<PointId, RoadInteractionMarker>> _interactionMarkerPoints = [];
    private readonly Dictionary<RoadGraphViewType, Dictionary<SegmentId, RoadInteractionMarker>> _interactionMarkerCenterPoints = [];
    private readonly RoadsGlobalConfig _config;
    /// <summary>
    /// Both point materials are created by this controller and belong to it, so Dispose has to
    /// destroy them.
    /// </summary>
    private readonly Material _activeMaterial;
    private readonly Material _inactiveMaterial;
    private readonly ActiveRoadInteractionMarker _activeMarker;
    private readonly SceneObject _areaBulldozeMarker;
    /// <summary>
    /// Both Subscribe calls receive this field by reference, so that the one call in Dispose ends
    /// both subscriptions.
    /// </summary>
    private Action? _unsubscribeNotifications;

    public InteractionMarkerController(RoadsGlobalConfig config)
    {
        // Assigned before anything else because CreatePointMaterial reads the field, not the
        // parameter.
        _config = config;
        foreach (var viewType in Enum.GetValues<RoadGraphViewType>())
        {
            // Add throws on a repeated key, so two RoadGraphViewType names with the same value
            // would make construction fail here.
            _interactionMarkerPoints.Add(viewType, []);
            _interactionMarkerCenterPoints.Add(viewType, []);
        }

        var parent = new SceneObject("InteractionMarkers");
        _activeMaterial = CreatePointMaterial(isActive: true);
        _inactiveMaterial = CreatePointMaterial(isActive: false);
        // A template that is not configured ends construction with an InvalidOperationException
        // that names the missing property.
        _activeMarker = Templates.Instantiate(config.ActiveMarkerTemplate ?? throw Missing(nameof(config.ActiveMarkerTemplate)), parent);
        _areaBulldozeMarker = Templates.Instantiate(config.AreaBulldozeMarker ?? throw Missing(nameof(config.AreaBulldozeMarker)), parent);
        // Hidden until a caller asks for it through SetAreaBulldozeMarkerVisible.
        _areaBulldozeMarker.SetActive(false);

        // Subscribing comes last because the handlers need _activeMarker. A missing asset throws
        // earlier, so a failed construction leaves no handler on the bus.
        var bus = NotificationBuses.Core;
        bus.Subscribe<ActiveInputPositionChangedNotification>(OnPositionChanged, ref _unsubscribeNotifications);
        bus.Subscribe<InputActiveChangedNotification>(OnInputActiveChanged, ref _unsubscribeNotifications);
    }

    // Created by a later loading step than this controller.
    private PlacementFeedbackDataReader Feedback => field ??= DataReaders.Cache.Require<PlacementFeedbackDataReader>();

    public void TriggerActiveMarkerModeChange(InputListenerType listenerType)
    {
        // The mode is read from the configuration on each call, so a change to it applies to the
        // next call.
        if (listenerType == _config.SecondaryInputMode) _activeMarker.ToggleMode();
    }

    public void CreateInteractionMarkersForSegment(Segment segment, RoadGraphViewType viewType)
    {
    }

    public void RemoveMarkersForSegment(Segment segment, RoadGraphViewType viewType)
    {
    }

    public void SetMarkerVisible(bool visible, RoadGraphViewType viewType, PointId pointId, bool isCenterMarker)
    {
    }

    public void SetTextureRenderMaterial(bool active, RoadGraphViewType viewType, PointId pointId, bool isCenterMarker)
    {
    }

    public void SetInteractionMarkerPosition(Vector3 position, RoadGraphViewType viewType, PointId pointId, bool isCenterMarker)
    {
    }

    public void RemoveAllMarkers(RoadGraphViewType viewType)
    {
    }

    /// <summary>Has no effect: the active marker is visible exactly while the input is active.</summary>
    public void SetActiveMarkerVisible(bool visible)
    {
    }

    /// <summary>
    /// Only moves the marker; visibility is set separately, so it can be positioned while still
    /// hidden.
    /// </summary>
    public void SetAreaBulldozeMarkerPosition(Vector3 position) => _areaBulldozeMarker.Transform.Position = position;

    public void SetAreaBulldozeMarkerVisible(bool visible) => _areaBulldozeMarker.SetActive(visible);

    /// <summary>
    /// Unsubscribes before destroying anything, so that notifications no longer reach the handlers
    /// during teardown. Clearing the delegate keeps a second call from unsubscribing twice.
    /// </summary>
    public void Dispose()
    {
        _unsubscribeNotifications?.Invoke();
        _unsubscribeNotifications = null;
        EngineObject.Destroy(_activeMaterial);
        EngineObject.Destroy(_inactiveMaterial);
    }

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can write it after "?? throw".
    /// For the active marker the message reads "RoadsGlobalConfig has no ActiveMarkerTemplate."
    /// </summary>
    private static InvalidOperationException Missing(string asset) => new($"{nameof(RoadsGlobalConfig)} has no {asset}.");

    /// <summary>
    /// Builds a separate material from the configured one for each state, so that _Active can be 1
    /// on one and 0 on the other.
    /// </summary>
    private Material CreatePointMaterial(bool isActive)
    {
        var material = new Material(_config.ActivePointMaterial ?? throw Missing(nameof(_config.ActivePointMaterial)));
        material.Values.SetInt("_Active", isActive ? 1 : 0);
        return material;
    }

    /// <summary>
    /// The notification serves only as a signal; the position is read from the reader at the time
    /// of the call.
    /// </summary>
    private void OnPositionChanged() => _activeMarker.SetPosition(Feedback.GetActiveInputWorldPosition());

    private void OnInputActiveChanged() => _activeMarker.SetVisible(Feedback.IsInputActive());
}
