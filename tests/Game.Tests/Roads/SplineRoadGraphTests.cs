/*
 * Checks the splines behind the roads: the footprint built from them, the search for the nearest
 * road, the contraction between junctions and the red tint of a refused stroke. RoadScene.Add
 * creates data and spline together. Several tests then change only the graph, so the data keeps
 * the earlier state and can serve to restore the spline.
 */
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Splines;
using static Korvex.Vantor.Tests.Roads.RoadScene;

namespace Korvex.Vantor.Tests.Roads;

public sealed class SplineRoadGraphTests : IDisposable
{
    private readonly RoadScene _scene = new();

    public void Dispose() => _scene.Dispose();

    /// <summary>
    /// A cap adds half the width at its end: 16 / 2 = 8.
    /// </summary>
    [Theory]
    [InlineData(true, 8)]
    [InlineData(false, 0)]
    public void The_footprint_of_a_straight_road_is_an_unbroken_band_that_caps_extend(bool hasCaps, float beyond)
    {
        var road = _scene.Add(Built, [At(0, 0), At(0, 100)]);

        var area = _scene.Reader.GetRoadArea(road.FirstPoint, road.LastPoint, 16, hasCaps, hasCaps, Built, At(5, 0))!;

        Assert.Equal(-beyond, area[0].BottomLeft.Z, 0.01f);
        Assert.Equal(100 + beyond, area[^1].TopRight.Z, 0.01f);
        // Half the width to each side gives -8 and 8; the offset At(5, 0) moves them to -3 and 13.
        Assert.All(area, static quad => Assert.Equal([-3f, -3f, 13f, 13f], [quad.BottomLeft.X, quad.TopLeft.X, quad.BottomRight.X, quad.TopRight.X]));
        Assert.All(area.Zip(area.Skip(1)), static pair => AssertNear(pair.First.TopLeft, pair.Second.BottomLeft));

        // However far apart the points are, the quadrilaterals stay short.
        Assert.Equal(25, area.Count);
    }

    [Fact]
    public void A_capped_stretch_that_ends_inside_a_road_keeps_its_sides()
    {
        var road = _scene.Add(Built, [At(0, 0), At(0, 30), At(0, 60)]);

        var area = _scene.Reader.GetRoadArea(road.FirstPoint, road.PointIds[1], 16, false, true, Built, default)!;

        // The stretch ends at the middle point, z = 30, and the cap adds 8, though the road itself
        // goes on to 60.
        AssertNear(At(-8, 38), area[^1].TopLeft);
    }

    /// <summary>
    /// The counts fit one quadrilateral for every 4 of length, 12 / 4 = 3, with two as the least.
    /// At 0 and 0.5 there is no area, and the result is null instead of an empty list.
    /// </summary>
    [Theory]
    [InlineData(0f, null)]
    [InlineData(0.5f, null)]
    [InlineData(1f, 2)]
    [InlineData(12f, 3)]
    public void Short_stretches_have_few_quadrilaterals_or_none(float length, int? expected)
    {
        var road = _scene.Add(Preview, [At(0, 0), At(length, 0)]);

        Assert.Equal(expected, _scene.Reader.GetRoadArea(road.FirstPoint, road.LastPoint, 4, true, true, Preview, default)?.Count);
    }

