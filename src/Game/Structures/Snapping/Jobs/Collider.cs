/*
 * Decides on the X/Z plane whether a footprint edge hits a collider segment. The snapping job
 * first asks a box whether the edge lies beyond one of its sides, and otherwise tests the
 * colliders in the box's index range. A box stores indices, so it holds only while its list keeps
 * its order.
 */
namespace Korvex.Vantor.Core.Structures.Snapping.ECS.Jobs.Data;

/// <summary>A segment that a structure's footprint must not cross. Heights are ignored.</summary>
public readonly record struct Collider(Vector3 From, Vector3 To)
{
    /// <summary>True when the segment from a to b crosses or touches this one.</summary>
    public bool LineSegmentIntersects2D(Vector3 a, Vector3 b)
    {
        var line = b - a;
        var collider = From - To;
        var offset = a - From;
        // Both fractions share this denominator: alongLine / denominator runs from a to b,
        // alongCollider / denominator from From to To. With X/Z points a (0, 0), b (4, 0), From
        // (1, -1), To (1, 3) the three values are 16, 4, 4, so the segments meet at 0.25 of each.
        var denominator = line.Z * collider.X - line.X * collider.Z;
        var alongLine = offset.X * collider.Z - offset.Z * collider.X;
        var alongCollider = line.X * offset.Z - line.Z * offset.X;
        if (!IsBetween(alongLine, denominator) || !IsBetween(alongCollider, denominator)) return false;
        // Parallel segments give 0 and get here only when collinear, so their extents must decide.
        if (MathF.Abs(denominator) >= Aabb.EPSILON) return true;
        return RangesOverlap(a.X, b.X, From.X, To.X) && RangesOverlap(a.Z, b.Z, From.Z, To.Z);
    }

    /// <summary>
    /// Tests 0 &lt;= value / limit &lt;= 1 without dividing; a limit of 0 accepts only 0.
    /// </summary>
    private static bool IsBetween(float value, float limit) => limit > 0 ? value >= 0 && value <= limit : value <= 0 && value >= limit;

    private static bool RangesOverlap(float from1, float to1, float from2, float to2) =>
        MathF.Max(MathF.Min(from1, to1), MathF.Min(from2, to2)) - MathF.Min(MathF.Max(from1, to1), MathF.Max(from2, to2)) < Aabb.EPSILON;
}

/// <summary>The 2D bounds of a range of colliders, for early rejection.</summary>
public readonly struct Aabb
{
    public const float EPSILON = 0.01f;

    public Aabb(int fromColliderInclusive, int toColliderExclusive, List<Collider> colliders)
    {
        FromColliderInclusive = fromColliderInclusive;
        ToColliderExclusive = toColliderExclusive;
        // An empty range keeps these inverted infinities, so Excludes rejects any finite edge.
        var min = new Vector3(float.PositiveInfinity);
        var max = new Vector3(float.NegativeInfinity);
        for (var i = fromColliderInclusive; i < toColliderExclusive; i++)
        {
            min = Vector3.Min(min, Vector3.Min(colliders[i].From, colliders[i].To));
            max = Vector3.Max(max, Vector3.Max(colliders[i].From, colliders[i].To));
        }

        MinColliderX = min.X;
        MaxColliderX = max.X;
        MinColliderZ = min.Z;
        MaxColliderZ = max.Z;
    }

    public float MinColliderX { get; }

    public float MaxColliderX { get; }

    public float MinColliderZ { get; }

    public float MaxColliderZ { get; }

    public int FromColliderInclusive { get; }

    public int ToColliderExclusive { get; }

    /// <summary>True when both points are beyond the same side of the box.</summary>
    public bool Excludes(Vector3 a, Vector3 b) =>
        (a.X > MaxColliderX && b.X > MaxColliderX) || (a.X < MinColliderX && b.X < MinColliderX) ||
        (a.Z > MaxColliderZ && b.Z > MaxColliderZ) || (a.Z < MinColliderZ && b.Z < MinColliderZ);
}
