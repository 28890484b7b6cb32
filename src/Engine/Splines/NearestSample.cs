using System.Numerics;

namespace Korvex.Engine.Splines;

/// <summary>The best candidate so far in a nearest-point search over one or more splines.</summary>
internal struct NearestSample
{
    public static readonly NearestSample None = new() { DistanceSquared = float.MaxValue };

    /// <summary>Measured in the XZ plane.</summary>
    public float DistanceSquared;
    public float Parameter;
    public Vector3 Position;
}
