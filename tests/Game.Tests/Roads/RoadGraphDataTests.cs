/*
 * Checks how road segments, points, nodes and crossings are stored, found and removed. xUnit makes
 * a new instance of the class for each case, so each works on its own RoadScene. Writer and Reader
 * share the same models: a test adds roads with RoadScene.Add or bare nodes with Writer, changes
 * them through Writer and looks at the result through Reader.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using static Korvex.Vantor.Core.Roads.Data.IntersectionPosition;
using static Korvex.Vantor.Tests.Roads.RoadScene;

namespace Korvex.Vantor.Tests.Roads;

public sealed class RoadGraphDataTests : IDisposable
{
    private const PlacementSource User = PlacementSource.UserSpace;

    private readonly RoadScene _scene = new();

    private RoadGraphDataReader Reader => _scene.Reader;

    private RoadGraphDataWriter Writer => _scene.Writer;

    public void Dispose() => _scene.Dispose();

    [Fact]
    public void Editing_the_points_of_a_segment_leaves_earlier_copies_alone()
    {
        var before = _scene.Add(Preview, [At(0, 0), At(10, 0), At(20, 0)]);
        // Copied first, so that the comparison after the edits would notice a point list changed
        // in place.
        var ids = before.PointIds.ToArray();

        var added = Writer.CreatePoint(At(30, 0), Preview, User, before.Id);
        Writer.RemovePoint(ids[1], Preview);

        Assert.Equal(ids, before.PointIds);
        Assert.Equal([ids[0], ids[2], added.Id], Reader.GetSegment(before.Id, Preview).PointIds);
        Assert.Equal((PointId.INVALID, ids[2]), (Reader.GetPreviousPoint(ids[0], Preview), Reader.GetNextPoint(ids[0], Preview)));
        Assert.Equal(PointId.INVALID, Reader.GetNextPoint(added.Id, Preview));
        Assert.Equal((At(30, 0), At(20, 0)), Reader.GetLastTwoPointsOfSegment(before.Id, Preview));
    }

    [Fact]
    public void Only_valid_preview_segments_are_built()
    {
        var refused = _scene.Add(Preview, [At(0, 9), At(10, 9)]);
        var valid = _scene.Add(Preview, [At(0, 0), At(4, 0), At(10, 0)]);
        Writer.SetSegmentValidState(refused.Id, false, Preview);

        // The dictionary gives one percentage for each point of the valid segment and has no entry
        // for the refused one. The built segment takes the layer passed here, not the UserSpace of
        // the preview points.
        Writer.ConvertPreviewSegments(new() { [valid.Id] = [0, 0.4f, 1] }, PlacementSource.ChallengeSpace, out var ids);

        var built = ids[valid.Id];
        var points = Reader.GetPointsFromSegment(built, Built);
        Assert.Equal(new SegmentId(0, PlacementSource.ChallengeSpace), Assert.Single(Reader.GetAllSegmentsOfGraph(Built)));
        Assert.Equal([(built, 0f, 0f), (built, 4f, 0.4f), (built, 10f, 1f)], points.Select(p => (p.SegmentId, p.Position.X, Reader.GetDataPercentageAtPoint(p.Id))));
        Assert.Equal([refused.Id], Reader.GetSegmentsAt(default, 100, Preview));
    }

    [Fact]
    public void Loading_leaves_no_point_that_names_a_missing_road()
    {
        var graph = Designs.Make(structures: 0, roads: 1).MapData.PersistentModel.RoadsPersistentModel.Graphs[RoadGraphViewType.Default];
        var road = graph.Segments.Values.Single();
        var missing = new SegmentId(7, User);
        var leftOver = graph.CommitAndGetNextPointId(User);
        // Two kinds of damage: a point that the road still lists gets the wrong segment id, and a
        // point that no road lists is added. Validate must give the first its road's id back and
        // drop the second.
        foreach (var id in (ReadOnlySpan<PointId>)[road.FirstPoint, leftOver]) graph.Points[id] = new Point(id, Vector3.Zero, missing);

        graph.Validate();

        Assert.Equal(road.PointIds, graph.Points.Keys);
        Assert.All(graph.Points.Values, point => Assert.Equal(road.Id, point.SegmentId));
    }

    [Fact]
    public void Deleting_a_segment_removes_its_points_and_its_rectangle_only()
    {
        var deleted = _scene.Add(Built, [At(0, 0), At(5, 0), At(10, 0)]);
        var kept = _scene.Add(Built, [At(0, 30), At(10, 30)]);

        Writer.DeleteSegment(deleted.Id, Built);

        Assert.Equal([kept.Id], Reader.GetSegmentsAt(default, 100, Built));
        // The kept rectangle begins at z = 25, yet a search with 30 misses it, which fits a square
        // 30 wide that reaches 15 to each side. The deleted road lay at the centre and would turn
        // up here if its rectangle had stayed.
        Assert.Empty(Reader.GetSegmentsAt(default, 30, Built));
        Assert.Equal([Rect.FromMinMax(-5, 25, 15, 35)], Reader.GetAllBoundingBoxes(Built));
        Assert.Empty(Reader.GetPointsFromSegment(deleted.Id, Built));
        Assert.Equal(["Error Segment 0 not found in graph Default"], _scene.Errors);
    }

    [Fact]
    public void A_node_holds_four_roads_and_goes_with_its_last()
    {
        var node = Writer.CreateNode(new Vector3(3, 1, 4), User);
        Writer.AddIntersectionData(At(3, 4), new SplineIntersectionData());
        // The fifth road, index 4, is refused with a logged error. Entries whose percentage has
        // not been set hold -1.
        for (var i = 0; i < 5; i++) Writer.AddSegmentToNode(node, new SegmentId(i), Start);
        Writer.SetNodeAnchorPercentage(node, 0, 0.2f);

        // Road 9 goes to the end of the list but inherits the 0.2 that was set for road 0.
        Writer.ReplaceSegmentOfNode(node, new SegmentId(0), new SegmentId(9), End);

        Assert.Equal([(1, -1f), (2, -1f), (3, -1f), (9, 0.2f)], Reader.GetNode(node).Segments.Select(static e => (e.SegmentId.Index, e.AnchorPercentage)));
        Assert.Contains("fifth segment", Assert.Single(_scene.Errors));
        // The node was made at height 1 and is still found at height 0 and 0.005 to the side.
        Assert.True(Reader.TryGetNodeAtPosition(At(3.005f, 4), out _));

        foreach (var index in new[] { 1, 2, 3, 9 }) Writer.RemoveSegmentFromNode(node, new SegmentId(index));
        Assert.Empty(Reader.GetAllNodes());
        Assert.Empty(Reader.GetIntersectionData());
    }

    [Fact]
    public void Anchors_stay_with_their_roads_at_a_node_that_also_names_a_map_road()
    {
        var west = _scene.Add(Built, [At(-100, 0), At(0, 0)]);
        var north = _scene.Add(Built, [At(0, 0), At(0, 50)]);
        var far = Writer.CreateNode(At(-100, 0), User);
        var node = Writer.CreateNode(default, User);
        Writer.AddSegmentToNode(far, 0, new NodeSegmentData(west.Id, Start, 0));
        // Road 7 is not in the graph, so no anchor can be computed for it. The other two keep
        // their places 1 and 2 in the node's list, and the loop below gets the stored 0.3 back for
        // entry 0.
        Writer.AddSegmentToNode(node, 0, new NodeSegmentData(new SegmentId(7, PlacementSource.MapSpace), Start, 0.3f));
        Writer.AddSegmentToNode(node, west.Id, End);
        Writer.AddSegmentToNode(node, north.Id, Start);

        var anchors = Reader.ComputeNodeAnchors(node);
        for (var i = 0; i < 3; i++) Writer.SetNodeAnchorPercentage(node, i, Reader.ComputeNodeAnchorPercentageEntry(node, i));

        Assert.Equal([1, 2], anchors.Select(static anchor => anchor.EntryIndex));
        AssertNear(At(-7, 0), anchors[0].Offset);
        // The anchors lie 7 from the node. On the road of 100 that ends here this is (100 - 7) /
        // 100 = 0.93, on the road of 50 that starts here 7 / 50 = 0.14.
        Assert.Equal([0.3, 0.93, 0.14], Reader.GetNode(node).Segments.Select(static entry => Math.Round(entry.AnchorPercentage, 3)));
        Assert.Equal(0.93f, Reader.GetAnchorPercentagesOfSegment(west.Id).End, 0.001f);
        Assert.Equal(far, Reader.GetOtherNode(west.Id, node));
        Assert.Empty(_scene.Errors);
    }

    /// <summary>
    /// Each rectangle reaches 5 beyond its points. With x = 19.9 the first ends at 5 and the second
    /// begins at 14.9, a gap of 9.9; with x = 20 the gap is exactly 10 and no longer counts as
    /// close.
    /// </summary>
    [Theory]
    [InlineData(19.9f, 0, true)]
    [InlineData(20, 0, false)]
    [InlineData(0, 39.9f, true)]
    [InlineData(0, -40, false)]
    public void Roads_are_close_when_the_gap_between_their_rectangles_is_below_the_margin(float x, float z, bool expected)
    {
        var first = _scene.Add(Built, [At(0, 0), At(0, 20)]);
        var second = _scene.Add(Built, [At(x, z), At(x, z + 20)]);

        Assert.Equal(expected, Reader.PerformSegmentBoundingBoxCheck(first.Id, Built, second.Id, Built, 10));
    }

    [Fact]
    public void The_end_of_a_stroke_on_a_road_replaces_the_crossing_beside_it()
    {
        var road = _scene.Add(Built, [At(-50, 0), At(50, 0)]);
        // The stroke starts 0.05 before the road, crosses it at once at x = 0 and again at x = 30.
        // Its exact start stands in for the first crossing and comes last in the list.
        var stroke = _scene.Add(Preview, [At(0, -0.05f), At(0, 20), At(30, 20), At(30, -20)]);
        var crossings = new List<Vector3>();

        Assert.True(Reader.TryGetPreviewSegmentIntersection(road.Id, stroke.Id, crossings));

        Assert.Collection(crossings, static middle => AssertNear(At(30, 0), middle), static start => Assert.Equal(At(0, -0.05f), start));
    }
}
