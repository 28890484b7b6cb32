namespace Korvex.Vantor.Core.Inputs;

/// <summary>Receives input events on the building screen.</summary>
public interface IInputListener
{
    InputTypes ListensTo { get; }

    InputListenerType InputListenerType { get; }

    /// <summary>Cancels any interaction in progress.</summary>
    void ResetListener();

    InputEventResult HandleInputEvent(InputEvent inputEvent);
}

/// <summary>Receives multi-finger gestures.</summary>
public interface IGestureListener
{
    /// <param name="angle">Degrees since the last frame.</param>
    void OnTwist(float angle);

    /// <param name="value">Pixels by which the fingers spread.</param>
    void OnPinch(float value);

    void OnParallelSwipe(Vector2 delta);
}

/// <summary>Receives the player's choice on the confirmation panel.</summary>
public interface IConfirmationListener
{
    void OnPlacementCancelled();

    void OnPlacementConfirmed();
}

/// <summary>The camera as a receiver of touches and gestures.</summary>
public interface ICameraController : IInputListener, IGestureListener;

/// <summary>Raises input events for the player's touches.</summary>
public interface IInputEventDispatcher
{
    Action<InputEvent>? Dispatched { get; set; }
}

/// <summary>Routes input events to the tools and the camera.</summary>
public interface IMainInputRouter : IService
{
    /// <summary>The player confirmed on the panel.</summary>
    void OnPlacementConfirmed();
}
