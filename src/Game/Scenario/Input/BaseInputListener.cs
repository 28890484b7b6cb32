/*
 * Sorts input events by type and passes each to its own method, whose result goes back to the
 * caller. Subclasses must handle finger down, move and up. Tap and long touch count as not
 * consumed unless overridden, and the placement and reset hooks do nothing by default.
 */
using Korvex.Vantor.Global.ViewReference;

namespace Korvex.Vantor.Core.Inputs;

/// <summary>Base of the tools' listeners: one method for each kind of touch.</summary>
public abstract class BaseInputListener(IViewReferenceContainer viewReferenceContainer) : IInputListener
{
    /// <summary>The camera used to raycast touches into the world.</summary>
    protected readonly Camera RaycastCamera = viewReferenceContainer.RaycastCamera!;

    public abstract InputListenerType InputListenerType { get; }

    public abstract InputTypes ListensTo { get; }

    /// <summary>
    /// Throws for a type without a case here, so a new InputEventType needs its own case before
    /// such events reach a listener.
    /// </summary>
    public InputEventResult HandleInputEvent(InputEvent inputEvent) => inputEvent.EventType switch
    {
        InputEventType.FingerDown => OnFingerDown(inputEvent),
        InputEventType.FingerMove => OnFingerMove(inputEvent),
        InputEventType.FingerUp => OnFingerUp(inputEvent),
        InputEventType.Tap => OnTap(inputEvent),
        InputEventType.LongTouch => OnLongTouch(inputEvent),
        _ => throw new NotSupportedException(inputEvent.EventType.ToString()),
    };

    public virtual void OnPlacementConfirmed()
    {
    }

    public virtual void ResetListener()
    {
    }

    public virtual void OnPlacementCancelled()
    {
    }

    protected abstract InputEventResult OnFingerDown(InputEvent inputEvent);

    protected abstract InputEventResult OnFingerMove(InputEvent inputEvent);

    protected abstract InputEventResult OnFingerUp(InputEvent inputEvent);

    protected virtual InputEventResult OnLongTouch(InputEvent inputEvent) => InputEventResult.NotConsumed;

    protected virtual InputEventResult OnTap(InputEvent inputEvent) => InputEventResult.NotConsumed;
}
