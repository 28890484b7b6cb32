namespace Korvex.Vantor.Core.Inputs;

/// <summary>Whether a listener consumed an event; consumed events do not move the camera.</summary>
public enum InputEventResult
{
    Consumed = 0,
    NotConsumed = 1,
}
