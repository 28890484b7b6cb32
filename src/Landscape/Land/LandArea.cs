using System.Numerics;
using Korvex.Engine.Splines;

namespace Korvex.Landscape;

/// <summary>A closed line on the land that answers fast for points far outside it.</summary>
internal sealed class LandArea
{
    // Nothing on the land depends on whether something else is farther away than this.
    private const float Reach = 16f;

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

    /// <summary>Negative inside. Beyond the reach it may be less than the truth.</summary>
    public float DistanceTo(Vector3 point)
    {
        var beside = Vector2.Max(Vector2.Abs(new Vector2(point.X, point.Z) - _middle) - _half, Vector2.Zero).Length();
        return beside > Reach ? beside : -_line.SignedDistance(point, out _);
    }
}
