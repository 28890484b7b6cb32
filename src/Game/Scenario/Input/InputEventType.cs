namespace Korvex.Vantor.Core.Inputs;

/// <summary>What a finger, or two of them, did since the last frame; tools react to some of these events.</summary>
public enum InputEventType
{
    None = 0,
    FingerDown = 1,

    /// <summary>Sent every frame while a finger is down, whether it moved or not.</summary>
    FingerMove = 2,

    FingerUp = 3,
    Tap = 4,
    LongTouch = 5,
    Twist = 6,
    Pinch = 7,
    SwipeParallel = 8,
}

/// <summary>Classifies event types as multi-finger gestures.</summary>
public static class InputEventTypeExtensions
{
    public static bool IsGesture(this InputEventType type) => type is >= InputEventType.Twist and <= InputEventType.SwipeParallel;
}
