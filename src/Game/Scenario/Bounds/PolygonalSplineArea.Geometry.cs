/*
 * Supplies the plane geometry behind the area's queries, as static methods that keep no state.
 * IsInsideArea walks the edges from GetPolygonSegments and applies the orientation and segment
 * tests to them. An enclosing outline for several splines goes through GetConvexHull first and
 * CalculatePaddingPolygon second. Corner arrays are taken as closed, with the last corner joined
 * to the first.
 */
namespace Korvex.Vantor.Core.Scenario;

/// <summary>Geometry of outlines on the ground: x and y of a point here are x and z in the world.</summary>
public sealed partial class PolygonalSplineArea
{
    /// <summary>The winding order of three points.</summary>
    public enum Orientation
    {
        Colinear = 0,
        Clockwise = 1,
        CounterClockwise = 2,
    }

    public static Orientation GetOrientation(Vector2 p, Vector2 q, Vector2 r)
    {
        // The negated cross product of p to q and q to r. For (0,0), (1,0), (1,1) it is 0 * 0 - 1
        // * 1 = -1, a left turn and so counterclockwise.
        var value = (q.Y - p.Y) * (r.X - q.X) - (q.X - p.X) * (r.Y - q.Y);
        // float.Epsilon is the smallest positive float, so only an exact zero counts as colinear.
        if (MathF.Abs(value) < float.Epsilon) return Orientation.Colinear;
        return value > 0f ? Orientation.Clockwise : Orientation.CounterClockwise;
    }

    public static bool DoSegmentsIntersect(Vector2 seg1Start, Vector2 seg1End, Vector2 seg2Start, Vector2 seg2End)
    {
        var o1 = GetOrientation(seg1Start, seg1End, seg2Start);
        var o2 = GetOrientation(seg1Start, seg1End, seg2End);
        var o3 = GetOrientation(seg2Start, seg2End, seg1Start);
        var o4 = GetOrientation(seg2Start, seg2End, seg1End);
        // The ends of each segment have different orientations towards the other. Failing that, a
        // colinear end counts only if the other segment's bounding rectangle contains it.
        if (o1 != o2 && o3 != o4) return true;
        return (o1 == Orientation.Colinear && BoundsOf(seg1Start, seg1End).Contains(seg2Start)) ||
               (o2 == Orientation.Colinear && BoundsOf(seg1Start, seg1End).Contains(seg2End)) ||
               (o3 == Orientation.Colinear && BoundsOf(seg2Start, seg2End).Contains(seg1Start)) ||
               (o4 == Orientation.Colinear && BoundsOf(seg2Start, seg2End).Contains(seg1End));
    }

    /// <summary>1 on the side that the normal points to, -1 on the other, 0 on the line.</summary>
    public static int GetSideOfPointRelativeToLine(Vector2 pointInLine, Vector2 normal, Vector2 point)
    {
        var side = Vector2.Dot(point - pointInLine, normal);
        return Floats.Approximately(side, 0f) ? 0 : side > 0f ? 1 : -1;
    }

    /// <summary>
    /// The convex hull in order, starting at the leftmost point. Fewer than four points are returned unchanged.
    /// </summary>
    public static Vector2[] GetConvexHull(Vector2[] points)
    {
        if (points.Length < 4) return points;
        var start = points[IndexOfLeftmost(points)];
        var left = new List<Vector2>(points);
        var hull = new List<Vector2>();
        var current = start;
        // Gift wrapping: each pass picks the point that leaves no other on the right of the line
        // from the current one, so the hull runs counterclockwise. The unit square gives (0,1),
        // (0,0), (1,0), (1,1). The start stays among the remaining points so that the walk can
        // come back to it and end.
        do
        {
            hull.Add(current);
            // Ends a walk that does not return to the start; the corners found so far are still
            // returned.
            if (hull.Count > points.Length + 1)
            {
                EngineLog.Error("Something went wrong, algorithm should have already finished");
                break;
            }

            var from = current;
            var first = left.FindIndex(point => point != from);
            // Only copies of the current point are left, which give no direction to continue in.
            if (first < 0) break;
            var candidate = left[first];
            foreach (var point in left)
                if (point != current && GetSideOfPointRelativeToLine(current, NormalOf(current, candidate), point) == 1)
                    candidate = point;
            left.Remove(candidate);
            current = candidate;
        }
        while (current != start);

        return [.. hull];
    }

