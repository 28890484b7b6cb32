using System.Numerics;
using Korvex.Engine;
using Korvex.Quendel.Gameplay.MotionSystem;
using static Korvex.Quendel.Gameplay.MotionSystem.PathHandler.PathControlPointMode;
using static Korvex.Quendel.Tests.Motion.MotionStage;

namespace Korvex.Quendel.Tests.Motion;

public sealed class PathHandlerTests
{
    private const string TwoCurves = "_points: [[0, 0, 0], [0.25, 0, 0], [0.75, 0, 0], [1, 0, 0], [2, 0, 0], [3, 0, 0], [4, 0, 0]]";

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0.1f, 0.4f)]
    [InlineData(0.5f, 2)]
    [InlineData(1, 4)]
    [InlineData(7, 4)]
    public void Equal_times_cover_equal_lengths_across_curves(float time, float x)
    {
        using var stage = Stage(TwoCurves);

        AssertNear(new Vector3(x, 0, 5), stage.First<PathHandler>().GetPoint(time));
    }

    [Theory]
    [InlineData("_points: []", 0)]
    [InlineData("_points: [[1, 0, 0]]", 1)]
    [InlineData("_points: [[1, 0, 0], [1, 0, 0], [1, 0, 0], [1, 0, 0]]", 1)]
    [InlineData(TwoCurves + ", _segmentResolution: 0", 0)]
    public void A_path_without_length_gives_its_first_point_or_its_own_position(string fields, float x)
    {
        using var stage = Stage(fields);

        AssertNear(new Vector3(x, 0, 5), stage.First<PathHandler>().GetPoint(0.5f));
    }

    [Fact]
    public void A_global_path_ignores_its_object_and_is_sampled_by_parameter_too()
    {
        using var stage = Stage(TwoCurves + ", _space: Global");
        var path = stage.First<PathHandler>();

        AssertNear(new Vector3(2.5f, 0, 0), path.GetDynamicPoint(0.75f));
        AssertNear(new Vector3(3, 0, 0), path.GetVelocity(1));
        Assert.Equal(new Vector3(0, 0, 5), path.GetPoint(7));
    }

    [Theory]
    [InlineData(Mirrored, 2)]
    [InlineData(Aligned, 1)]
    public void Moving_a_handle_turns_the_opposite_one(PathHandler.PathControlPointMode mode, float length)
    {
        using var stage = Stage(TwoCurves);
        var path = stage.First<PathHandler>();
        path.SetMode(4, mode);

        path.AdjustPoint(2, new Vector3(1, 7, -2));
        Assert.Equal((new Vector3(1, 0, -2), new Vector3(1, 0, length)), (path.GetPoint(2), path.GetPoint(4)));

        path.AdjustPoint(3, new Vector3(2, 0, 0));
        Assert.Equal((new Vector3(2, 0, -2), new Vector3(2, 0, length)), (path.GetPoint(2), path.GetPoint(4)));
    }

    [Fact]
    public void Splitting_a_curve_keeps_its_shape()
    {
        using var stage = Stage("_points: [[0, 0, 0], [0, 0, 3], [4, 0, 2], [4, 0, 0]]");
        var path = stage.First<PathHandler>();
        var (early, late) = (path.GetDynamicPoint(0.2f), path.GetDynamicPoint(0.9f));

        Assert.Equal(3, path.InsertPoint(1));

        Assert.Equal([Aligned, Aligned, Aligned], path.GetModes());
        AssertNear(early, path.GetDynamicPoint(0.2f));
        AssertNear(late, path.GetDynamicPoint(0.9f));
    }

    [Fact]
    public void Extending_adds_a_unit_at_either_end_and_inverting_remeasures()
    {
        using var stage = Stage("_points: []");
        var path = stage.First<PathHandler>();
        path.Reset();

        Assert.Equal((6, 0), (path.InsertPoint(3), path.InsertPoint(-1)));
        path.InvertPathDirection();

        Assert.Equal([3, 2.5f, 2.5f, 2, 1.5f, 0.5f, 0, -0.5f, -0.5f, -1], path.GetPoints().Select(static point => point.X));
        Assert.Equal(4, path.GetModes().Count);
        Assert.Equal(4, path.GetSimplifiedLength(), 0.001f);
    }

    [Theory]
    [InlineData(0, new[] { 1f, 2, 3, 4 })]
    [InlineData(3, new[] { 0, 0.25f, 3, 4 })]
    [InlineData(6, new[] { 0, 0.25f, 0.75f, 1 })]
    public void Removing_a_joint_leaves_at_least_one_curve(int index, float[] remaining)
    {
        using var stage = Stage(TwoCurves);
        var path = stage.First<PathHandler>();

        path.RemoveCurve(1);
        path.RemoveCurve(index);
        path.RemoveCurve(0);

        Assert.Equal(remaining, path.GetPoints().Select(static point => point.X));
        Assert.Equal(2, path.GetModes().Count);
    }

    [Fact]
    public void A_copy_has_the_same_modes_and_is_resampled_only_on_request()
    {
        using var stage = Stage(TwoCurves + ", _modes: [Free, Aligned, Mirrored]");
        var copy = new SceneObject("Copy").AddComponent<PathHandler>();

        copy.CopyPath(stage.First<PathHandler>(), simplify: false);
        Assert.Equal([Free, Aligned, Mirrored], copy.GetModes());
        Assert.Equal(0, copy.SimplifiedPointCount);

        copy.CopyPath(copy, simplify: true);
        AssertNear(new Vector3(2, 0, 0), copy.GetPoint(0.5f));
    }

    [Theory]
    [InlineData(0.5f, 0.52f, 0.04f, false, true)]
    [InlineData(0.5f, 0.48f, -0.04f, true, true)]
    [InlineData(0.5f, 0.75f, 0.25f, false, false)]
    [InlineData(0, 0.25f, 0.25f, false, true)]
    [InlineData(1, 0.75f, -0.25f, true, true)]
    public void An_event_fires_when_a_step_crosses_it_unless_skipped(float at, float time, float delta, bool reverse, bool fires)
    {
        var pathEvent = new PathHandlerEvent { NormalizedTime = at };
        pathEvent.SkipNext();

        Assert.False(pathEvent.Invoke(time, delta, reverse));
        Assert.Equal(fires, pathEvent.Invoke(time, delta, reverse));
    }

    private static MotionStage Stage(string fields) => new($"- {{ position: [0, 0, 5], components: [{{ type: PathHandler, {fields} }}], name: Route }}");
}
