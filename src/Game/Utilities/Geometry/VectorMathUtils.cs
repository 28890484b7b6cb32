namespace Korvex.Vantor.Utilities;

/// <summary>
/// Line distances and intersections. Road snapping and junctions depend on the exact tolerances and on the order in which
/// the numbers are computed: do not tidy the formulas up.
/// </summary>
public static class VectorMathUtils
{
    private const float Parallel = 0.0001f;
    private const float Tolerance = 0.01f;

    public static Vector3 ClampAxisAbove(Vector3 vector3, float value) => new(
        MathfUtils.ClampAbove(vector3.X, value), MathfUtils.ClampAbove(vector3.Y, value), MathfUtils.ClampAbove(vector3.Z, value));

    public static bool DistanceLessThan(Vector3 first, Vector3 second, float distance) =>
        (first - second).LengthSquared() < distance * distance;

    public static bool DistanceGreaterThan(Vector3 first, Vector3 second, float distance) =>
        (first - second).LengthSquared() > distance * distance;

    /// <param name="distanceSqr">The squared distance limit.</param>
    /// <param name="first">The first position.</param>
    /// <param name="second">The second position.</param>
    /// <param name="actualDistance">Also squared, so it can serve as the next limit in a nearest-point search.</param>
    public static bool DistanceSqrLessThan(float distanceSqr, Vector3 first, Vector3 second, out float actualDistance)
    {
        actualDistance = (first - second).LengthSquared();
        return actualDistance < distanceSqr;
    }

    /// <summary>Intersects a ray (the first line) with an infinite line (the second).</summary>
    public static bool LineLineIntersection(
        Vector3 linePoint1, Vector3 line1Direction, Vector3 linePoint2, Vector3 line2Direction, out Vector3 intersection)
    {
        var between = linePoint2 - linePoint1;
        var cross12 = Vector3.Cross(line1Direction, line2Direction);
        var cross32 = Vector3.Cross(between, line2Direction);
        if (MathF.Abs(Vector3.Dot(between, cross12)) < Parallel && cross12.LengthSquared() > Parallel)
        {
            var along = Vector3.Dot(cross32, cross12) / cross12.LengthSquared();
            if (along >= 0f)
            {
                intersection = linePoint1 + line1Direction * along;
                return true;
            }
        }

        intersection = Vector3.Zero;
        return false;
    }

    /// <summary>
    /// Intersects two segments in the XZ plane; the result has y = 0. Ends have a tolerance of one centimetre. Parallel
    /// segments never intersect.
    /// </summary>
    public static bool LineSegmentIntersectionHorizontal(
        Vector3 p1Start, Vector3 p1End, Vector3 p2Start, Vector3 p2End, out Vector3 intersection)
    {
        intersection = Vector3.Zero;
        var a = p1Start + Vectors.Normalize(p1Start - p1End) * Tolerance;
        var b = p1End + Vectors.Normalize(p1End - a) * Tolerance;
        var c = p2Start + Vectors.Normalize(p2Start - p2End) * Tolerance;
        var d = p2End + Vectors.Normalize(p2End - c) * Tolerance;

        var ax = b.X - a.X;
        var az = b.Z - a.Z;
        var bx = c.X - d.X;
        var bz = c.Z - d.Z;
        if (AreApart(ax, bx, a.X, b.X, c.X, d.X) || AreApart(az, bz, a.Z, b.Z, c.Z, d.Z)) return false;

        var cx = a.X - c.X;
        var cz = a.Z - c.Z;
        var denominator = az * bx - ax * bz;
        var numerator = cx * bz - cz * bx;
        var e = ax * cz - az * cx;
        if (IsOutside(numerator, denominator) || IsOutside(e, denominator)) return false;
        if (MathF.Abs(denominator) < Tolerance) return false;

        intersection = new Vector3(a.X + (ax * numerator) / denominator, 0f, a.Z + (az * numerator) / denominator);
        return true;
    }

    /// <inheritdoc cref="LineSegmentIntersectionHorizontal"/>
    public static bool LineSegmentIntersectionHorizontalVec2(
        Vector2 p1Start, Vector2 p1End, Vector2 p2Start, Vector2 p2End, out Vector2 intersection)
    {
        var crosses = LineSegmentIntersectionHorizontal(
            p1Start.ToHorizontalVec3(), p1End.ToHorizontalVec3(), p2Start.ToHorizontalVec3(), p2End.ToHorizontalVec3(), out var place);
        intersection = place.ToXz();
        return crosses;
    }

    /// <summary>NaN for a zero-length segment.</summary>
    public static float FindDistanceToSegment(Vector2 pt, Vector2 p1, Vector2 p2, out Vector2 closest)
    {
        var direction = p2 - p1;
        var t = Vector2.Dot(pt - p1, direction) / Vector2.Dot(direction, direction);
        closest = t < 0f ? p1 : t > 1f ? p2 : p1 + direction * t;
        return (pt - closest).Length();
    }

    /// <summary>The smallest distance from any endpoint to the other segment, even if the segments cross.</summary>
    public static float FindDistanceBetweenSegments(
        Vector2 p1, Vector2 p2, Vector2 p3, Vector2 p4, out Vector2 close1, out Vector2 close2)
    {
        var best = float.MaxValue;
        close1 = close2 = Vector2.Zero;
        if (IsCloser(FindDistanceToSegment(p1, p3, p4, out var closest), ref best)) (close1, close2) = (p1, closest);
        if (IsCloser(FindDistanceToSegment(p2, p3, p4, out closest), ref best)) (close1, close2) = (p2, closest);
        if (IsCloser(FindDistanceToSegment(p3, p1, p2, out closest), ref best)) (close1, close2) = (closest, p3);
        if (IsCloser(FindDistanceToSegment(p4, p1, p2, out closest), ref best)) (close1, close2) = (closest, p4);
        return best;
    }

    /// <summary>The clockwise angle in degrees as seen from above, from 0 up to 360.</summary>
    public static float PositiveClockwiseAngle(Vector3 from, Vector3 to) =>
        (Vectors.SignedAngle(from, to, Vectors.Up) + 360f) % 360f;

    /// <summary>Whether the two segments' ranges do not overlap on one of the axes.</summary>
    private static bool AreApart(float first, float second, float a, float b, float c, float d)
    {
        var (low, high) = first < 0f ? (b, a) : (a, b);
        return second > 0f
            ? Exceeds(d, high) || FallsShort(c, low)
            : Exceeds(c, high) || FallsShort(d, low);
    }

    private static bool IsOutside(float numerator, float denominator) => denominator > 0f
        ? FallsShort(numerator, 0f) || Exceeds(numerator, denominator)
        : Exceeds(numerator, 0f) || FallsShort(numerator, denominator);

    private static bool Exceeds(float value, float limit) => value > limit && MathF.Abs(value - limit) > Tolerance;

    private static bool FallsShort(float value, float limit) => value < limit && MathF.Abs(value - limit) > Tolerance;

    private static bool IsCloser(float distance, ref float best)
    {
        if (!(distance < best)) return false;
        best = distance;
        return true;
    }
}
