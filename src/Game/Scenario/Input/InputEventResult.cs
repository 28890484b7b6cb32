namespace Korvex.Vantor.Core.Inputs;

/// <summary>Whether a listener took an event for itself; then the camera stands still.</summary>
public enum InputEventResult
{
    Consumed = 0,
    NotConsumed = 1,
}
