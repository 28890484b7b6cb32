/*
 * Feeds pointer, buttons and wheel to a test host and checks the camera rig after each frame.
 * Input only sets a state; it takes effect in the next Test.Run, so the order of the two matters
 * throughout. The pivot carries the place and the heading, the target below it the tilt and the
 * zoom. A stage begins in the diorama view, so tests of the building camera call Build first, then
 * Press, Swipe or Roll, and often Steps to measure what follows.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Input;
using Korvex.Engine.Terrain;
using Korvex.Landscape;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Tests.Scenario;

/// <summary>Moves the building camera over flat ground with simulated input.</summary>
public sealed class CameraTests : IDisposable
{
    private const float Frame = 1 / 60f;

    /// <summary>
    /// Every test has its own stage, so neither the camera's pose nor changed terrain carries over.
    /// </summary>
    private readonly ScenarioStage _stage = new();

    private TestHost Test => _stage.Test;

    private Vector3 Pivot => _stage.Pivot.Position;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(0)]
    [InlineData(20)] // over the edge of a cliff
    public void The_ground_sticks_to_the_finger(float cliff)
    {
        Build();
        // Only one tile is raised, and its rows 0 to 3 stay low, which makes the cliff's edge. The
        // new heights have to be announced with MarkChanged afterwards.
        var tile = _stage.Terrain.TopLeftQuadrant!.Data!;
        for (var x = 0; x <= TerrainData.Cells; x++)
            for (var z = 4; z <= TerrainData.Cells; z++)
                tile.Heights[x, z] = cliff;
        tile.MarkChanged();

        // From the cliff's top, past what lies behind it, down to the plain.
        Vector2[] way = [new(740, 726), new(600, 780), new(660, 560)];
        // The world point under the finger is taken before the press. From then on it must stay
        // within 1.5 pixels of the pointer.
        var held = GroundAt(way[0]);
        Assert.Equal(cliff, held.Y, 2);
        Press(way[0]);
        for (var i = 0; i < 40; i++)
        {
            // i / 20 picks the leg and the rest picks the share of it. Frame 19 ends exactly at
            // the second place, and frame 20 is 0.05 into the second leg.
            Test.Input.Pointer = Vector2.Lerp(way[i / 20], way[i / 20 + 1], (i % 20 + 1) / 20f);
            Test.Run(1, Frame);
            var shown = _stage.BuildCamera.WorldToScreen(held);
            Assert.InRange(Vector2.Distance(Test.Input.Pointer, new Vector2(shown.X, shown.Y)), 0, 1.5f);
        }

        // Without this the test could pass with a way too short to prove anything.
        Assert.True(Pivot.Length() > 10);
    }

    [Fact]
    public void After_a_swipe_the_camera_coasts_and_never_accelerates()
    {
        Build();
        // 14 pixels a frame are 840 pixels a second, and Swipe releases the finger while it still
        // moves.
        Swipe(new Vector2(800, 450), new Vector2(-14, 0), 12);
        var steps = Steps(60);

        Assert.True(steps[0] > 0.5f);
        // Each step may be at most as long as the one before, with 0.001 allowed for rounding.
        Assert.All(steps.Zip(steps.Skip(1)), static pair => Assert.True(pair.Second <= pair.First + 0.001f));
        Assert.True(steps[^1] < 0.01f);

        Swipe(new Vector2(800, 450), new Vector2(14, 0), 12);
        Press(new Vector2(800, 450));
        Assert.Equal(0, Steps(3).Max(), 3); // a touch stops it
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void Swipe_inertia_is_independent_of_the_frame_rate(int rate)
    {
        Build();
        var seconds = 1f / rate;
        var ways = new List<float>();
        // Both rounds move at 600 pixels a second for about 0.2 seconds: some 12 frames of 10
        // pixels at 60 frames a second, or 6 of 20 pixels at 30. Then both coast for 1.5 seconds.
        foreach (var frame in (float[])[Frame, seconds])
        {
            Press(new Vector2(800, 450));
            for (var i = 0; i < 0.2f / frame; i++)
            {
                Test.Input.Pointer += new Vector2(-600 * frame, 0);
                Test.Run(1, frame);
            }

            var released = Pivot;
            Test.Input.Release(MouseButton.Left);
            Test.Run((int)(1.5f / frame), frame);
            ways.Add(Vector3.Distance(released, Pivot));
            // Both rounds must start from the same place, or the edge of the area could shorten
            // the second one.
            _stage.Pivot.Position = Vector3.Zero;
        }

        Assert.True(ways[0] > 5);
        Assert.Equal(ways[0], ways[1], ways[0] * 0.1f);
    }

    [Fact]
    public void The_first_touch_keeps_the_start_pose()
    {
        Build();
        var (tilt, place) = (_stage.Target.LocalEuler.X, Pivot);

        Press(new Vector2(800, 450));
        Test.Input.Release(MouseButton.Left);
        // A second passes before the check, so a slow drift towards another pose would show as
        // well.
        Test.Run(60, Frame);

        Assert.Equal(tilt, _stage.Target.LocalEuler.X, 2);
        Assert.Equal(place, Pivot);
    }

    [Fact]
    public void The_camera_flies_over_mountains_and_not_through_them()
    {
        Build();
        // Zooming in fully brings the camera low, so that the mountains reach above it.
        Roll(40);
        var calm = _stage.BuildCamera.Transform.Position;
        foreach (var tile in _stage.Terrain.TerrainReferences)
        {
            for (var x = 0; x <= TerrainData.Cells; x++)
                for (var z = 0; z <= TerrainData.Cells; z++)
                    tile.Data!.Heights[x, z] = 60;
            tile.Data!.MarkChanged();
        }

        Test.Run(1, Frame);
        // The camera must be 5 to 15 above the ground after a single frame, without easing up
        // through the rock.
        Assert.InRange(_stage.BuildCamera.Transform.Position.Y, 65, 75);

        // Without ground the camera returns to its old height. The lift must therefore not be
        // stored in its pose.
        foreach (var tile in _stage.Terrain.TerrainReferences) tile.Owner.SetActive(false);
        Test.Run(1, Frame);
        Assert.Equal(calm.Y, _stage.BuildCamera.Transform.Position.Y, 2);
    }

    [Fact]
    public void Releasing_a_stationary_finger_causes_no_inertia()
    {
        Build();
        Press(new Vector2(800, 450));
        // The whole jump happens in the first of ten frames. The finger then rests for nine, in
        // which its speed must be forgotten.
        Test.Input.Pointer += new Vector2(200, 0);
        Test.Run(10, Frame);
        Test.Input.Release(MouseButton.Left);

        Assert.Equal(0, Steps(10).Max(), 3);
    }

    [Fact]
    public void At_the_edge_the_camera_stops_without_a_jump_and_comes_back_at_once()
    {
        Build();
        Press(new Vector2(800, 450));
        var last = Pivot;
        for (var i = 0; i < 60; i++)
        {
            Test.Input.Pointer += new Vector2(-12, 4);
            Test.Run(1, Frame);
            // The limit on each step catches a jump when the camera meets the edge at 50.
            Assert.InRange(Vector3.Distance(last, Pivot), 0, 3);
            Assert.InRange(MathF.Max(MathF.Abs(Pivot.X), MathF.Abs(Pivot.Z)), 0, 50.01f);
            last = Pivot;
        }

        Assert.InRange(MathF.Max(MathF.Abs(last.X), MathF.Abs(last.Z)), 49.9f, 50.01f);
        // The finger has pulled far past the edge by now. Turning back must move the camera at
        // once, without first undoing that surplus.
        Test.Input.Pointer += new Vector2(24, 0);
        Test.Run(1, Frame);
        Assert.True(Vector3.Distance(last, Pivot) > 0.5f);
    }

    [Fact]
    public void Zoom_and_tilt_reach_their_limits_together()
    {
        Build();
        Roll(40);
        // 40 notches are more than the range needs, so both values rest at their limits: zoom 0.45
        // with tilt 35, and after rolling back, zoom 2 with tilt 41. Rounding hides what is left
        // of the easing.
        Assert.Equal((0.45f, 35f), (MathF.Round(_stage.Target.LocalScale.Z, 3), MathF.Round(_stage.Target.LocalEuler.X, 2)));
        Roll(-80);
        Assert.Equal((2f, 41f), (MathF.Round(_stage.Target.LocalScale.Z, 3), MathF.Round(_stage.Target.LocalEuler.X, 2)));
    }

    [Fact]
    public void The_right_button_rotates_the_camera_with_inertia()
    {
        Build();
        Test.Input.Pointer = new Vector2(800, 450);
        Test.Input.Hold(MouseButton.Right);
        Test.Run(1, Frame);
        for (var i = 0; i < 20; i++)
        {
            Test.Input.Pointer += new Vector2(10, 0);
            Test.Run(1, Frame);
        }

        var turned = _stage.Pivot.Euler.Y;
        // 200 pixels turn the camera by about 50 degrees, a quarter of a degree each.
        Assert.InRange(turned, 48, 52);
        Test.Input.Release(MouseButton.Right);
        Test.Run(60, Frame);
        Assert.InRange(_stage.Pivot.Euler.Y, turned + 5, turned + 30);
    }

    [Fact]
    public void The_camera_rotates_while_the_wheel_is_still_zooming()
    {
        Build();
        Test.Input.Pointer = new Vector2(800, 450);
        Test.Input.Scroll(3);
        // Three frames are too few for the zoom to finish, so the rotation begins while it still
        // runs.
        Test.Run(3, Frame);

        Test.Input.Hold(MouseButton.Right);
        for (var i = 0; i < 20; i++)
        {
            // The frame runs before the pointer moves, so the last move is never seen. 19 moves of
            // 10 pixels give about 47 degrees.
            Test.Run(1, Frame);
            Test.Input.Pointer += new Vector2(10, 0);
        }

        Assert.InRange(_stage.Pivot.Euler.Y, 40, 52);
    }

    [Fact]
    public void In_the_diorama_one_finger_moves_nothing()
    {
        // Build is not called here, so the stage is still in the diorama view.
        Swipe(new Vector2(800, 450), new Vector2(-14, 0), 12);
        Assert.Equal(0, Steps(5).Max());
    }

    [Fact]
    public void An_interrupted_view_transition_leaves_the_cameras_in_place()
    {
        // The transition moves the building camera itself, so its own place is noted beforehand.
        // Interrupting it twice must not make a place in between the new resting place.
        var own = _stage.BuildCamera.Transform.LocalPosition;
        _stage.Views.SetViewMode(CameraViewMode.Build, true);
        Test.Run(20);
        Assert.NotEqual(own, _stage.BuildCamera.Transform.LocalPosition);

        _stage.Views.SetViewMode(CameraViewMode.Diorama, true);
        Test.Run(5);
        _stage.Views.SetViewMode(CameraViewMode.Build, true);
        Test.Run(100);

        Assert.Equal(own, _stage.BuildCamera.Transform.LocalPosition);
        Assert.Equal(30, _stage.BuildCamera.FieldOfView);
        Assert.Same(_stage.BuildCamera, Camera.Main);
        // The reader in the cache must report the same direction as the camera that is now in use.
        Assert.Equal(_stage.BuildCamera.Transform.Forward, DataReaders.Cache.Require<CameraDataReader>().GetForward());
        Assert.Empty(Test.Log.Errors);
    }

    [Fact]
    public void The_outline_shows_while_building()
    {
        var outline = Find.All<PegsAndString>().Single().Owner;
        Assert.False(outline.IsActive);
        Build();
        Assert.True(outline.IsActive);
    }

    [Fact]
    public void Moving_the_camera_allocates_nothing()
    {
        Build();
        // The press runs its frame before the measurement, which then covers dragging only.
        Press(new Vector2(800, 450));
        Assert.Equal(0, Allocations.Of(() => Drag(200)));
    }

    private void Drag(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            // X turns round every 20 frames and Y every 10, so the finger is back at its start
            // after 40. The drag can go on for any time without leaving the screen.
            Test.Input.Pointer += new Vector2(i % 40 < 20 ? 6 : -6, i % 20 < 10 ? 4 : -4);
            Test.Run(1, Frame);
        }
    }

    private void Build()
    {
        _stage.Views.SetViewMode(CameraViewMode.Build, false);
        // The view changes without a transition, but frames have to run before the camera can be
        // used.
        Test.Run(2);
    }

    private void Press(Vector2 place)
    {
        Test.Input.Pointer = place;
        Test.Input.Hold(MouseButton.Left);
        // The press must be seen at this place before the pointer moves on, or the drag would
        // start elsewhere.
        Test.Run(1, Frame);
    }

    private void Swipe(Vector2 from, Vector2 step, int frames)
    {
        Press(from);
        for (var i = 0; i < frames; i++)
        {
            Test.Input.Pointer += step;
            Test.Run(1, Frame);
        }

        // No frame runs after the release, so the first step measured by the caller is the first
        // one of coasting.
        Test.Input.Release(MouseButton.Left);
    }

    private void Roll(float notches)
    {
        Test.Input.Pointer = new Vector2(800, 450);
        Test.Input.Scroll(notches);
        // 120 frames are two seconds, in which the zoom settles.
        Test.Run(120, Frame);
    }

    private List<float> Steps(int frames)
    {
        var steps = new List<float>();
        var last = Pivot;
        for (var i = 0; i < frames; i++)
        {
            Test.Run(1, Frame);
            // Each entry is the way of one frame, not the distance from the start.
            steps.Add(Vector3.Distance(last, Pivot));
            last = Pivot;
        }

        return steps;
    }

    private Vector3 GroundAt(Vector2 pixel)
    {
        // A pixel that shows no ground fails here with its ray, instead of giving a meaningless
        // point to the test.
        Assert.True(TouchUtils.RayCastScreenToGroundPosition(pixel, _stage.BuildCamera, out var ground), $"{pixel} {_stage.BuildCamera.ScreenRay(pixel)}");
        return ground;
    }
}
