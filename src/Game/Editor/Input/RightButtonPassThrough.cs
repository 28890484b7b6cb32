using Korvex.Engine.Input;
using Korvex.Vantor.Core.Inputs;

namespace Korvex.Vantor.ScenarioEditor.UI.BuildTools.InputHandling;

/// <summary>Wraps a tool so that a drag with the right button moves the camera and never reaches the tool.</summary>
public sealed class RightButtonPassThrough(IInputListener tool) : IInputListener
{
    private bool _wasRightClick;

    public InputTypes ListensTo => tool.ListensTo;

    public InputListenerType InputListenerType => tool.InputListenerType;

    public InputEventResult HandleInputEvent(InputEvent inputEvent)
    {
        if (inputEvent.EventType == InputEventType.FingerDown) _wasRightClick = PlayerInput.WentDown(MouseButton.Right);
        if (!_wasRightClick) return tool.HandleInputEvent(inputEvent);

        if (inputEvent.EventType == InputEventType.FingerUp) _wasRightClick = false;
        return InputEventResult.NotConsumed;
    }

    public void ResetListener() => tool.ResetListener();
}
