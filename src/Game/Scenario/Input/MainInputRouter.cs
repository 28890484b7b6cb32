/*
 * Takes each event from the dispatcher and decides who gets it. Gestures go straight to the
 * camera; other events are first recorded by the base class, then offered to the active route and,
 * if not consumed, to the camera, and a FingerUp finally resets the tool. The active route is
 * shared state: build tool notifications replace it, and a touch on a structure can set it when
 * there is none. Confirming and cancelling reach the innermost listener through
 * GetRouteDestination, after which the route is reset but stays active.
 */
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.BuildTools.Notifications;
using Korvex.Vantor.Core.Confirmation;
using Korvex.Vantor.Core.Roads.Notifications;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.InputHandling;
using Korvex.Vantor.Global.ViewReference;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Core.Inputs;

/// <summary>
/// Root router of the building screen: the active tool receives touches first, and unconsumed ones move the camera.
/// Two-finger gestures always go to the camera.
/// </summary>
public sealed class MainInputRouter : InputRouterBase, IMainInputRouter
{
    private static readonly ILogger _logger = LoggerProvider.Get<MainInputRouter>();

    private readonly IViewReferenceContainer _viewReferenceContainer;
    private readonly IInputEventDispatcher _eventDispatcher;
    /// <summary>
    /// Null if the list holds no camera. Gestures are then dropped, and CanRouteEventTo rejects the
    /// null, so OnInputEvent does not reach its camera call.
    /// </summary>
    private readonly ICameraController? _cameraController;
    private Action? _unsubscribeNotifications;

    public MainInputRouter(
        IViewReferenceContainer viewReferenceContainer, IInputEventDispatcher eventDispatcher, List<IInputListener> inputListeners)
        : base(inputListeners)
    {
        _viewReferenceContainer = viewReferenceContainer;
        _eventDispatcher = eventDispatcher;
        _cameraController = inputListeners.OfType<ICameraController>().FirstOrDefault();
        _eventDispatcher.Dispatched += OnInputEvent;
        var bus = NotificationBuses.Core;
        bus.Subscribe<PlacementCancelledNotification>(OnPlacementCancelled, ref _unsubscribeNotifications);
        bus.Subscribe<ActiveBuildToolChangedNotification>(OnActiveBuildToolChanged, ref _unsubscribeNotifications);
    }

    private static IConfirmationPanelContainer? ConfirmationPanel => GlobalServices.Get<IConfirmationPanelContainer>();

    /// <summary>
    /// The destination is resolved before the reset, because InputRouter.ResetListener by default
    /// clears the nested route. In the opposite order the chain would end at that router and the
    /// inner listener would miss the confirmation.
    /// </summary>
    public void OnPlacementConfirmed()
    {
        (GetRouteDestination() as IConfirmationListener)?.OnPlacementConfirmed();
        ActiveRoute?.ResetListener();
    }

    public void Dispose()
    {
        _eventDispatcher.Dispatched -= OnInputEvent;
        _unsubscribeNotifications?.Invoke();
        _unsubscribeNotifications = null;
    }

    private void OnInputEvent(InputEvent inputEvent)
    {
        // Gestures must not reach the tools: InputRouter.Decide throws NotSupportedException for
        // Twist, Pinch and SwipeParallel.
        if (inputEvent.IsGesture)
        {
            HandleGesture(inputEvent);
            return;
        }

        // Records a FingerDown before routing, because CanRouteEventTo judges the whole touch by
        // where it began. A finger that went down on the UI and slides onto the world still needs
        // a listener with InputTypes.Ui.
        HandleInputEvent(inputEvent);
        if (HandleByActiveRoute(inputEvent) == InputEventResult.NotConsumed && CanRouteEventTo(_cameraController, inputEvent))
        {
            // The structure router gets this event directly, and the camera receives it afterwards
            // whatever the router returns.
            if (ShouldInitializeStructureSelection(inputEvent))
            {
                ActivateRoute(InputListenerType.StructurePlacementRouter);
                ActiveRoute!.HandleInputEvent(inputEvent);
            }

            _cameraController!.HandleInputEvent(inputEvent);
        }

        ResetListenerOnFingerUp(inputEvent.EventType);
    }

    private void HandleGesture(InputEvent inputEvent)
    {
        switch (inputEvent.EventType)
        {
            case InputEventType.Twist: _cameraController?.OnTwist(inputEvent.PinchTwistAmount); break;
            case InputEventType.Pinch: _cameraController?.OnPinch(inputEvent.PinchTwistAmount); break;
            default: _cameraController?.OnParallelSwipe(inputEvent.SwipeDelta); break;
        }
    }

    private InputEventResult HandleByActiveRoute(InputEvent inputEvent)
    {
        try
        {
            if (CanRouteEventTo(ActiveRoute, inputEvent)) return ActiveRoute!.HandleInputEvent(inputEvent);
        }
        catch (Exception exception)
        {
            // A failing tool counts as not having consumed the event, so the camera can still
            // react and OnInputEvent goes on to the reset.
            _logger.Error(exception, "Exception on handling input event {0}", inputEvent.EventType);
        }

        return InputEventResult.NotConsumed;
    }

    /// <summary>With no active tool, a touch on a structure selects it.</summary>
    private bool ShouldInitializeStructureSelection(InputEvent inputEvent) =>
        !HasActiveRoute() &&
        HasListener(InputListenerType.StructurePlacementRouter) &&
        DataReaders.Cache.Require<IStructuresDataReader>().TryFindStructureAt(inputEvent.ScreenPosition, _viewReferenceContainer.RaycastCamera!, out _);

    /// <summary>
    /// A destination that awaits confirmation keeps its state when the finger lifts; confirming,
    /// cancelling or changing the tool resets it later.
    /// </summary>
    private void ResetListenerOnFingerUp(InputEventType eventType)
    {
        if (eventType == InputEventType.FingerUp && GetRouteDestination() is not IConfirmationListener) ActiveRoute?.ResetListener();
    }

    private void OnPlacementCancelled()
    {
        (GetRouteDestination() as IConfirmationListener)?.OnPlacementCancelled();
        ActiveRoute?.ResetListener();
    }

    private void OnActiveBuildToolChanged()
    {
        ConfirmationPanel?.SetVisible(false);
        // Must precede the switch, which replaces ActiveRoute: the outgoing tool is the one to
        // reset.
        ActiveRoute?.ResetListener();
        var tool = DataReaders.Cache.Require<BuildToolsDataReader>().ActiveTool;
        switch (tool)
        {
            case BuildToolType.None: ClearActiveRoute(); break;
            case BuildToolType.RoadNetwork: ActivateRoute(InputListenerType.RoadModeRouter); break;
            case BuildToolType.Structures: ActivateRoute(InputListenerType.StructurePlacementRouter); break;
            case BuildToolType.Brushes: ActivateRoute(InputListenerType.Brush); break;
            case BuildToolType.Bulldozing: ActivateRoute(InputListenerType.Bulldozing); break;
            case BuildToolType.SinglePropPlacement when Environment.IsScenarioEditor: ActivateRoute(InputListenerType.NatureBrush); break;
            case BuildToolType.SinglePropPlacement:
                _logger.Error("The build tool type {0} should only be used in theS scenario editor.", tool);
                break;
            default: throw new ArgumentOutOfRangeException(nameof(BuildToolType), tool, null);
        }
    }
}
