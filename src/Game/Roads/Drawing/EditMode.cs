namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>The state of a road construction listener.</summary>
public enum EditMode
{
    Idle = 0,

    /// <summary>A stroke is being drawn.</summary>
    Placement = 1,

    /// <summary>The stroke waits for the confirmation panel.</summary>
    Confirmation = 2,

    /// <summary>One point of a finished stroke follows the pointer. Only a derived listener enters this mode.</summary>
    MovingPoint = 3,

    /// <summary>Not supported by the drawing listeners.</summary>
    EditingCurve = 4,
}