    /// <summary>Offsets every edge outwards, or inwards for a negative distance. Works for either winding order.</summary>
    public static Vector2[] CalculatePaddingPolygon(Vector2[] polygon, float padding)
    {
        if (polygon.Length < 3)
        {
            _logger.Error("Polygon cannot have less than 3 vertices");
            return [];
        }

        // The leftmost corner is always convex, which gives the winding order.
        var sign = BendAt(IndexOfLeftmost(polygon)).Cross < 0f ? 1f : -1f;
        var padded = new Vector2[polygon.Length];
        for (var i = 0; i < polygon.Length; i++)
        {
            var (toPrevious, toNext, cross) = BendAt(i);
            var half = float.DegreesToRadians(Vectors.Angle(toPrevious, toNext) / 2f);
            // The cross product has opposite signs at convex and reflex corners, so this flip
            // turns the bisectors to the same side of the outline, and sign makes that the outer
            // side. Dividing the padding by the sine of the half angle moves both edges by the
            // full padding. At (0,0) of a counterclockwise unit square with padding 1, the step is
            // 1 / 0.707 = 1.414 and the corner lands on (-1,-1).
            var bisector = Vectors.Normalize(toPrevious + toNext) * (cross < 0f ? -1f : 1f);
            padded[i] = bisector == Vector2.Zero ? polygon[i] : polygon[i] + bisector * (padding / MathF.Sin(half)) * sign;
        }

        return padded;

        (Vector2 ToPrevious, Vector2 ToNext, float Cross) BendAt(int index)
        {
            var corner = polygon[index];
            var u = Vectors.Normalize(polygon[(index + polygon.Length - 1) % polygon.Length] - corner);
            var w = Vectors.Normalize(polygon[(index + 1) % polygon.Length] - corner);
            return (u, w, u.X * w.Y - u.Y * w.X);
        }
    }

    public static Rect GetExtents(Vector2[] points)
    {
        // Without a point there is no minimum or maximum to start from, so a fixed rectangle is
        // returned.
        if (points.Length == 0) return new Rect(10f, 10f, 10f, 10f);
        Vector2 min = points[0], max = points[0];
        foreach (var point in points) (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        return Rect.FromMinMax(min, max);
    }

    /// <summary>The edges, sorted by descending maximum x.</summary>
    private static Edge[] GetPolygonSegments(Vector2[] polygon)
    {
        var edges = new Edge[polygon.Length];
        for (var i = 0; i < polygon.Length; i++)
        {
            // The modulo closes the outline: three corners give the edges 0-1, 1-2 and 2-0.
            var end = polygon[(i + 1) % polygon.Length];
            edges[i] = new Edge(BoundsOf(polygon[i], end), polygon[i], end);
        }

        // The order holds within one outline only, since CachePolygonSegments appends the outlines
        // one after another.
        Array.Sort(edges, static (first, second) => second.Bounds.XMax.CompareTo(first.Bounds.XMax));
        return edges;
    }

    private static Rect BoundsOf(Vector2 a, Vector2 b) => Rect.FromMinMax(Vector2.Min(a, b), Vector2.Max(a, b));

    /// <summary>
    /// Unit vector to the right of the direction of travel: heading (1,0) gives (0,-1).
    /// </summary>
    private static Vector2 NormalOf(Vector2 from, Vector2 to)
    {
        var direction = Vectors.Normalize(to - from);
        return new Vector2(direction.Y, -direction.X);
    }

    private static int IndexOfLeftmost(Vector2[] points)
    {
        var best = 0;
        for (var i = 1; i < points.Length; i++)
        {
            var isLevel = Floats.Approximately(points[i].X, points[best].X);
            // Points level in x are decided by the higher y, so (0,1) wins over (0,0).
            if (isLevel ? points[i].Y > points[best].Y : points[i].X < points[best].X) best = i;
        }

        return best;
    }

    /// <summary>
    /// Bounds is derived from the two ends and kept so that IsInsideArea can dismiss most edges
    /// without further geometry.
    /// </summary>
    private readonly record struct Edge(Rect Bounds, Vector2 Start, Vector2 End);
}
