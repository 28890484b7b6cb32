namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>The state of a road construction listener.</summary>
public enum EditMode
{
    Idle = 0,

    /// <summary>A stroke is being drawn.</summary>
    Placement = 1,

    /// <summary>The stroke waits for the confirmation panel.</summary>
    Confirmation = 2,

    MovingPoint = 3,
    EditingCurve = 4,
}
