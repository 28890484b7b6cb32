namespace Korvex.Vantor.Core.Inputs;

/// <summary>
/// Base of the tools' routers: each event may change which of the tool's listeners is active. Routers may be nested.
/// </summary>
public abstract class InputRouter(params IInputListener[] inputListeners) : InputRouterBase(inputListeners), IInputListener
{
    public abstract InputTypes ListensTo { get; }

    public abstract InputListenerType InputListenerType { get; }

    public override InputEventResult HandleInputEvent(InputEvent inputEvent)
    {
        base.HandleInputEvent(inputEvent);
        var former = ActiveRoute;
        var decision = Decide(inputEvent);
        if (decision.HasNewActiveRoute)
        {
            ActivateRoute(decision.NewActiveRoute!.Value);
            // A listener selected in the middle of a touch still receives the original finger-down event. There is none
            // when the touch began before this router became active.
            var hasSeenFingerDown = LastFingerDownEvent.EventType == InputEventType.FingerDown;
            if (hasSeenFingerDown && CanRouteEventTo(ActiveRoute, LastFingerDownEvent)) ActiveRoute!.HandleInputEvent(LastFingerDownEvent);
        }

        if (decision.InputEventResult is { } result) return result;
        if (ActiveRoute is null) return former?.HandleInputEvent(inputEvent) ?? InputEventResult.NotConsumed;
        return CanRouteEventTo(ActiveRoute, inputEvent) ? ActiveRoute.HandleInputEvent(inputEvent) : InputEventResult.NotConsumed;
    }

    public virtual void ResetListener()
    {
        ActiveRoute?.ResetListener();
        ClearActiveRoute();
    }

    protected virtual RouterDecision OnFingerUp(InputEvent inputEvent) => RouterDecision.PropagateEvent;

    protected virtual RouterDecision OnLongTouch(InputEvent inputEvent) => RouterDecision.PropagateEvent;

    protected virtual RouterDecision OnFingerTap(InputEvent inputEvent) => RouterDecision.PropagateEvent;

    protected virtual RouterDecision OnFingerMove(InputEvent inputEvent) => RouterDecision.PropagateEvent;

    protected virtual RouterDecision OnFingerDown(InputEvent inputEvent) => RouterDecision.PropagateEvent;

    private RouterDecision Decide(InputEvent inputEvent) => inputEvent.EventType switch
    {
        InputEventType.FingerDown => OnFingerDown(inputEvent),
        InputEventType.FingerMove => OnFingerMove(inputEvent),
        InputEventType.FingerUp => OnFingerUp(inputEvent),
        InputEventType.Tap => OnFingerTap(inputEvent),
        InputEventType.LongTouch => OnLongTouch(inputEvent),
        _ => throw new NotSupportedException(inputEvent.EventType.ToString()),
    };
}
