using System.Numerics;
using System.Reflection;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Controllers;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.InputHandling;
using Korvex.Vantor.Core.Roads.Processing;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Global.Configs;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.EndToEnd.Roads;

/// <summary>The road operations that the game's own tool does not reach.</summary>
public sealed class RoadEditorSupportTests() : BoardTests(new TestBoard())
{
    [Fact]
    public void Nodes_are_rebuilt_from_the_crossings_of_stored_roads_which_keep_their_height()
    {
        var service = Board.Service<IRoadService>();
        var lane = TestBoard.RoadType("Lane");
        service.CreateSegment(new(-50, 6, 0), new(50, 6, 0), new(0, 6, 30), Built, lane);
        service.CreateSegment(new(10, 6, -50), new(10, 6, 50), Vector3.Zero, Built, lane);
        service.CreateSegment(new(50, 6, 0), new(80, 6, 40), Vector3.Zero, Built, lane);

        service.LoadExistingData(RoadController.ComputeDefaultGraphIntersections(Board.Roads), Board.Roads.ComputeDefaultGraphPointPercentages());

        AssertNetwork(segments: 5, nodes: 6);
        Assert.Equal(1, CountObjects("X-Node"));
        Assert.All(Board.Segments.SelectMany(road => Board.Roads.GetPointsFromSegment(road, Built)), static point => Assert.Equal(6f, point.Position.Y, 0.01f));
        Assert.All(Board.Nodes, static node => Assert.Equal(6f, node.WorldPosition.Y, 0.01f));
    }

    [Fact]
    public void A_map_road_that_a_stroke_cuts_keeps_its_length()
    {
        var service = Board.Service<IRoadService>();
        Board.InLayer(PlacementSource.MapSpace, () => Board.BuildRoad(new(-50, 0), new(50, 0)));

        Board.BuildRoad(new(0, 0), new(0, 50));
        service.LoadExistingData(null, Board.Roads.ComputeDefaultGraphPointPercentages());

        var halves = Board.Segments.Where(static road => road.PlacementSource == PlacementSource.MapSpace).ToList();
        Assert.Equal(2, halves.Count);
        Assert.All(halves, half => Assert.Equal(50f, Board.Roads.GetLength(half, Built), 0.5f));
    }

    [Theory]
    [InlineData(0, 3)]
    [InlineData(50, 1.5f)]
    [InlineData(500, 0)]
    public void A_faster_stroke_is_straightened_more(float speed, float remainingOffset)
    {
        var service = Board.Service<IRoadService>();
        var stroke = service.CreateSegment(new(0, 0, 0), new(20, 0, 3), Vector3.Zero, Preview, TestBoard.RoadType("Lane"));
        service.AppendPoint(new(40, 0, 3), stroke, Preview, false);
        service.AppendPoint(new(60, 0, 0), stroke, Preview, false);
        var config = new RoadsGlobalConfig();
        typeof(RoadsGlobalConfig).GetField("_speedbasedStraightening", BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(config, true);

        new DrawStraightLineProcessor(service, Board.Roads, config).ProcessSegment(stroke, Preview, speed, lastSegment: true);

        AssertNear(new(20, remainingOffset), PreviewPoints()[1]);
    }

    [Theory]
    [InlineData(40, 1)]
    [InlineData(3, 0)] // too short
    public void The_one_step_listener_builds_a_valid_stroke_at_once(float length, int roads)
    {
        Board.SelectRoad();
        var listener = new Draw1StepInputListener(RoadToolDependencies.From(Board.Services));

        Send(listener, InputEventType.FingerDown, 0);
        Send(listener, InputEventType.FingerMove, length);
        Send(listener, InputEventType.FingerUp, length);
        listener.ResetListener();

        Assert.Equal(roads, Board.Segments.Count);
        Assert.False(Board.Roads.HasSegments(Preview));
    }

    [Fact]
    public void A_derived_listener_can_move_the_end_of_a_finished_stroke()
    {
        Board.SelectRoad();
        var listener = new EditingListener(RoadToolDependencies.From(Board.Services));
        Send(listener, InputEventType.FingerDown, 0);
        Send(listener, InputEventType.FingerMove, 40);
        Assert.Throws<ArgumentOutOfRangeException>(() => Send(listener, InputEventType.FingerDown, 40));
        Send(listener, InputEventType.FingerUp, 40);
        var points = PreviewPoints().Length;

        Send(listener, InputEventType.FingerDown, 40);
        Send(listener, InputEventType.FingerMove, 70);
        Send(listener, InputEventType.FingerUp, 70);

        Assert.Equal(points, PreviewPoints().Length);
        AssertNear(new(70, 0), PreviewPoints()[^1]);
        Assert.Equal(70, listener.LastMove.X, 0.05f);
        Assert.Equal(EditMode.Confirmation, listener.CurrentMode);
    }

    [Fact]
    public void A_stored_road_of_an_unknown_type_and_lost_counters_do_not_block_drawing()
    {
        Board.BuildRoad(new(-50, 0), new(50, 0));
        var graph = (GraphData)typeof(RoadGraphDataReader).GetMethod("GetGraphDataForType", BindingFlags.Instance | BindingFlags.NonPublic)!
            .Invoke(Board.Roads, [Built])!;
        var road = graph.Segments.Values.Single();
        graph.Segments[road.Id] = new Segment(road.Id, road.PointIds, default, ResourceRef<RoadResource>.Of("11111111-2222-3333-4444-555555555555"), true);
        graph.LastSourcePointId.Clear();
        graph.LastSourceSegmentId.Clear();
        graph.LastSourceConnectionNodeId.Clear();

        Board.Reload();

        Board.BuildRoad(new(0, 0), new(0, 50));
        AssertNetwork(segments: 3, nodes: 4);
    }

    [Fact]
    public void The_last_bend_can_be_made_to_repeat_the_one_before()
    {
        var service = Board.Service<IRoadService>();
        var stroke = service.CreateSegment(new(0, 0, 0), new(20, 0, 0), Vector3.Zero, Preview, TestBoard.RoadType("Lane"));
        service.AppendPoint(new(40, 0, 20), stroke, Preview, false);
        service.AppendPoint(new(70, 0, 20), stroke, Preview, false);
        var config = TestBoard.Reader<IConfigDataReader>().GetGlobalConfig<RoadsGlobalConfig>();

        Assert.True(new StraightenLastPoint(service, Board.Roads, config).ProcessSegment(stroke, Preview, 0f, lastSegment: true));

        AssertNear(new(40, 50), PreviewPoints()[^1]);
    }

    private void Send(IInputListener listener, InputEventType type, float x) =>
        listener.HandleInputEvent(new InputEvent(type, new Vector3(Board.ToScreen(new(x, 0)), 0), default, 0, default, false, 1, false));

    private sealed class EditingListener(RoadToolDependencies dependencies) : RoadDrawInputListener(dependencies)
    {
        public Vector3 LastMove { get; private set; }

        protected override void OnPlacementEndTouch(Vector3 position) => CurrentMode = EditMode.MovingPoint;

        protected override void OnPointMoved(PointId pointId, Vector3 position, RoadGraphViewType viewType) => LastMove = position;
    }
}
