/*
 * Keeps the state of a placement touch and spreads the news of its changes. The methods that
 * publish write the data first, so a listener that reads it on a notification finds the new
 * values. The area bulldoze marker is shown and moved apart from that data and is hidden again
 * when the touch ends. The marker controller may be absent, and then the data and notifications
 * work without it.
 */
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.PlacementFeedback.Data;
using Korvex.Vantor.Core.PlacementFeedback.Notifications;
using Korvex.Vantor.Core.Roads.HUD;
using Korvex.Vantor.System.SideEffectContainers;

namespace Korvex.Vantor.Core.PlacementFeedback.Services;

/// <inheritdoc cref="IPlacementService"/>
public sealed class PlacementService(PlacementFeedbackDataWriter writer, ISideEffectsContainer sideEffects, NotificationHandler bus)
    : IPlacementService
{
    private readonly PlacementFeedbackDataReader _reader = DataReaders.Cache.Require<PlacementFeedbackDataReader>();
    private readonly IInteractionMarkerController? _markers = sideEffects.Get<IInteractionMarkerController>();
    private readonly Action _publishActiveChanged = bus.GetPublishAction<InputActiveChangedNotification>();
    private readonly Action _publishPositionChanged = bus.GetPublishAction<ActiveInputPositionChangedNotification>();
    private readonly Action _publishModeChosen = bus.GetPublishAction<SecondaryPlacementInputModeActiveNotification>();

    public void SetInputInactive()
    {
        writer.SetInputActive(false);
        _publishActiveChanged();
        _markers?.SetAreaBulldozeMarkerVisible(false);
    }

    public void SetActiveInputPosition(Vector3 screenPosition, Vector3 worldPosition)
    {
        // Must be read before the write below, which makes the input active. With three positions
        // in one touch, the active change is published once and the position change three times.
        var wasActive = _reader.IsInputActive();
        writer.SetInputActive(true);
        writer.SetActiveInputPositions(screenPosition, worldPosition);
        if (!wasActive) _publishActiveChanged();
        _publishPositionChanged();
    }

    public void SetTargetInputHandlerType(InputListenerType type)
    {
        writer.SetTargetInputHandlerType(type);
        _publishModeChosen();
        _markers?.TriggerActiveMarkerModeChange(type);
    }

    public void SetTargetBulldozeInputHandlerType(InputListenerType type) => writer.SetTargetBulldozeInputHandlerType(type);

    public void SetBulldozeMarkerPosition(Vector3 screenPosition, Vector3 worldPosition)
    {
        _markers?.SetAreaBulldozeMarkerVisible(true);
        _markers?.SetAreaBulldozeMarkerPosition(worldPosition);
    }
}
