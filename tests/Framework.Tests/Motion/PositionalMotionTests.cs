/*
 * Checks where point and path motions put an object after a given simulated time. A test passes
 * controller fields to PointStage or PathStage, which paste them into a small scene text; it then
 * runs the stage and compares the mover's position, direction or event count with expected
 * numbers.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Quendel.Gameplay.MotionSystem;
using static Korvex.Quendel.Tests.Motion.MotionStage;

namespace Korvex.Quendel.Tests.Motion;

public sealed class PositionalMotionTests
{
    /// <summary>
    /// The motion covers 4 units in 2 seconds unless a speed is set. A loop offset by 0.25 stands
    /// at 0.75 after one second (x = 3) and wraps to 0.25 after two (x = 1). A curve ending at 2
    /// doubles the reach to 8.
    /// </summary>
    [Theory]
    [InlineData("_mode: PingPong", 2, 4, 2)]
    [InlineData("_mode: Once", 2, 4, 4)]
    [InlineData("_mode: Loop, _normalizedStartOffset: 0.25", 3, 1, 3)]
    [InlineData("_durationType: Speed, _speed: 1", 1, 2, 3)]
    [InlineData("_durationType: Speed, _speed: 0", 0, 0, 0)]
    [InlineData("_mode: PingPong, _startPointType: Self", 2, 4, 2)]
    [InlineData("_motionCurveGlobal: [[0, 0], [1, 2, linear]]", 4, 8, 8)]
    public void Point_motion_is_at_its_place_after_each_second(string fields, float first, float second, float third)
    {
        using var stage = PointStage(fields);

        foreach (var x in new[] { first, second, third })
        {
            stage.Run(1);
            AssertNear(new Vector3(x, 0, 0), stage["Mover"].Transform.Position);
        }
    }

    [Fact]
    public void Fixed_step_motion_stands_still_between_steps()
    {
        using var stage = PointStage("_updateMode: FixedUpdate");
        var places = new HashSet<Vector3>();
        for (var frame = 0; frame < 100; frame++)
        {
            // 100 frames of 0.002 s make 0.2 s, so 10 to 12 distinct places mean roughly one move
            // in ten frames.
            stage.Host.Run(1, 0.002f);
            places.Add(stage["Mover"].Transform.Position);
        }

        Assert.InRange(places.Count, 10, 12);
    }

    [Fact]
    public void Per_axis_curves_and_the_arc_add_up()
    {
        // The constant curve holds x at 4 * 0.25 = 1. Halfway, the arc adds its full height of 3
        // to y, unscaled by the axis length of 2.
        using var stage = PointStage("_motionCurveType: PerAxis, _motionCurveX: [[0, 0.25]], _curvedMotion: true, _curvedMotionAxis: [0, 2, 0], _curvedMotionHeight: 3");
        stage.Run(1);

        AssertNear(new Vector3(1, 3, 0), stage["Mover"].Transform.Position);
    }

    [Fact]
    public void A_dynamic_end_point_follows_its_object()
    {
        using var stage = PointStage("_isDynamic: true, _endPointType: Object, _endPointObject: { at: ../Other }");
        stage.Run(1);
        // Moved at half time, the end becomes (0, 0, 5) plus the offset (4, 0, 0).
        stage["Other"].Transform.Position = new Vector3(0, 0, 5);
        stage.Run(1);

        AssertNear(new Vector3(4, 0, 5), stage["Mover"].Transform.Position);
    }

    /// <summary>
    /// Four seconds hold two passes of two seconds, so a ping-pong event at 0.5 fires on the way
    /// out and on the way back. _ignoreInLoop silences the event at 1 under Loop but not under
    /// Once.
    /// </summary>
    [Theory]
    [InlineData("PingPong", 0.5f, false, 2)]
    [InlineData("Loop", 0.3f, false, 2)]
    [InlineData("Loop", 0f, false, 1)]
    [InlineData("Loop", 1f, true, 0)]
    [InlineData("Once", 1f, true, 1)]
    public void A_time_event_fires_once_per_pass(string mode, float time, bool ignoreInLoop, int calls)
    {
        using var stage = PointStage(FormattableString.Invariant(
            $"_mode: {mode}, _events: [{{ _time: {time}, _ignoreInLoop: {(ignoreInLoop ? "true" : "false")}, _event: [{{ call: Count }}] }}]"));
        stage.Run(4);

        Assert.Equal(calls, stage.First<CallCounter>().Calls);
    }

    [Fact]
    public void Seeking_reversing_and_resetting_place_the_object()
    {
        using var stage = PointStage("_mode: Once");
        var motion = stage.First<PointMotionController>();
        stage.Run(1);
        AssertNear(new Vector3(2, 0, 0), motion.GetSpeed());

        // reverseAutomatically overrides the explicit false: the motion turns back from x = 1 and
        // reaches the start after 0.5 s.
        motion.SetProgress(0.25f, reverseAutomatically: true, isReverseMovement: false);
        Assert.Equal((true, 1f), (motion.IsReverse, motion.Transform.Position.X));
        stage.Run(1);
        Assert.Equal((false, 0f), (motion.IsPlaying, motion.Transform.Position.X));

        motion.SkipMotionToEnd();
        Assert.Equal((false, 4f), (motion.IsReverse, motion.Transform.Position.X));
        motion.SetProgress(1.7f, reverseAutomatically: false, isReverseMovement: true);
        Assert.Equal((true, 1f), (motion.IsReverse, motion.GetProgress()));
        motion.ResetMotion();
        Assert.Equal((false, 0f), (motion.IsReverse, motion.Transform.Position.X));
    }

    /// <summary>
    /// After 3 s the object is travelling towards -X but still faces +X unless flipped; the 90
    /// degree angle turns +X into -Z.
    /// </summary>
    [Theory]
    [InlineData("_flipWhenReversed: false", 1, 0)]
    [InlineData("_flipWhenReversed: true", -1, 0)]
    [InlineData("_orientationAngle: 90", 0, -1)]
    public void On_the_way_back_the_object_turns_around_only_if_asked(string fields, float x, float z)
    {
        using var stage = PointStage("_mode: PingPong, _orientation: Adapted, " + fields);
        stage.Run(3);

        AssertNear(new Vector3(x, 0, z), stage["Mover"].Transform.Forward);
    }

    /// <summary>
    /// The path is 8 long, so 0.25 to 0.75 runs from 2 to 6, and 4 units at speed 2 take 2 s. Local
    /// adds the route's x of 5, while Global keeps the mover's height of 1.
    /// </summary>
    [Theory]
    [InlineData("Global", 0, 1)]
    [InlineData("Local", 5, 0)]
    public void Path_motion_covers_its_stretch_at_its_speed(string space, float x, float y)
    {
        using var stage = PathStage($"_space: {space}, _startPoint: 0.25, _endPoint: 0.75, _durationType: Speed, _speed: 2");
        stage.Run(1);
        AssertNear(new Vector3(x + 4, y, 0), stage["Mover"].Transform.Position);
        Assert.Equal(2, stage.First<PathMotionController>().TotalDuration, 0.001f);

        stage.Run(2);
        AssertNear(new Vector3(x + 6, y, 0), stage["Mover"].Transform.Position);
    }

    /// <summary>
    /// The names must match in case. Starting at 0.25 brings the gate at 0.5 within the first 0.375
    /// s; starting at 0 does not.
    /// </summary>
    [Theory]
    [InlineData("Gate", "0", 0, 1)]
    [InlineData("gate", "0", 0, 0)]
    [InlineData("Gate", "0.25", 1, 1)]
    public void A_path_event_fires_the_motion_event_of_the_same_name(string name, string start, int early, int late)
    {
        using var stage = PathStage($"_startPoint: {start}, _events: [{{ _name: {name}, _trigger: Name, _event: [{{ call: Count }}] }}]");
        stage.Run(0.375f);
        Assert.Equal(early, stage.First<CallCounter>().Calls);
        stage.Run(1);
        Assert.Equal(late, stage.First<CallCounter>().Calls);
    }

    [Fact]
    public void Path_motion_allocates_nothing_and_survives_the_loss_of_its_path()
    {
        using var stage = PathStage("_mode: Loop, _orientation: Adapted, _events: [{ _name: Gate, _trigger: Name }]");
        var motion = stage.First<PathMotionController>();
        stage.Run(1.25f);
        Assert.Equal(0, Allocations.Of(() => motion.UpdateMotion(0.3f)));

        // With its path destroyed, the motion must hold the last place instead of throwing or
        // jumping.
        var place = motion.Transform.Position;
        EngineObject.DestroyNow(stage["Route"]);
        stage.Run(1);
        Assert.Equal(place, motion.Transform.Position);
    }

    /// <summary>
    /// With two dollar signs, doubled braces insert the fields and single braces stay part of the
    /// scene text.
    /// </summary>
    private static MotionStage PointStage(string fields) => new($$"""
        - name: Other
        - name: Mover
          components: [CallCounter, { type: PointMotionController, _executeOnStart: true, _duration: 2, _endPointOffset: [4, 0, 0], {{fields}} }]
        """);

    private static MotionStage PathStage(string fields) => new($$"""
        - name: Route
          active: false
          position: [5, 0, 0]
          components: [{ type: PathHandler, _points: [[0, 0, 0], [2, 0, 0], [6, 0, 0], [8, 0, 0]], _events: [{ _name: Gate, _normalizedTime: 0.5 }] }]
        - name: Mover
          position: [0, 1, 0]
          components: [CallCounter, { type: PathMotionController, _executeOnStart: true, _path: { at: ../Route }, {{fields}} }]
        """);
}
