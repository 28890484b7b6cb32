using System.Numerics;

namespace Korvex.Engine.Splines;

/// <summary>The best answer so far while a line, or many, are searched for the place nearest to a point.</summary>
internal struct NearestSample
{
    public static readonly NearestSample None = new() { DistanceSquared = float.MaxValue };

    /// <summary>As seen from above.</summary>
    public float DistanceSquared;
    public float Parameter;
    public Vector3 Position;
}
