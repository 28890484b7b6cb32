using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.PlacementFeedback.Data;
using Korvex.Vantor.Core.PlacementFeedback.Services;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Roads.InputHandling;

/// <summary>
/// The road tool's router. It passes a touch to the drawing listener once it has moved, so that a click draws nothing. A new
/// stroke replaces one that was refused; one that can be built keeps waiting, and the touch moves the camera.
/// </summary>
public class RoadInputRouter(RoadToolDependencies dependencies, params IInputListener[] strokeListeners) : InputRouter(strokeListeners)
{
    private static readonly ILogger _logger = LoggerProvider.Get<RoadInputRouter>();

    private readonly Camera _raycastCamera = dependencies.ViewReferenceContainer.RaycastCamera!;
    private readonly IPlacementService _placementService = dependencies.PlacementService;
    private readonly RoadsGlobalConfig _config = dependencies.RoadsGlobalConfig;
    private readonly RoadGraphDataReader _roads = dependencies.RoadGraphDataReader;
    private readonly PlacementFeedbackDataReader _feedback = DataReaders.Cache.Require<PlacementFeedbackDataReader>();
    private Vector2 _startTouchScreenPosition;

    public RoadInputRouter(RoadToolDependencies dependencies)
        : this(dependencies, new Draw2StepInputListener(dependencies))
    {
    }

    public override InputTypes ListensTo => InputTypes.World;

    public override InputListenerType InputListenerType => InputListenerType.RoadModeRouter;

    /// <summary>Read when a touch begins.</summary>
    protected virtual InputListenerType StrokeListenerType => _config.PrimaryInputMode;

    private Draw2StepInputListener? Refused => ActiveRoute is Draw2StepInputListener { IsStrokeRefused: true } listener ? listener : null;

    private bool CanStartStroke => _roads.IsActiveRoadSelected && (!HasActiveRoute() || Refused is not null);

    protected override RouterDecision OnFingerDown(InputEvent inputEvent)
    {
        if (!CanStartStroke) return RouterDecision.PropagateEvent;
        if (!TouchUtils.RayCastScreenToGroundPosition(inputEvent.ScreenPosition, _raycastCamera, out var ground))
        {
            _logger.Warn("Screen position cannot be raycast to a valid ground position");
            return RouterDecision.PropagateEvent;
        }

        _startTouchScreenPosition = inputEvent.ScreenPosition;
        _placementService.SetTargetInputHandlerType(StrokeListenerType);
        _placementService.SetActiveInputPosition(new Vector3(inputEvent.ScreenPosition, 0f), ground);
        return RouterDecision.HandledEvent(InputEventResult.Consumed);
    }

    protected override RouterDecision OnFingerMove(InputEvent inputEvent)
    {
        // The input is inactive when the finger-down was not handled; such a touch must not start a stroke half-way.
        if (!CanStartStroke || !_feedback.IsInputActive()) return RouterDecision.PropagateEvent;

        if (TouchUtils.RayCastScreenToGroundPosition(inputEvent.ScreenPosition, _raycastCamera, out var ground))
            _placementService.SetActiveInputPosition(new Vector3(inputEvent.ScreenPosition, 0f), ground);

        if (Vector2.Distance(inputEvent.ScreenPosition, _startTouchScreenPosition) <= _config.ModeTogglerTolerance)
            return RouterDecision.HandledEvent(InputEventResult.Consumed);

        Refused?.DiscardStroke();
        return RouterDecision.NewRoute(_feedback.GetTargetInputHandlerType());
    }

    protected override RouterDecision OnFingerUp(InputEvent inputEvent)
    {
        // A touch that began with a road type still has to hide its marker.
        if (!_roads.IsActiveRoadSelected && !_feedback.IsInputActive()) return RouterDecision.PropagateEvent;

        if (!_roads.HasSegments(RoadGraphViewType.Preview)) ClearActiveRoute();
        _placementService.SetInputInactive();
        return RouterDecision.PropagateEvent;
    }
}