    [Fact]
    public void The_nearest_road_follows_edits_and_a_tie_goes_to_the_newer()
    {
        var graph = _scene.Graph(Built);
        Assert.False(graph.FindClosestPoint(default).IsValid);
        var older = _scene.Add(Built, [At(-10, 0), At(-10, 20), At(-10, 40)]);
        var newer = _scene.Add(Built, [At(10, 0), At(10, 40)]);
        Assert.Equal(newer.Id, graph.FindClosestPoint(At(0, 0)).SegmentId);

        graph.DestroySegment(newer.Id);
        graph.RemovePoint(older.PointIds[1], older.Id);
        // Without its middle point the road still runs straight from z = 0 to 40. The nearest spot
        // is at z = 30, so 30 / 40 = 0.75 and the squared distance is 10 * 10 = 100. The last
        // point is 10 further along, the first 30 back.
        var nearest = graph.FindClosestPoint(At(0, 30));

        Assert.Equal((older.Id, older.LastPoint), (nearest.SegmentId, nearest.ClosestPointId));
        Assert.Equal(0.75f, nearest.SplinePercentage, 0.001f);
        Assert.Equal(100, nearest.SplineDistanceSquared, 0.01f);
        Assert.Equal(1, graph.GetPercentageAtPoint(older.LastPoint));
        Assert.Throws<KeyNotFoundException>(() => graph.GetLength(newer.Id));
        Assert.Contains("deleted segment", Assert.Throws<ArgumentOutOfRangeException>(() => graph.GetSpline(1)).Message);
    }

    [Fact]
    public void A_contracted_road_ends_at_its_anchors_and_still_knows_its_full_course()
    {
        var road = _scene.Add(Built, [At(0, 0), At(50, 0), At(100, 0)]);

        _scene.Contract(road, 0.1f, 0.7f);

        // This is 60 of the full 100. Measured on the contracted stretch from 10 to 70 it would be
        // 50 / 60, about 0.83.
        Assert.Equal(0.6f, _scene.Reader.GetPercentageAtPositionOfSegmentUnscaled(road.Id, At(60, 3), Built, out var after), 0.001f);
        Assert.Equal(road.LastPoint, after);
        Assert.All(road.PointIds.Zip([10f, 40f, 70f]), pair => AssertNear(At(pair.Second, 0), _scene.Graph(Built).GetSplinePositionOfPoint(pair.First)));
        Assert.True(_scene.Reader.IsPositionOnSegment(road.Id, At(20, 0.09f), Built));
        Assert.False(_scene.Reader.IsPositionOnSegment(road.Id, At(20, 0.11f), Built));
    }

    [Fact]
    public void A_road_between_overlapping_junctions_keeps_its_direction_and_recovers_its_shape()
    {
        var road = _scene.Add(Built, [At(0, 0), At(6, 2), At(12, 0)]);
        var graph = _scene.Graph(Built);
        var length = graph.GetLength(road.Id);

        // The start lies beyond the end, so cutting at both places would turn the road round. Its
        // tangent must still point towards positive X.
        _scene.Contract(road, 0.7f, 0.3f);
        Assert.True(graph.GetTangentAtPercentage(road.Id, 0, true).X > 0.8f);

        // The data still holds the positions from before the contraction, and setting them point
        // by point is enough to get the old length back.
        foreach (var point in _scene.Reader.GetPointsFromSegment(road.Id, Built)) graph.SetPointPosition(point.Id, point.Position);
        Assert.Equal(length, graph.GetLength(road.Id), 0.001f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_red_tint_waits_for_a_renderer_unless_the_stroke_is_cleared(bool isCleared)
    {
        var template = new SceneObject("Bare");
        template.AddComponent<SplineLine>();
        var stroke = _scene.Add(Preview, [At(0, 0), At(9, 0)], template: template);
        var graph = _scene.Graph(Preview);
        _scene.Writer.SetSegmentValidState(stroke.Id, false, Preview);

        // The bare template has no renderer yet, so the tint has to wait for the one added on the
        // next line. If the stroke is cleared meanwhile, the wait must end without a tint or an
        // error.
        graph.SetSegmentValidState(stroke);
        var renderer = graph.GetSplineData(0).Line.Owner.AddComponent<MeshRenderer>();
        if (isCleared)
        {
            _scene.Writer.ResetGraph(Preview);
            graph.DestroyAllSegments();
            graph.SetSegmentValidState(stroke);
        }

        _scene.Host.Run(3);

        var block = new PropertyBlock();
        renderer.GetBlock(block);
        Assert.Equal(isCleared ? Color.Clear : Color.Red, block.GetColor("_ColorOverlay"));
        Assert.Equal(isCleared, renderer.IsDestroyed);
        Assert.Empty(_scene.Errors);
    }
}
