namespace Korvex.Vantor.Core.Inputs;

/// <summary>What a router makes of an event: answers it itself, chooses another listener, or lets it pass.</summary>
public readonly record struct RouterDecision(InputListenerType? NewActiveRoute, InputEventResult? InputEventResult)
{
    public static RouterDecision PropagateEvent => default;

    public bool HasNewActiveRoute => NewActiveRoute is not (null or InputListenerType.None);

    public bool HasInputEventResult => InputEventResult is not null;

    public static RouterDecision HandledEvent(InputEventResult result) => new(null, result);

    public static RouterDecision NewRoute(InputListenerType listenerType) => new(listenerType, null);
}
