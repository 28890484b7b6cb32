using Korvex.Engine.Input;
using Korvex.Vantor.Core.Inputs;

namespace Korvex.Vantor.Core.Cameras;

/// <summary>Pans with the middle button. It bypasses the input router, because a selected road or brush consumes every touch.</summary>
public sealed partial class CameraController
{
    /// <summary>The pointer in the previous frame; null unless the middle button is dragging.</summary>
    private Vector2? _middleDragPointer;

    private void PanWithMiddleButton()
    {
        var pointer = PlayerInput.Pointer;
        var hasTouch = Fingers.All.Count > 0;
        if (_middleDragPointer is not { } previous)
        {
            if (!PlayerInput.WentDown(MouseButton.Middle) || hasTouch || EventSystem.Current.IsPointerOverUi) return;
            OnFingerDown();
        }
        else if (!PlayerInput.IsHeld(MouseButton.Middle))
        {
            _middleDragPointer = null;
            OnFingerUp();
            return;
        }
        else if (!hasTouch)
        {
            OnFingerMove(new InputEvent(
                InputEventType.FingerMove, new Vector3(pointer, 0f), previous, pinchTwistAmount: 0f, swipeDelta: default,
                isFingerOnGui: false, fingersCount: 1, isLongTapping: false));
        }

        _middleDragPointer = pointer;
    }
}
