namespace Korvex.Vantor.Core.Inputs;

/// <summary>Holds listeners by type and tracks the active one.</summary>
public class InputRouterBase
{
    private readonly Dictionary<InputListenerType, IInputListener> _registeredListeners = [];

    /// <summary>Throws on two listeners of the same type.</summary>
    public InputRouterBase(IReadOnlyList<IInputListener> inputListeners)
    {
        foreach (var listener in inputListeners) _registeredListeners.Add(listener.InputListenerType, listener);
    }

    public IInputListener? ActiveRoute { get; private set; }

    /// <summary>The event that started the current touch. Where it hit decides who receives the rest of the touch.</summary>
    protected InputEvent LastFingerDownEvent { get; private set; }

    public virtual InputEventResult HandleInputEvent(InputEvent inputEvent)
    {
        if (inputEvent.EventType == InputEventType.FingerDown) LastFingerDownEvent = inputEvent;
        return InputEventResult.NotConsumed;
    }

    public bool HasActiveRoute() => ActiveRoute is not null;

    public void ActivateRoute(InputListenerType listenerType) => ActiveRoute = GetListenerOfType(listenerType);

    public void ClearActiveRoute() => ActiveRoute = null;

    /// <summary>The listener at the end of the chain of routers.</summary>
    public IInputListener? GetRouteDestination()
    {
        var route = ActiveRoute;
        while (route is InputRouter router) route = router.ActiveRoute;
        return route;
    }

    public bool CanRouteEventTo(IInputListener? listener, InputEvent inputEvent) =>
        listener is not null &&
        (inputEvent.FingersCount <= 1 || (listener.ListensTo & InputTypes.MultiFinger) != 0) &&
        (listener.ListensTo & (LastFingerDownEvent.IsFingerOnGui ? InputTypes.Ui : InputTypes.World)) != 0;

    protected bool HasListener(InputListenerType listenerType) => _registeredListeners.ContainsKey(listenerType);

    private IInputListener GetListenerOfType(InputListenerType listenerType) =>
        _registeredListeners.TryGetValue(listenerType, out var listener)
            ? listener
            : throw new ArgumentException($"Could not find listener of type {typeof(InputListenerType).FullName}: {listenerType}");
}
