using System.Numerics;
using Korvex.Engine.Splines;

namespace Korvex.Engine.Terrain;

/// <summary>
/// Shapes the ground along a line: a shore, a quay, the bed of a street. The two courses run over the distance from
/// the line in metres: to the right of an open line it is positive, to the left negative; inside a closed one it is
/// positive, outside negative.
/// </summary>
/// <param name="Line">Its own height is the level that <paramref name="Height"/> counts from.</param>
/// <param name="Height">How far the ground lies above the line.</param>
/// <param name="Strength">How much the ground follows: 0 leaves it alone, 1 forgets what was there. Its first and last
/// key have to be 0, or 1 where the shape goes on for ever, as in a lake.</param>
/// <param name="OnlyDigs">Never raises the ground: where two beds meet, the deeper one stays.</param>
/// <param name="IsInverted">Swaps the sign of the distance: the shape lies outside a closed line.</param>
public sealed record GroundCurve(Spline Line, Curve Height, Curve Strength, bool OnlyDigs = false, bool IsInverted = false)
{
    /// <summary>The ground's height at a point, given the one that was there before.</summary>
    public float Apply(Vector3 point)
    {
        var distance = Line.SignedDistance(point, out var nearest) * (IsInverted ? -1f : 1f);
        var strength = Strength.Evaluate(distance);
        if (strength == 0f) return point.Y;

        var shaped = Floats.Lerp(point.Y, nearest.Y + Height.Evaluate(distance), strength);
        return OnlyDigs ? MathF.Min(point.Y, shaped) : shaped;
    }
}
