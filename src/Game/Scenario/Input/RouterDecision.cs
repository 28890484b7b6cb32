namespace Korvex.Vantor.Core.Inputs;

/// <summary>A router's decision for an event: handle it, switch to another listener, or pass it on.</summary>
public readonly record struct RouterDecision(InputListenerType? NewActiveRoute, InputEventResult? InputEventResult)
{
    public static RouterDecision PropagateEvent => default;

    public bool HasNewActiveRoute => NewActiveRoute is not (null or InputListenerType.None);

    public bool HasInputEventResult => InputEventResult is not null;

    public static RouterDecision HandledEvent(InputEventResult result) => new(null, result);

    public static RouterDecision NewRoute(InputListenerType listenerType) => new(listenerType, null);
}
