using System.Numerics;
using Korvex.Engine.Splines;

namespace Korvex.Engine.Terrain;

/// <summary>
/// Deforms the terrain along a spline, such as a shore, a quay or a street bed. Both curves are functions of the signed distance
/// in metres: positive to the right of an open spline and inside a closed one.
/// </summary>
/// <param name="Line">The spline; <paramref name="Height"/> is relative to its height.</param>
/// <param name="Height">The target height above the spline.</param>
/// <param name="Strength">
/// The blend weight: 0 keeps the terrain, 1 replaces it. The first and last keys must be 0, or 1 if the shape extends
/// indefinitely, as in a lake.
/// </param>
/// <param name="OnlyDigs">Never raises the terrain, so the deeper of two overlapping beds wins.</param>
/// <param name="IsInverted">Negates the distance, so that the shape applies outside a closed spline.</param>
public sealed record GroundCurve(Spline Line, Curve Height, Curve Strength, bool OnlyDigs = false, bool IsInverted = false)
{
    /// <summary>Finds the area outside which the curve changes nothing; null if there is no such limit.</summary>
    internal Rect? FindReach()
    {
        // Far outside a closed spline the distance is beyond the first key, or beyond the last one if it is inverted.
        if (!Line.Closed || Strength.Count == 0) return null;
        var farthest = Strength[IsInverted ? Strength.Count - 1 : 0];
        if (farthest.Value != 0f) return null;

        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var sample in Line.Samples(0f, 1f))
        {
            min = Vector2.Min(min, new Vector2(sample.X, sample.Z));
            max = Vector2.Max(max, new Vector2(sample.X, sample.Z));
        }

        var margin = new Vector2(MathF.Abs(farthest.Time));
        return Rect.FromMinMax(min - margin, max + margin);
    }

    /// <summary>Returns the new height at a point whose y is the current height.</summary>
    public float Apply(Vector3 point)
    {
        var distance = Line.SignedDistance(point, out var nearest) * (IsInverted ? -1f : 1f);
        var strength = Strength.Evaluate(distance);
        if (strength == 0f) return point.Y;

        var shaped = Floats.Lerp(point.Y, nearest.Y + Height.Evaluate(distance), strength);
        return OnlyDigs ? MathF.Min(point.Y, shaped) : shaped;
    }
}
