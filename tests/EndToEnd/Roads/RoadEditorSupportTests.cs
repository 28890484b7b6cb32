using System.Numerics;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Controllers;
using Korvex.Vantor.Core.Roads.InputHandling;
using Korvex.Vantor.Core.Roads.Processing;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.EndToEnd.Roads;

/// <summary>The road operations that the game's own tool does not reach.</summary>
public sealed class RoadEditorSupportTests() : BoardTests(new TestBoard())
{
    [Fact]
    public void Nodes_are_rebuilt_from_the_crossings_of_stored_roads()
    {
        var service = Board.Service<IRoadService>();
        var lane = TestBoard.RoadType("Lane");
        service.CreateSegment(new(-50, 0, 0), new(50, 0, 0), new(0, 0, 30), Built, lane);
        service.CreateSegment(new(10, 0, -50), new(10, 0, 50), Vector3.Zero, Built, lane);
        service.CreateSegment(new(50, 0, 0), new(80, 0, 40), Vector3.Zero, Built, lane);

        service.LoadExistingData(RoadController.ComputeDefaultGraphIntersections(Board.Roads), Board.Roads.ComputeDefaultGraphPointPercentages());

        AssertNetwork(segments: 5, nodes: 6);
        Assert.Equal(1, CountObjects("X-Node"));
    }

    [Theory]
    [InlineData(40, 1)]
    [InlineData(3, 0)] // too short
    public void The_one_step_listener_builds_a_valid_stroke_at_once(float length, int roads)
    {
        Board.SelectRoad();
        var listener = new Draw1StepInputListener(RoadToolDependencies.From(Board.Services));

        Send(InputEventType.FingerDown, 0);
        Send(InputEventType.FingerMove, length);
        Send(InputEventType.FingerUp, length);
        listener.ResetListener();

        Assert.Equal(roads, Board.Segments.Count);
        Assert.False(Board.Roads.HasSegments(Preview));

        void Send(InputEventType type, float x) =>
            listener.HandleInputEvent(new InputEvent(type, new Vector3(Board.ToScreen(new(x, 0)), 0), default, 0, default, false, 1, false));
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
}
