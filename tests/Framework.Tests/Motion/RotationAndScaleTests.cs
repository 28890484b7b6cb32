/*
 * Checks controllers that rotate or scale an object, turn it to a camera, or lock its transform.
 * Stage puts the tested component on a mover at the origin beside two cameras, and each test runs
 * simulated time before reading the transform. Rotation angles are compared with a tolerance of
 * one frame's turn at 90 degrees per second, since a motion may be a frame early or late.
 */
using System.Numerics;
using Korvex.Quendel.Gameplay.MotionSystem;
using static Korvex.Quendel.Tests.Motion.MotionStage;

namespace Korvex.Quendel.Tests.Motion;

public sealed class RotationAndScaleTests
{
    private const string Spin = "type: RotationController, _executeOnStart: true";
    private const string Scale = "type: ScaleController, _executeOnStart: true, _startScaleOffset: [1, 1, 1], _endScaleOffset: [2, 2, 2]";

    /// <summary>
    /// Five seconds at -90 give -450, which reads as 270. Accelerating over 2 s covers half of 180,
    /// and the third second adds 90, so the total is 180. A custom axis left unset gives no turn.
    /// </summary>
    [Theory]
    [InlineData("_speedInAngles: 90", 1, 90)]
    [InlineData("_speedInAngles: -90", 5, 270)]
    [InlineData("_speedInAngles: 90, _accelerationDuration: 2", 3, 180)]
    [InlineData("_speedInAngles: 90, _rotationCurve: ease", 0.5f, 15.47f)]
    [InlineData("_speedInAngles: 0", 1, 0)]
    [InlineData("_speedInAngles: 90, _rotationAxis: Custom", 1, 0)]
    public void A_rotation_reaches_its_angle_within_a_frame(string fields, float seconds, float angle)
    {
        using var stage = Stage($"{Spin}, {fields}");
        stage.Run(seconds);

        Assert.Equal(angle, stage["Mover"].Transform.Euler.Y, 90 * Frame);
    }

    [Theory]
    [InlineData("Local", 0, -1, 0)]
    [InlineData("Global", 1, 0, 0)]
    public void The_space_chooses_the_axis(string space, float x, float y, float z)
    {
        using var stage = Stage($"{Spin}, _speedInAngles: 90, _space: {space}");
        // The tilt lays the object's own up axis along +X. Turning about that sends forward to -Y,
        // while turning about the world's Y sends it to +X.
        stage["Mover"].Transform.Euler = new Vector3(0, 0, -90);
        stage.Run(1);

        AssertNear(new Vector3(x, y, z), stage["Mover"].Transform.Forward);
    }

    [Fact]
    public void Stopping_slows_down_and_does_not_restart_a_resting_object()
    {
        using var stage = Stage($"{Spin}, _speedInAngles: 90, _decelerationDuration: 1");
        var rotation = stage.First<RotationController>();
        stage.Run(1);

        // One second gives 90 degrees and slowing down over another adds 45. The second stop must
        // leave the object at 135 instead of starting a new slowdown.
        for (var stop = 0; stop < 2; stop++)
        {
            rotation.StopMotion();
            stage.Run(2);
            Assert.False(rotation.IsPlaying);
            Assert.Equal(135, rotation.Transform.Euler.Y, 90 * Frame);
        }
    }

    [Theory]
    [InlineData(90, "Clockwise")]
    [InlineData(-90, "CounterClockwise")]
    public void A_rotation_event_fires_once_per_lap(int speed, string direction)
    {
        using var stage = Stage($"{Spin}, _speedInAngles: {speed}, _events: [{{ _triggerAngle: 180, _direction: {direction}, _action: [{{ call: Count }}] }}]");

        // A lap takes 4 s and passes 180 at 2 s and 6 s. The running totals 1.9, 2.1, 5.9 and 6.1
        // s sit just before and after each pass.
        foreach (var (seconds, calls) in new[] { (1.9f, 0), (0.2f, 1), (3.8f, 1), (0.2f, 2) })
        {
            stage.Run(seconds);
            Assert.Equal(calls, stage.First<CallCounter>().Calls);
        }
    }

