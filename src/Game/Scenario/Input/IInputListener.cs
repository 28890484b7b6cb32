using System.Numerics;
using Korvex.Library.Component.ServiceLocator.Interfaces;

namespace Korvex.Vantor.Core.Inputs;

/// <summary>Hears what the player does on the building screen.</summary>
public interface IInputListener
{
    InputTypes ListensTo { get; }

    InputListenerType InputListenerType { get; }

    /// <summary>Drops what was begun.</summary>
    void ResetListener();

    InputEventResult HandleInputEvent(InputEvent inputEvent);
}

/// <summary>Hears what several fingers do together.</summary>
public interface IGestureListener
{
    /// <param name="angle">Degrees since the last frame.</param>
    void OnTwist(float angle);

    /// <param name="value">Pixels by which the fingers spread.</param>
    void OnPinch(float value);

    void OnParallelSwipe(Vector2 delta);
}

/// <summary>Waits for the player's word on the confirmation panel.</summary>
public interface IConfirmationListener
{
    void OnPlacementCancelled();

    void OnPlacementConfirmed();
}

/// <summary>The camera under the player's fingers.</summary>
public interface ICameraController : IInputListener, IGestureListener;

/// <summary>Tells what the player's fingers do.</summary>
public interface IInputEventDispatcher
{
    Action<InputEvent>? Dispatched { get; set; }
}

/// <summary>Decides who hears the player's touches.</summary>
public interface IMainInputRouter : IService
{
    /// <summary>The player confirmed on the panel.</summary>
    void OnPlacementConfirmed();
}
