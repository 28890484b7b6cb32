/*
 * Pins the geometry helpers with hand-calculated cases: intersections and distances of segments,
 * clockwise angles and ordering, comparers with a tolerance, and rotated footprints. Most work in
 * the horizontal plane, where x points right and z forward, and two-dimensional vectors carry z in
 * their Y. The cases fix the conventions that callers rely on, such as the result on a miss and
 * the treatment of parallel or zero-length input.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.Comparers;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Tests.Utilities;

public sealed class VectorMathTests
{
    /// <summary>
    /// The result is the crossing of the extended lines, not the nearest endpoint: with the 0.009
    /// gap it is still z = 0. In the last row both segments are 0.05 long, so the cross product of
    /// their directions is just 0.0025.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 10, 0, 4, -3, 4, 3, true, 4, 0)]             // a cross
    [InlineData(0, 0, 10, 0, 10, 0, 10, 5, true, 10, 0)]           // a corner
    [InlineData(0, 0, 10, 0, 4, 0.009, 4, 5, true, 4, 0)]          // a gap of less than a centimetre
    [InlineData(0, 0, 10, 0, 4, 0.05, 4, 5, false, 0, 0)]          // a wider gap
    [InlineData(10, 0, 0, 0, 4, 3, 4, -3, true, 4, 0)]             // drawn the other way
    [InlineData(0, 0, 10, 10, 0, 10, 10, 0, true, 5, 5)]
    [InlineData(0, 0, 10, 0, 5, 0, 15, 0, false, 0, 0)]            // on top of each other
    [InlineData(0, 0, 10, 0, 0, 1, 10, 1, false, 0, 0)]            // side by side
    [InlineData(0, 0, 10, 10, 6, 0, 12, 4, false, 0, 0)]           // overlapping bounds, no crossing
    [InlineData(-0.025, 0, 0.025, 0, 0, -0.025, 0, 0.025, false, 0, 0)] // so short that they count as parallel
    public void Segments_cross_as_seen_from_above(
        float ax, float az, float bx, float bz, float cx, float cz, float dx, float dz, bool crosses, float x, float z)
    {
        var result = VectorMathUtils.LineSegmentIntersectionHorizontalVec2(new(ax, az), new(bx, bz), new(cx, cz), new(dx, dz), out var place);

        Assert.Equal(crosses, result);
        Assert.Equal(x, place.X, 3);
        // Y holds the z coordinate here; on a miss both coordinates are expected to be 0.
        Assert.Equal(z, place.Y, 3);
    }

    [Fact]
    public void An_intersection_has_zero_height_regardless_of_the_segment_heights()
    {
        // The segments lie at heights 5 and 1 and never touch in space; height is ignored and
        // comes back as 0.
        Assert.True(VectorMathUtils.LineSegmentIntersectionHorizontal(new(0, 5, 0), new(10, 5, 0), new(4, 1, -3), new(4, 1, 3), out var place));

        Assert.True(place.NearlyEquals(new Vector3(4, 0, 0)));
    }

    [Fact]
    public void A_ray_intersects_only_ahead_of_its_origin()
    {
        // The meeting point (3, 0, 0) lies behind the origin of the second line at z = 9, so the
        // limit applies to the first line alone.
        Assert.True(VectorMathUtils.LineLineIntersection(Vector3.Zero, Vectors.Right, new(3, 0, 9), Vectors.Forward, out var place));
        Assert.Equal(new Vector3(3, 0, 0), place);
        // Here the lines meet at x = -3, behind the first origin, so the call fails and the
        // position is zero.
        Assert.False(VectorMathUtils.LineLineIntersection(Vector3.Zero, Vectors.Right, new(-3, 0, 9), Vectors.Forward, out place));
        Assert.Equal(Vector3.Zero, place);
        // The second line runs one unit higher, so the two are skew and never meet.
        Assert.False(VectorMathUtils.LineLineIntersection(Vector3.Zero, Vectors.Right, new(3, 1, 9), Vectors.Forward, out _));
    }

    [Fact]
    public void Segment_distance_is_measured_from_the_nearest_endpoint()
    {
        // These segments cross at (4, 0), yet the distance is 1 and not 0: it is taken from the
        // endpoint (4, -1) to the other segment.
        Assert.Equal(1f, VectorMathUtils.FindDistanceBetweenSegments(new(0, 0), new(10, 0), new(4, -1), new(4, 3), out var first, out var second));
        Assert.Equal((new Vector2(4, 0), new Vector2(4, -1)), (first, second));
        // The point lies past the end of the segment, so the distance runs to (10, 0): offsets 3
        // and 4 give 5.
        Assert.Equal(5f, VectorMathUtils.FindDistanceToSegment(new(13, 4), new(0, 0), new(10, 0), out _));
        // Two segments without length yield the maximum value, not the distance between the two
        // points.
        Assert.Equal(float.MaxValue, VectorMathUtils.FindDistanceBetweenSegments(new(1, 1), new(1, 1), new(2, 2), new(2, 2), out _, out _));
    }

    /// <summary>
    /// Angles stay positive: left of forward is 270, not -90.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 90)]
    [InlineData(-1, 0, 270)]
    [InlineData(0, -1, 180)]
    [InlineData(0, 1, 0)]
    public void Angles_from_forward_grow_clockwise(float x, float z, float expected) =>
        Assert.Equal(expected, VectorMathUtils.PositiveClockwiseAngle(Vectors.Forward, new Vector3(x, 0, z)), 3);

    [Fact]
    public void Positions_are_sorted_clockwise_from_the_back()
    {
        var center = new Vector3(5, 0, 5);
        Vector3[] around = [Vectors.Right, Vectors.Forward, -Vectors.Right, -Vectors.Forward, new(-0.1f, 0, -1)];

        var sorted = around.Select(direction => center + direction).Order(new ClockwiseVector3Comparer(center)).Select(place => place - center);

        // A direction just left of the back comes first and the exact back comes last, so the
        // order breaks at the back. Subtracting the centre leaves rounding errors, hence the
        // tolerant comparison.
        Assert.Equal([new(-0.1f, 0, -1), -Vectors.Right, Vectors.Forward, Vectors.Right, -Vectors.Forward], sorted, (a, b) => a.NearlyEquals(b));
    }

    [Fact]
    public void Nearby_positions_compare_equal()
    {
        var rough = Vector3LowPrecisionComparer.Instance;
        Assert.True(rough.Equals(new(0.004f, 0, 0), default));
        // 0.125 and 0.375 are exact in binary and lie halfway between two decimals; rounding half
        // to even takes them to 0.12 and 0.38.
        Assert.True(rough.Equals(new(0.125f, 0, 0), new(0.12f, 0, 0)));
        Assert.True(rough.Equals(new(0.375f, 0, 0), new(0.38f, 0, 0)));
        Assert.Equal(rough.GetHashCode(new(0.004f, 0, 0)), rough.GetHashCode(default));

        var fine = new Vector3EqualityComparer();
        // Together with the next line this places the tolerance between 0.0015 and 0.003.
        Assert.True(fine.Equals(new(1.0015f, 0, 0), Vector3.UnitX));
        Assert.False(fine.Equals(new(1.003f, 0, 0), Vector3.UnitX));
        Assert.Equal(fine.GetHashCode(new(1.0002f, 2, 3)), fine.GetHashCode(new(1, 2, 3)));
    }

    [Fact]
    public void A_rotated_footprint_keeps_its_centre_and_widens_its_bounds()
    {
        // A quarter turn swaps the extents: 8 now lies along x, from 6 to 14, and 4 along z, from
        // 18 to 22.
        var turned = Quadrilateral.CreateRectangle(new(10, 2, 20), Rotations.Euler(0, 90, 0), 4, 8);

        Assert.True(turned.Center.NearlyEquals(new(10, 2, 20)));
        Assert.Equal([6f, 14f, 18f, 22f], new[] { turned.MinX, turned.MaxX, turned.MinZ, turned.MaxZ }.Select(static edge => MathF.Round(edge)));
        // The unrotated corner offset (-2, 0, 4) turns into (4, 0, 2), which added to the centre
        // gives (14, 2, 22).
        Assert.True(turned.TopLeft.NearlyEquals(new(14, 2, 22)));
        Assert.True(turned.RightTopNormal.NearlyEquals(-Vectors.Forward));

        // The arguments are the minimum x and z and the inverse extents, which map the bounds to 0
        // to 1. The centre becomes (10 - 6) / 8 = 0.5 and (20 - 18) / 4 = 0.5.
        var normalized = turned.Normalize(6, 18, 1 / 8f, 1 / 4f);
        Assert.Equal((0.5f, 0.5f), normalized.GetPercentage(0.5f, 0.5f));
        Assert.Equal(turned.TopLeftNormal, normalized.TopLeftNormal);
        Assert.NotEqual(turned, normalized);
    }
}