    /// <summary>
    /// RotateToCameraController aims at the camera's position: (4, 3, 0) has length 5, giving (0.8,
    /// 0.6, 0). CameraFacingHandler takes the camera's view direction, -X, unless told to use the
    /// distance vector. A factor of 0.5 stops halfway between +Z and -X.
    /// </summary>
    [Theory]
    [InlineData("type: RotateToCameraController", 0.8f, 0.6f, 0)]
    [InlineData("type: RotateToCameraController, _alignmentY: 1", -0.8f, -0.6f, 0)]
    [InlineData("type: RotateToCameraController, _cameraTag: Eye", 0, 1, 0)]
    [InlineData("type: RotateToCameraController, _updateBehaviour: Manual", 0, 0, 1)]
    [InlineData("type: CameraFacingHandler", -1, 0, 0)]
    [InlineData("type: CameraFacingHandler, _forwardAxis: NegativeZ", 1, 0, 0)]
    [InlineData("type: CameraFacingHandler, _forwardAxis: PositiveX", 0, 0, -1)]
    [InlineData("type: CameraFacingHandler, _rotationFactor: 0.5", -0.707f, 0, 0.707f)]
    [InlineData("type: CameraFacingHandler, _useDistanceVector: true, _setYDistanceToZero: true", 1, 0, 0)]
    public void An_object_turns_to_the_camera(string component, float x, float y, float z)
    {
        using var stage = Stage(component);
        stage.Run(Frame);

        AssertNear(new Vector3(x, y, z), stage["Mover"].Transform.Forward);
    }

    [Fact]
    public void Locks_undo_the_motion_of_the_same_frame()
    {
        using var stage = new MotionStage($$"""
            - name: Mover
              components:
              - { type: PositionLockHandler, _freezeY: true, _staticYPosition: 2 }
              - { type: RotationLockHandler, _lockOnAwake: false }
              - ScaleLockHandler
              - { type: PointMotionController, _executeOnStart: true, _endPointOffset: [4, 4, 4] }
              - { {{Spin}}, _speedInAngles: 90 }
              - { {{Scale}} }
            """);
        stage.Run(0.5f);
        // Locked at 0.5 s, the rotation stays at 45 degrees although the spin would reach 90. The
        // position and scale locks hold from the start, so only y and the scale are kept from
        // moving.
        stage.First<RotationLockHandler>().Lock(true);
        stage.Run(0.5f);

        var transform = stage["Mover"].Transform;
        Assert.Equal((new Vector3(4, 2, 4), Vector3.One), (transform.Position, transform.LocalScale));
        Assert.Equal(45, transform.Euler.Y, 0.1f);
    }

    /// <summary>
    /// The scale runs from 1 to 2 in one second. Its distance is the vector length 1.732, so speed
    /// 0.866 needs 2 s and is halfway after one. With Self, the object's scale of 1 plus the offset
    /// of 1 already equals the end, 2.
    /// </summary>
    [Theory]
    [InlineData("_mode: Pulsate", 1.25f, 1.75f, 1.75f)]
    [InlineData("_mode: Loop", 1.25f, 1.25f, 1.25f)]
    [InlineData("_mode: Once", 1.25f, 2, 2)]
    [InlineData("_durationType: Speed, _speed: 0.866", 1, 1.5f, 1.5f)]
    [InlineData("_durationType: Speed, _speed: 0", 1, 1, 1)]
    [InlineData("_curvedScaling: true, _curvedScalingHeight: 0.5", 0.5f, 1.5f, 2)]
    [InlineData("_scalingCurveType: PerAxis, _scalingCurveY: fall", 0.25f, 1.25f, 1.75f)]
    [InlineData("_startScaleType: Self", 0.25f, 2, 2)]
    public void Scaling_follows_its_mode_and_curves(string fields, float seconds, float width, float height)
    {
        using var stage = Stage($"{Scale}, {fields}");
        stage.Run(seconds);

        AssertNear(new Vector3(width, height, width), stage["Mover"].Transform.LocalScale);
    }

    [Fact]
    public void Scaling_reverses_from_a_set_progress_and_fires_its_event_both_ways()
    {
        using var stage = Stage($"{Scale}, _events: [{{ _time: 0.3, _event: [{{ call: Count }}] }}]");
        var scaling = stage.First<ScaleController>();
        stage.Run(0.75f);

        // The event at 0.3 has fired once going up. Going back from 0.5 passes it again after 0.2
        // s and ends at scale 1 after 0.5 s, hence two calls.
        scaling.SetProgress(0.5f, reverseAutomatically: true, isReverseMovement: false);
        stage.Run(1);

        Assert.Equal((false, Vector3.One, 2), (scaling.IsPlaying, scaling.Transform.LocalScale, stage.First<CallCounter>().Calls));
    }

    private static MotionStage Stage(string component) => new($$"""
        - { name: Main, position: [4, 3, 0], rotation: [0, -90, 0], components: [{ type: Camera, _isMain: true }] }
        - { name: Above, tag: Eye, position: [0, 9, 0], components: [Camera] }
        - { name: Mover, components: [CallCounter, { {{component}} }] }
        """);
}
