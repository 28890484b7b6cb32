using System.Numerics;

namespace Korvex.Engine.Splines;

/// <summary>A point on a <see cref="Spline"/>, with its two Bézier handles.</summary>
internal struct ControlPoint(Vector3 position)
{
    public Vector3 Position = position;

    /// <summary>Offset from the position towards the previous point.</summary>
    public Vector3 Inward;

    /// <summary>Offset from the position towards the next point.</summary>
    public Vector3 Outward;

    /// <summary>True if the handles were set explicitly instead of being computed from the neighbours.</summary>
    public bool HandlesAreSet;
}
