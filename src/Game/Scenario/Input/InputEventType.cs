namespace Korvex.Vantor.Core.Inputs;

/// <summary>What the player's fingers did.</summary>
public enum InputEventType
{
    None = 0,
    FingerDown = 1,

    /// <summary>Comes every frame while a finger touches, moved or not.</summary>
    FingerMove = 2,

    FingerUp = 3,
    Tap = 4,
    LongTouch = 5,
    Twist = 6,
    Pinch = 7,
    SwipeParallel = 8,
}

/// <summary>Tells the gestures of several fingers apart.</summary>
public static class InputEventTypeExtensions
{
    public static bool IsGesture(this InputEventType type) => type is >= InputEventType.Twist and <= InputEventType.SwipeParallel;
}
