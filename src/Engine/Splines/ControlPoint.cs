using System.Numerics;

namespace Korvex.Engine.Splines;

/// <summary>A point that a <see cref="Spline"/> passes, with the handles that shape the curve on both sides of it.</summary>
internal struct ControlPoint(Vector3 position)
{
    public Vector3 Position = position;

    /// <summary>Offset from the position towards the previous point.</summary>
    public Vector3 Inward;

    /// <summary>Offset from the position towards the next point.</summary>
    public Vector3 Outward;

    /// <summary>Somebody has set the handles; they no longer follow the neighbours.</summary>
    public bool HandlesAreSet;
}
