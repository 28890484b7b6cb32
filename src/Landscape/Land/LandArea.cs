using System.Numerics;
using Korvex.Engine.Splines;

namespace Korvex.Landscape;

/// <summary>A closed spline with a distance query that exits early for far-away points.</summary>
internal sealed class LandArea
{
    // Distances larger than this do not affect the land, so they may be approximate.
    private const float MaxExactDistance = 16f;

    private readonly Spline _line;
    private readonly Vector2 _middle;
    private readonly Vector2 _half;

    public LandArea(Spline line)
    {
        _line = line;
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var point in line.Samples(0f, 1f))
        {
            min = Vector2.Min(min, new Vector2(point.X, point.Z));
            max = Vector2.Max(max, new Vector2(point.X, point.Z));
        }

        (_middle, _half) = ((min + max) * 0.5f, (max - min) * 0.5f);
    }

    /// <summary>The signed distance, negative inside. For far points it is only a lower bound.</summary>
    public float DistanceTo(Vector3 point)
    {
        var beside = Vector2.Max(Vector2.Abs(new Vector2(point.X, point.Z) - _middle) - _half, Vector2.Zero).Length();
        return beside > MaxExactDistance ? beside : -_line.SignedDistance(point, out _);
    }
}
