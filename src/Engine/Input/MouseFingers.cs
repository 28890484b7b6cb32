using System.Numerics;
using Korvex.Engine.Ui;

namespace Korvex.Engine.Input;

/// <summary>
/// Turns the mouse into fingers: the left button is one, the wheel two that spread or close, a drag with the right button
/// two that turn about their centre or move up and down together. Makers pan with the right button and turn with the middle one.
/// </summary>
internal sealed class MouseFingers
{
    private const float WheelReach = 240;
    private const float WheelPixelsANotch = 48;
    private const float WheelShareAFrame = 0.35f;

    // More at once would be no pinch any more.
    private const float WheelShareOfReach = 0.3f;
    private const float TurnReach = 160;
    private const float TurnDegreesAPixel = 0.25f;
    private static readonly HostValue<MouseFingers> _current = new(static () => new MouseFingers());

    private readonly List<Finger> _landed = [];
    private readonly List<Finger> _lifted = [];
    private Finger? _left;
    private Finger? _right;
    private Finger? _first;
    private Finger? _second;
    private MouseButton? _turning;
    private Vector2 _center;
    private float _angle;
    private float _reach;
    private float _wheelLeft;
    private Vector2 _lastPointer;

    /// <summary>The frame's touch step.</summary>
    public static void Step() => _current.Value.Run();

    private void Run()
    {
        _landed.Clear();
        _lifted.Clear();
        var pointer = PlayerInput.Pointer;
        var isOverUi = EventSystem.Current.IsPointerOverUi;
        var isMaker = EngineHost.Current.Services.Flavour == BuildFlavour.Maker;
        Follow(ref _left, MouseButton.Left, 0, pointer, isOverUi);
        if (isMaker) Follow(ref _right, MouseButton.Right, 1, pointer, isOverUi);
        FollowPair(isMaker ? MouseButton.Middle : MouseButton.Right, pointer, isOverUi);
        _lastPointer = pointer;
        if (_landed.Count > 0 || _lifted.Count > 0 || Fingers.All.Count > 0) Fingers.Report(_landed, _lifted);
    }

    private void Follow(ref Finger? finger, MouseButton button, int index, Vector2 pointer, bool isOverUi)
    {
        if (finger is not null)
        {
            finger.MoveTo(pointer, isOverUi);
            if (PlayerInput.IsHeld(button)) return;
            _lifted.Add(finger);
            finger = null;
        }
        else if (PlayerInput.WentDown(button))
        {
            finger = new Finger(index, pointer, pointer, isOverUi, isOverUi);
            _landed.Add(finger);
        }
    }

    private void FollowPair(MouseButton turnButton, Vector2 pointer, bool isOverUi)
    {
        if (_left is null && !isOverUi) _wheelLeft += PlayerInput.Wheel * WheelPixelsANotch;
        if (_first is null)
        {
            if (_left is not null) _wheelLeft = 0;
            // Held and not only just pressed: the press may have ended the wheel's work a frame ago.
            else if (PlayerInput.IsHeld(turnButton)) Land(pointer, TurnReach, isOverUi, turnButton);
            else if (_wheelLeft != 0) Land(pointer, WheelReach, isOverUi, null);
            return;
        }

        if (_turning is { } button)
        {
            if (_left is not null || !PlayerInput.IsHeld(button)) Lift();
            else Turn(pointer - _lastPointer, isOverUi);
        }
        else if (_left is not null || _wheelLeft == 0 || PlayerInput.WentDown(turnButton) || !PlayerInput.HasFocus) Lift();
        else if (_reach < WheelReach / 4) TakeAnotherHold();
        else Spread(isOverUi);
    }

    private void Land(Vector2 pointer, float reach, bool isOverUi, MouseButton? turning)
    {
        (_center, _angle, _reach, _turning) = (pointer, 0, reach, turning);
        _first = new Finger(1, At(-1), At(-1), isOverUi, isOverUi);
        _second = new Finger(2, At(1), At(1), isOverUi, isOverUi);
        _landed.Add(_first);
        _landed.Add(_second);
    }

    /// <summary>Sideways turns, up and down moves both: one of them a frame, or neither gesture would be recognised.</summary>
    private void Turn(Vector2 moved, bool isOverUi)
    {
        if (MathF.Abs(moved.X) >= MathF.Abs(moved.Y)) _angle += float.DegreesToRadians(moved.X * TurnDegreesAPixel);
        else _center.Y += moved.Y;
        Place(isOverUi);
    }

    /// <summary>A notch is spread over some frames, so that the camera glides instead of jumping.</summary>
    private void Spread(bool isOverUi)
    {
        var step = MathF.Abs(_wheelLeft) < 1 ? _wheelLeft : _wheelLeft * WheelShareAFrame;
        step = Math.Clamp(step, -_reach * WheelShareOfReach, _reach * WheelShareOfReach);
        _wheelLeft -= step;
        _reach += step;
        Place(isOverUi);
    }

    /// <summary>Fingers that have met lift, and land apart again with what is left to do.</summary>
    private void TakeAnotherHold()
    {
        var left = _wheelLeft;
        Lift();
        _wheelLeft = left;
    }

    private void Place(bool isOverUi)
    {
        _first!.MoveTo(At(-1), isOverUi);
        _second!.MoveTo(At(1), isOverUi);
    }

    private void Lift()
    {
        _lifted.Add(_first!);
        _lifted.Add(_second!);
        _first = _second = null;
        _wheelLeft = 0;
    }

    private Vector2 At(float side) => _center + new Vector2(MathF.Cos(_angle), MathF.Sin(_angle)) * (side * _reach);
}
