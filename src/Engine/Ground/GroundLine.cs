/*
 * Samples a spline through the given places once, then answers questions from the stored points
 * and their running distances. At finds a place by its distance along the line, and DistanceTo
 * searches all segments for the nearest.
 */
using System.Numerics;

namespace Korvex.Engine;

/// <summary>A line on the land as a row of close points, for the many distance questions that shape the ground.</summary>
public sealed class GroundLine
{
    private readonly Vector2[] _points;
    private readonly float[] _distances;

    public GroundLine(IReadOnlyList<Vector2> through, float step = 1)
    {
        var spline = new Spline();
        foreach (var point in through) spline.Add(new Vector3(point.X, 0, point.Y));
        // A spline 10.3 long with step 1 gives 11 pieces and 12 points. At least one piece is
        // made, so there is always a segment to search.
        var count = Math.Max(1, (int)MathF.Ceiling(spline.Length / step));
        _points = new Vector2[count + 1];
        _distances = new float[count + 1];
        for (var i = 0; i <= count; i++)
        {
            var at = spline.PositionAt(i / (float)count);
            _points[i] = new Vector2(at.X, at.Z);
            if (i > 0) _distances[i] = _distances[i - 1] + Vector2.Distance(_points[i - 1], _points[i]);
        }
    }

    public float Length => _distances[^1];

    public Vector2 Start => _points[0];

    public Vector2 Middle => _points[_points.Length / 2];

    public (Vector2 Position, Vector2 Direction) At(float distance)
    {
        var i = Array.BinarySearch(_distances, distance);
        // A miss returns the complement of the next larger entry. The clamp picks an end segment
        // for distances off the line, and t then runs past 0 or 1, extending it straight on.
        i = Math.Clamp(i < 0 ? ~i : i, 1, _points.Length - 1);
        var t = (distance - _distances[i - 1]) / MathF.Max(1e-5f, _distances[i] - _distances[i - 1]);
        // Taken across up to three segments, so the direction turns gently at the points.
        var direction = Vectors.Normalize(_points[Math.Min(_points.Length - 1, i + 1)] - _points[Math.Max(0, i - 2)]);
        return (Vector2.Lerp(_points[i - 1], _points[i], t), direction);
    }

    /// <param name="from">The place that asks.</param>
    /// <param name="isLeft">On which side of the line it lies, looking along it.</param>
    public float DistanceTo(Vector2 from, out bool isLeft)
    {
        var best = float.MaxValue;
        isLeft = false;
        for (var i = 1; i < _points.Length; i++)
        {
            var along = _points[i] - _points[i - 1];
            var to = from - _points[i - 1];
            var t = Math.Clamp(Vector2.Dot(to, along) / MathF.Max(1e-8f, along.LengthSquared()), 0, 1);
            var distance = (to - along * t).LengthSquared();
            if (distance >= best) continue;
            best = distance;
            // The sign of the cross product tells the side: along (1, 0) and to (0, 2) give 2,
            // which is left. A place exactly on the line counts as not left.
            isLeft = along.X * to.Y - along.Y * to.X > 0;
        }

        return MathF.Sqrt(best);
    }
}
