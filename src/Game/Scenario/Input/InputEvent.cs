namespace Korvex.Vantor.Core.Inputs;

/// <summary>A touch event on the building screen. Positions are in pixels, origin bottom-left.</summary>
public readonly struct InputEvent(
    InputEventType eventType, Vector3 screenPosition, Vector2 prevScreenPosition, float pinchTwistAmount, Vector2 swipeDelta,
    bool isFingerOnGui, int fingersCount, bool isLongTapping)
{
    public InputEventType EventType { get; } = eventType;

    public Vector2 ScreenPosition { get; } = new(screenPosition.X, screenPosition.Y);

    public Vector2 PrevScreenPosition { get; } = prevScreenPosition;

    /// <summary>Degrees of a twist, or pixels by which pinching fingers spread.</summary>
    public float PinchTwistAmount { get; } = pinchTwistAmount;

    public Vector2 SwipeDelta { get; } = swipeDelta;

    public bool IsFingerOnGui { get; } = isFingerOnGui;

    public int FingersCount { get; } = fingersCount;

    /// <summary>True once the finger has been held longer than the long touch threshold.</summary>
    public bool IsLongTapping { get; } = isLongTapping;

    public bool IsGesture => EventType.IsGesture();
}
