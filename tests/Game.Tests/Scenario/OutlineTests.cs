/*
 * Checks the geometry of PolygonalSplineArea, that is points, circles and polylines against one or
 * more outlines, padding and convex hull, and the adapters that answer bounds questions from such
 * an area. AreaOf takes the camera area from the ScenarioBounds in the loaded content and replaces
 * its outlines, so the tests that use it need the running host. Outlines are written as plane
 * coordinates whose Y is the world's z; PolygonOf converts them.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Vantor.Core.Scenario;
using Korvex.Vantor.Core.Scenario.Adapters;
using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.Tests.Scenario;

public sealed class OutlineTests : IDisposable
{
    private static readonly Vector2[] _square = [new(0, 0), new(100, 0), new(100, 100), new(0, 100)];
    /// <summary>
    /// The square with a tip on its left side at (-50, 50), so that a corner lies on the row z =
    /// 50.
    /// </summary>
    private static readonly Vector2[] _arrow = [new(0, 0), new(100, 0), new(100, 100), new(0, 100), new(-50, 50)];

    private readonly TestHost _test = TestHost.OfContent("Scenario");

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// Points level with the tip are the hard case for a test that counts crossed edges, because
    /// two edges meet there and must not be miscounted. The last row lies within the extents but
    /// outside the slope: at z = 90 the left side is at x = -10.
    /// </summary>
    [Theory]
    [InlineData(50, 50, true)]
    [InlineData(150, 50, false)]
    [InlineData(100, 50, false)]      // the right and far edges are outside
    [InlineData(50, 100, false)]
    [InlineData(-20, 50, true)]       // level with the arrow's tip
    [InlineData(10, 50, true)]
    [InlineData(90, 50, true)]
    [InlineData(-45, 90, false)]
    public void A_point_lies_inside_or_outside(float x, float z, bool isInside) =>
        Assert.Equal(isInside, AreaOf(_arrow).IsInsideArea(new Vector2(x, z)));

    /// <summary>
    /// On the row z = 50 the first outline covers x from 0 to 100 and the second 50 to 150. So 20
    /// and 120 lie in one outline and count as inside, while 70 lies in both and does not.
    /// </summary>
    [Fact]
    public void The_overlap_of_two_outlines_is_outside()
    {
        var area = AreaOf(_square, [new(50, 20), new(150, 20), new(150, 80), new(50, 80)]);

        Assert.Equal((true, false, true), (Inside(20), Inside(70), Inside(120)));

        bool Inside(float x) => area.IsInsideArea(new Vector2(x, 50));
    }

    [Fact]
    public void A_changed_outline_takes_effect_immediately()
    {
        var area = AreaOf(_square);
        Assert.True(area.IsInsideArea(new Vector2(50, 50)));

        // A second outline within the first cuts a hole by the same overlap rule. The returned
        // value identifies it for deletion.
        var hole = area.AddNewSpline([new(40, 0, 40), new(60, 0, 40), new(60, 0, 60), new(40, 0, 60)]);
        Assert.False(area.IsInsideArea(new Vector2(50, 50)));

        area.DeleteSpline(hole);
        Assert.True(area.IsInsideArea(new Vector2(50, 50)));

        // Replaces the outlines instead of adding to them: the old centre is now outside.
        area.Initialize([PolygonOf([new(200, 0), new(300, 0), new(300, 100), new(200, 100)])]);
        Assert.Equal((false, true), (area.IsInsideArea(new Vector2(50, 50)), area.IsInsideArea(new Vector2(250, 50))));

        // An empty list still leaves a polygon count of one.
        area.Initialize([]);
        Assert.Equal(1, area.NumberOfPolygons);
    }

    /// <summary>
    /// With radius 10 the circle at 95 is cut by the edge 5 away, the one at 105 still reaches in
    /// from outside, and the one at 115 misses by 5.
    /// </summary>
    [Theory]
    [InlineData(50, 50, 10, true, true)]
    [InlineData(95, 50, 10, false, true)]
    [InlineData(105, 50, 10, false, true)]
    [InlineData(115, 50, 10, false, false)]
    public void A_circle_lies_inside_or_touches(float x, float z, float radius, bool fully, bool partly)
    {
        var area = AreaOf(_square);

        Assert.Equal(fully, area.IsCircleWithSquaredRadiusFullyInsideArea(radius * radius, new(x, z), out _, out _));
        Assert.Equal(partly, area.IsCircleWithSquaredRadiusInsideArea(radius * radius, new(x, z), out var isOut, out var distance));
        // The reported distance is squared and runs to the nearest edge on either side of it: 25
        // for both 95 and 105, 225 for 115. The cap of 50 is the distance to the near and far
        // edges on this row.
        Assert.Equal((x > 100, MathF.Pow(MathF.Min(MathF.Abs(100 - x), 50), 2)), (isOut, distance));
    }

    /// <summary>
    /// The first segment crosses the left edge at (0, 50), the second the far edge at (50, 100),
    /// and the third runs outside without a hit.
    /// </summary>
    [Fact]
    public void A_polyline_has_one_intersection_per_segment()
    {
        var area = AreaOf(_square);
        Vector3[] way = [new(-10, 0, 50), new(50, 0, 50), new(50, 0, 150), new(80, 0, 150)];

        Assert.Equal([new Vector2(0, 50), new Vector2(50, 100)], area.GetIntersectionsWithBoundary(way).ConvertAll(Rounded));
        Assert.True(area.TryGetIntersectionWithBoundary(way, out var first));
        Assert.Equal(new Vector2(0, 50), Rounded(first));
        // A segment that starts on the edge and leads outwards counts as no intersection.
        Assert.Empty(area.GetIntersectionsWithBoundary([new(100, 0, 50), new(150, 0, 50)]));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void Padding_expands_an_outline_for_either_winding_order(float padding)
    {
        // Reversing the corners turns the edge normals round; the sign of the padding alone has to
        // decide between growing (-1 to 101) and shrinking (1 to 99).
        foreach (var outline in new[] { _square, [.. _square.Reverse()] })
        {
            var extents = PolygonalSplineArea.GetExtents(PolygonalSplineArea.CalculatePaddingPolygon(outline, padding));

            Assert.Equal(-padding, extents.XMin, 3);
            Assert.Equal(100 + padding, extents.YMax, 3);
        }
    }

    /// <summary>
    /// The inner point comes first in the input and must still be dropped. The comparison also
    /// fixes the starting corner and the direction of the hull.
    /// </summary>
    [Fact]
    public void Several_outlines_are_padded_round_their_hull()
    {
        Vector2[] points = [new(50, 50), new(0, 0), new(100, 0), new(100, 100), new(0, 100)];

        Assert.Equal([new(0, 100), new(0, 0), new(100, 0), new(100, 100)], PolygonalSplineArea.GetConvexHull(points));
    }

    /// <summary>
    /// Both bounds types get the same area from Bounds, so the camera's different answer can only
    /// come from the adapter's switch for each type. The closest position keeps using the outline
    /// while the check is off.
    /// </summary>
    [Fact]
    public void A_disabled_check_passes_everywhere_but_keeps_the_outline()
    {
        var bounds = new Bounds(AreaOf(_square));
        var adapter = new SplineAreaAdapter(bounds);
        var reader = new AreaBoundsAdapter(adapter);
        var far = new Vector3(500, 0, 50);
        Assert.False(reader.IsInBounds2D(far, AreaBoundsType.BuildableArea));

        adapter.DisableBoundCheck(AreaBoundsType.BuildableArea);

        Assert.True(reader.IsInBounds2D(far, AreaBoundsType.BuildableArea));
        Assert.True(reader.IsRectFullyInBounds2D(far, Vector3.One, Quaternion.Identity, AreaBoundsType.BuildableArea));
        Assert.False(reader.IsInBounds2D(far, AreaBoundsType.Camera));
        Assert.Equal(new Vector3(100, 0, 50), reader.GetClosestPosition(far, AreaBoundsType.BuildableArea));
        // The types combine as flags, and enabling one that was never disabled does no harm.
        adapter.EnableBoundCheck(AreaBoundsType.BuildableArea | AreaBoundsType.Camera);
        Assert.False(reader.IsInBounds2D(far, AreaBoundsType.BuildableArea));
    }

    /// <summary>
    /// Half the footprint is 4.95. At 95 its corners reach 99.95 and stay inside; turned by 45
    /// degrees the half diagonal of 7.0 reaches 102; at 110 the nearest corners are at 105.05. A
    /// full 10 would put corners on the right edge, which counts as outside.
    /// </summary>
    [Theory]
    [InlineData(50, 50, 0, true, true)]
    [InlineData(95, 50, 0, true, true)]         // flush with the edge
    [InlineData(95, 50, 45, false, true)]
    [InlineData(110, 50, 0, false, false)]
    public void A_footprint_is_tested_by_its_corners(float x, float z, float heading, bool fully, bool partly)
    {
        var reader = new AreaBoundsAdapter(new SplineAreaAdapter(new Bounds(AreaOf(_square))));
        var (place, size, turn) = (new Vector3(x, 0, z), new Vector3(9.9f, 3, 9.9f), Rotations.Euler(0, heading, 0));

        Assert.Equal(fully, reader.IsRectFullyInBounds2D(place, size, turn, AreaBoundsType.BuildableArea));
        Assert.Equal(partly, reader.IsRectInBounds2D(place, size, turn, AreaBoundsType.BuildableArea));
    }

    private static Vector2 Rounded(Vector2 place) => new(MathF.Round(place.X, 2), MathF.Round(place.Y, 2));

    private static Polygon PolygonOf(Vector2[] corners) => new([.. corners.Select(static c => new Vector3(c.X, 0, c.Y))]);

    /// <summary>
    /// Fails on null if the content has no ScenarioBounds.
    /// </summary>
    private static PolygonalSplineArea AreaOf(params Vector2[][] outlines)
    {
        var area = Find.First<ScenarioBounds>()!.GetAreaBounds(AreaBoundsType.Camera);
        area.Initialize([.. outlines.Select(PolygonOf)]);
        return area;
    }

    /// <summary>
    /// Returns the one area whatever type is asked for.
    /// </summary>
    private sealed class Bounds(PolygonalSplineArea area) : IScenarioBounds
    {
        public PolygonalSplineArea GetAreaBounds(AreaBoundsType boundsType) => area;
    }
}
