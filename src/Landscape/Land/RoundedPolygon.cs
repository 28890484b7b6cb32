using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Splines;

namespace Korvex.Landscape;

/// <summary>Builds a polygon with rounded corners, always clockwise as seen from above.</summary>
internal static class RoundedPolygon
{
    private const float ArcStep = 0.8f;

    public static Spline Build(IReadOnlyList<Vector3> corners, float radius)
    {
        var line = new Spline { Closed = true, Straight = true };
        var isClockwise = Area(corners) <= 0f;
        for (var i = 0; i < corners.Count; i++)
        {
            var at = isClockwise ? i : corners.Count - 1 - i;
            var step = isClockwise ? 1 : corners.Count - 1;
            AddCorner(
                line, corners[(at + corners.Count - step) % corners.Count], corners[at],
                corners[(at + step) % corners.Count], radius);
        }

        // Build the samples now: that is not thread-safe, and the spline is queried in parallel later.
        _ = line.Length;
        return line;
    }

    /// <summary>One of several evenly spaced points on a clockwise outline, and the horizontal direction that leads out of it there.</summary>
    public static (Vector3 Position, Vector3 Outward) Sample(Spline outline, int index, int count)
    {
        var before = outline.PositionAt((index + count - 1) % count / (float)count);
        var after = outline.PositionAt((index + 1) % count / (float)count);
        return (outline.PositionAt(index / (float)count), Vectors.Normalize(Vector3.Cross((after - before) with { Y = 0f }, Vectors.Up)));
    }

    // Twice the signed area; positive for counter-clockwise corners.
    private static float Area(IReadOnlyList<Vector3> corners)
    {
        var area = 0f;
        for (var i = 0; i < corners.Count; i++)
        {
            var next = corners[(i + 1) % corners.Count];
            area += corners[i].X * next.Z - next.X * corners[i].Z;
        }

        return area;
    }

    private static void AddCorner(Spline line, Vector3 before, Vector3 corner, Vector3 after, float radius)
    {
        var back = Vectors.Normalize(before - corner);
        var ahead = Vectors.Normalize(after - corner);
        var half = float.DegreesToRadians(Vectors.Angle(back, ahead)) * 0.5f;
        var room = MathF.Min(Vector3.Distance(before, corner), Vector3.Distance(after, corner)) * 0.5f;
        var cut = MathF.Min(radius / MathF.Tan(half), room);
        if (radius <= 0f || half > MathF.PI * 0.5f - 0.01f)
        {
            line.Add(corner);
            return;
        }

        var arcRadius = cut * MathF.Tan(half);
        var center = corner + Vectors.Normalize(back + ahead) * (arcRadius / MathF.Sin(half));
        var first = corner + back * cut - center;
        var turn = Rotations.FromTo(first, corner + ahead * cut - center);
        var steps = Math.Max((int)MathF.Ceiling(arcRadius * (MathF.PI - half * 2f) / ArcStep), 1);
        for (var i = 0; i <= steps; i++)
            line.Add(center + Vector3.Transform(first, Rotations.Slerp(Quaternion.Identity, turn, i / (float)steps)));
    }
}
