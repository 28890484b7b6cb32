/*
 * Generates fences from a FenceAsset in the entity world and checks the number, place, stretch,
 * heading, mesh and detail level of their pieces. A test describes the asset with Fill, Corners or
 * Repeating and then calls Generate, which creates the fence entity, adds its corners and runs the
 * host, whose systems attach the pieces as children. To rebuild a fence, a test changes its
 * components and calls Regenerate, which tags it and runs the host again. Asset and world are
 * shared within a test, so settings must be made before the run that uses them.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Entities;
using Korvex.Engine.Graphics;
using Korvex.Engine.Physics;
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Logging;
using Korvex.Utilities.Scenario.Fence;

namespace Korvex.Vantor.Tests.Scenario.Scenery;

public sealed class FenceTests : IDisposable
{
    // The first draws of 32-bit xorshift (13, 17, 5) from the seed 12345, computed outside this code.
    private static readonly float[] _draws = [0.776939f, 0.395173f, 0.65577f, 0.455296f, 0.167368f, 0.764527f, 0.997839f, 0.857029f];

    private readonly TestHost _host = new();
    private readonly FenceAsset _asset = new FenceAsset().With(("_material", new Material(new Shader("Test", ""))));

    /// <summary>
    /// Raised by a test that provokes errors on purpose; Dispose fails the test on a different
    /// count.
    /// </summary>
    private int _expectedErrors;

    private static EntityWorld World => EntityWorld.Default;

    public void Dispose()
    {
        // Copied before the host and its log are disposed, and asserted last so that a wrong count
        // cannot keep the host alive.
        var errors = _host.Log.Errors.ToList();
        _host.Dispose();
        Assert.Equal(_expectedErrors, errors.Count);
    }

    /// <summary>
    /// Each edge of 10 takes three pieces of 3, stretched by 10 / 9 = 1.11, which makes twelve
    /// round the square.
    /// </summary>
    [Fact]
    public void A_square_gets_three_stretched_pieces_an_edge_however_often_it_is_generated()
    {
        _asset.With(("_lodLevels", new List<float> { 300 }));
        Fill(("_referenceLength", 3f));
        var fence = Generate(Corner(0, 0), Corner(10, 0), Corner(10, 10), Corner(0, 10));
        var first = Pieces(fence);
        var entities = World.Count;

        Regenerate(fence);

        // The same count with none of the first pieces left shows that they were replaced, not
        // reused or added to.
        Assert.Equal(entities, World.Count);
        Assert.DoesNotContain(first, World.Exists);
        Assert.False(World.Has<GenerateFenceTag>(fence));
        var pieces = Transforms(fence);
        Assert.Equal(12, pieces.Count);
        Assert.All(pieces, static piece => Assert.Equal(1.11f, piece.Scale.Z, 0.005f));
        for (var i = 0; i < 12; i++)
        {
            // The far end of each piece must meet the start of the next. The remainder leads from
            // the last piece back to the first and so checks the closing edge too.
            var end = pieces[i].Position + Vector3.Transform(Vector3.UnitZ * 3 * pieces[i].Scale.Z, pieces[i].Rotation);
            Assert.Equal(0, Vector3.Distance(end, pieces[(i + 1) % 12].Position), 0.001f);
        }
    }

    /// <summary>
    /// With stretch one piece spans the edge: 10 / 3 = 3.333. Without it the count is the rounded
    /// quotient, but at least one, and the pieces are scaled to fit: 10 / 4 gives 2 pieces at 10 /
    /// 8 = 1.25, and 10 / 40 gives 1 at 0.25. A reference length of zero yields nothing instead of
    /// a division by zero.
    /// </summary>
    [Theory]
    [InlineData(3, true, 1, 3.333f)]
    [InlineData(4, false, 2, 1.25f)] // 2.5 rounds to even
    [InlineData(40, false, 1, 0.25f)]
    [InlineData(0, false, 0, 0)]
    [InlineData(0, true, 0, 0)]
    public void An_edge_is_filled_by_its_reference_length(float reference, bool stretch, int count, float scale)
    {
        Fill(("_referenceLength", reference), ("_stretch", stretch));

        var pieces = Transforms(Generate(Corner(0, 0), Corner(10, 0, isHole: true)));

        Assert.Equal(count, pieces.Count);
        Assert.All(pieces, piece => Assert.Equal(scale, piece.Scale.Z, 0.001f));
    }

    /// <summary>
    /// The caps are 1 long, the depth of the test mesh, so the fill has the 8 between them: two
    /// pieces of 4 at 1 and 5. The far level has no start cap but keeps the gap. The second edge is
    /// 2 long, which the caps would use up, and gets nothing.
    /// </summary>
    [Fact]
    public void Caps_take_the_ends_of_an_edge_on_the_levels_that_have_them()
    {
        Fill(("_meshes", Meshes("Near", "Far")), ("_referenceLength", 4f), ("_useCapMeshes", true),
            ("_capStartMeshes", Meshes("Start")), ("_capEndMeshes", Meshes("End", "EndFar")));

        // The second edge is no longer than its caps.
        var fence = Generate(Corner(0, 0), Corner(10, 0), Corner(12, 0, isHole: true));

        Assert.Equal(
            [("Near", 1f), ("Near", 5f), ("Start", 1f), ("End", 9f), ("Far", 1f), ("Far", 5f), ("EndFar", 9f)],
            Pieces(fence).Select(static piece => (World.Get<RenderMesh>(piece).Mesh.Name, World.Get<EntityTransform>(piece).Position.X)));
    }

    /// <summary>
    /// The pieces stand between the ends, one fewer than the distances that fit: 10 / 2 = 5 gives
    /// four. A distance of 7 fits once and gives none, although 7 itself lies on the edge.
    /// </summary>
    [Theory]
    [InlineData(2, new[] { 2f, 4, 6, 8 })]
    [InlineData(7, new float[0])]
    [InlineData(0, new float[0])]
    public void Repeating_pieces_leave_out_the_ends(float distance, float[] expected)
    {
        Repeating(("_distance", distance));

        var pieces = Transforms(Generate(Corner(0, 0), Corner(10, 0, isHole: true)));

        Assert.Equal(expected, pieces.Select(static piece => MathF.Round(piece.Position.X, 3)));
    }

    /// <summary>
    /// Each place uses two numbers, first for yaw and then for position, and the second edge
    /// carries on where the first stopped. For the first place at randomness 0.1 the yaw is
    /// (0.776939 * 360 - 180) * 0.1 = 9.97 degrees and the position 3 + (0.395173 - 0.5) * 1.5 =
    /// 2.843. At randomness 0 the yaw number is still drawn, or the positions would shift.
    /// </summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(0)]
    public void Repeating_pieces_take_yaw_then_position_from_one_random_sequence_across_edges(float randomness)
    {
        Repeating(("_meshes", Meshes("Near", "Far")), ("_distance", 3f), ("_distanceVariation", 0.5f), ("_rotationRandomness", randomness));
        var fence = Generate(Corner(0, 0), Corner(0, 9), Corner(0, 18, isHole: true));

        World.Set(fence, World.Get<RepeatingObjectComponent>(fence) with { InitialRandomSeed = 12345 });
        Regenerate(fence);

        // Two places on each edge of 9, the second edge starting at 9.
        float[] places = [3, 6, 12, 15];
        var pieces = Transforms(fence);
        Assert.Equal(8, pieces.Count);
        for (var i = 0; i < places.Length; i++)
        {
            // The two detail levels of a place share one transform, so the levels draw no numbers
            // of their own.
            Assert.Equal(pieces[2 * i], pieces[2 * i + 1]);
            Assert.Equal((_draws[2 * i] * 360 - 180) * randomness, Heading(pieces[2 * i]), 0.01f);
            Assert.Equal(places[i] + (_draws[2 * i + 1] - 0.5f) * 1.5f, pieces[2 * i].Position.Z, 0.001f);
        }
    }

    /// <summary>
    /// The first corner has no edge on either side, since both it and the last corner are holes. It
    /// gets no piece and draws no number, so the next corner starts with the first draw. The others
    /// head along their only edge at the ends (0 and 90 degrees) and halfway between both edges in
    /// the middle (45).
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.1f)]
    public void Corners_turn_between_their_edges_and_a_lone_one_consumes_no_random_number(float randomness)
    {
        Corners(("_rotationRandomness", randomness));
        var fence = Generate(Corner(50, 50, isHole: true), Corner(0, 0), Corner(0, 10), Corner(10, 10, isHole: true));

        World.Set(fence, World.Get<CornerObjectComponent>(fence) with { InitialRandomSeed = 12345 });
        Regenerate(fence);

        var pieces = Transforms(fence);
        Assert.Equal(3, pieces.Count);
        for (var i = 0; i < 3; i++) Assert.Equal(45 * i + (_draws[i] * 360 - 180) * randomness, Heading(pieces[i]), 0.01f);
    }

    /// <summary>
    /// Xorshift started from zero yields nothing but zeros, so the seed needs a substitute.
    /// </summary>
    [Fact]
    public void Seed_zero_counts_as_one()
    {
        Repeating(("_distanceVariation", 0.5f), ("_rotationRandomness", 1f));
        var fence = Generate(Corner(0, 0), Corner(10, 0));

        Assert.Equal(WithSeed(1), WithSeed(0));
        // Shows that the seed matters at all, without which the equality above would mean little.
        Assert.NotEqual(WithSeed(1), WithSeed(2));

        List<EntityTransform> WithSeed(uint seed)
        {
            World.Set(fence, World.Get<RepeatingObjectComponent>(fence) with { InitialRandomSeed = seed });
            Regenerate(fence);
            return Transforms(fence);
        }
    }

    /// <summary>
    /// The doubled corner makes an edge of length zero that has no direction. The real edge of 10
    /// gives two fill pieces and one repeating piece, and all three corners get a post, the doubled
    /// ones included.
    /// </summary>
    [Fact]
    public void Edges_without_length_are_skipped()
    {
        Fill(("_referenceLength", 5f));
        Corners(("_rotationMode", FenceCornerObject.RotationMode.Static), ("_rotationStaticDirection", MathF.PI / 2));
        Repeating(("_distance", 5f));

        var doubled = Transforms(Generate(Corner(0, 0), Corner(0, 0), Corner(10, 0, isHole: true)));

        Assert.Equal(2 + 3 + 1, doubled.Count);
        Assert.All(doubled, static piece => Assert.Equal(90, Heading(piece), 0.01f));
        // A single corner that is not a hole has only an edge to itself, and still gets its post.
        Assert.Single(Pieces(Generate(Corner(3, 3))));
        Assert.Empty(Pieces(Generate()));
    }

    /// <summary>
    /// Level n ends at the nth distance: 15 is below 20 and draws the first, 25 the second, 55 the
    /// fifth. A part without a mesh on the level is left out and does not fall back to another
    /// level.
    /// </summary>
    [Theory]
    [InlineData(15, "Fill0 Post0")]
    [InlineData(25, "Post1")] // the fill has no mesh on this level
    [InlineData(35, "Fill2")] // the posts have only two levels
    [InlineData(55, "Fill4")] // from the second group of distances
    [InlineData(65, "")] // beyond the last distance, though the fill has a sixth mesh
    public void The_camera_draws_the_level_for_its_distance_from_the_centre(float distance, string expected)
    {
        Quality.Set(Quality.High);
        _asset.With(("_lodLevels", new List<float> { 20, 30, 40, 50, 60 }));
        Fill(("_meshes", Meshes("Fill0", null, "Fill2", "Fill3", "Fill4", "Fill5")));
        Corners(("_meshes", Meshes("Post0", "Post1")));
        Generate(Corner(96, 100), Corner(104, 100));
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        // Divided by the detail factor, which scales the distances, so that the rows hold whatever
        // factor the quality has.
        camera.Transform.Position = new Vector3(100, 2, 100 - distance / Quality.Current.DetailFactor);
        _host.Run();

        var drawn = CameraList.Current.ViewOf(camera)!.List.Opaque;

        Assert.Equal(expected, string.Join(' ', drawn.Select(static item => item.Mesh.Name).Order()));
    }

    /// <summary>
    /// Ten distances and ten meshes are given. Each piece's mask has the one bit of its level, up
    /// to 128 for the eighth, and the second group of distances ends at 80.
    /// </summary>
    [Fact]
    public void Only_eight_levels_are_used()
    {
        _asset.With(("_lodLevels", Enumerable.Range(1, 10).Select(static i => i * 10f).ToList()));
        Fill(("_meshes", Meshes([.. Enumerable.Range(0, 10).Select(static i => $"Fill{i}")])), ("_stretch", true));

        var fence = Generate(Corner(0, 0), Corner(10, 0, isHole: true));

        Assert.Equal([1, 2, 4, 8, 16, 32, 64, 128], Pieces(fence).Select(static piece => World.Get<EntityDetail>(piece).Mask));
        Assert.Equal(new Vector4(50, 60, 70, 80), World.Get<FenceInfo>(fence).LodDistances2);
    }

    /// <summary>
    /// The fence stands at 5 and its corners at 3, yet the piece lies at height 0. Its bounds run
    /// from 3 to 11 and so include the sum of 8, far above the mesh's own 0 to 1.
    /// </summary>
    [Fact]
    public void With_terrain_height_pieces_stay_at_zero_and_their_bounds_move_up()
    {
        _asset.With(("_useTerrainHeight", true));
        Fill(("_stretch", true));
        var fence = _asset.CreateEntity(World, new Vector3(1, 5, 2), Quaternion.Identity, Layers.Scenery);
        World.Get<EntityBuffer<FenceShapeCorners>>(fence).AddRange([new(new Vector3(0, 3, 0), false), new(new Vector3(0, 3, 1), true)]);
        _host.Run();

        Assert.Equal(new Vector3(1, 0, 2), World.Get<LocalToWorld>(Pieces(fence).Single()).Position);
        var bounds = DrawnWorld.Current.BoundsOf(0);
        Assert.Equal((3, 11), (bounds.Min.Y, bounds.Max.Y));
    }

    /// <summary>
    /// Two corners without a hole make two edges, there and back, so a fence has two fill pieces
    /// and two posts. Switching the posts off leaves two.
    /// </summary>
    [Fact]
    public void An_edited_asset_regenerates_its_own_fences_only()
    {
        Fill(("_stretch", true));
        Corners();
        var fences = new[] { Generate(Corner(0, 0), Corner(5, 0)), Generate(Corner(0, 9), Corner(5, 9)) };
        var foreign = Generate(Corner(0, 20), Corner(5, 20));
        // Another asset id detaches this fence from the edited asset; it must keep its four pieces
        // even when an update for that id is requested.
        World.Set(foreign, World.Get<FenceInfo>(foreign) with { AssetId = 7 });

        _asset.With(("_hasCornerObject", false)).UpdateEntities();
        World.System<GenerateFenceJobSystem>().UpdateAsset(7);
        _host.Run();

        Assert.All(fences, static fence => Assert.Equal(2, Pieces(fence).Count));
        Assert.Equal(4, Pieces(foreign).Count);
    }

    [Fact]
    public void In_edit_mode_the_fence_follows_its_controls_and_goes_with_its_object()
    {
        Corners();
        var owner = new SceneObject("Fence");
        // Kept inactive until the fields are set, so that the generator does not start without its
        // asset.
        owner.SetActive(false);
        owner.AddComponent<FenceGenerator>().With(("_fenceAsset", _asset), ("_isEditMode", true));
        owner.SetActive(true);
        _host.Run(2);

        owner.FindChild("PositionControl 2")!.Transform.LocalPosition = new Vector3(30, 4, -10);
        _host.Run();

        var fences = new List<Entity>();
        World.Query(typeof(FenceInfo)).CopyTo(fences);
        // Single shows that no second fence was left behind by the move. The control's height of 4
        // is dropped, and its number is the index of the corner, counted from zero.
        Assert.Equal(new Vector3(30, 0, -10), Transforms(fences.Single())[2].Position);
        EngineObject.DestroyNow(owner);
        Assert.Equal(0, World.Count);
    }

    [Fact]
    public void Too_many_levels_and_a_generator_without_an_asset_are_reported()
    {
        // Lets the library's messages reach the host's log, where they are searched below.
        QuendelContainer.Bind<ILogger>(new ConsoleLogger());
        // One error for the ten levels and one for the generator without an asset.
        _expectedErrors = 2;

        var meshes = MeshIdContainer.GetMeshContainer(World, Meshes([.. Enumerable.Repeat("Level", 10)]));
        new SceneObject("Fence").AddComponent<FenceGenerator>();

        Assert.Equal((8, 7, 0), (meshes.MeshCount, meshes[7], World.Count));
        Assert.Contains(_host.Log.Lines, static line => line.Text.Contains("More than 8 LODs. Clamping."));
        Assert.Contains(_host.Log.Lines, static line => line.Text.Contains("Cannot create Fence-Entity: Asset is NULL"));
    }

    /// <summary>
    /// A hole leaves out the edge that starts at this corner. On the last corner that is the
    /// closing edge back to the first, which keeps the fence open.
    /// </summary>
    private static FenceShapeCorners Corner(float x, float z, bool isHole = false) => new(new Vector3(x, 0, z), isHole);

    /// <summary>
    /// Makes one triangle a mesh, reaching 1 along each axis, and names it so that a test can
    /// recognise its piece. A null name keeps the level but gives it no mesh.
    /// </summary>
    private static List<Mesh?> Meshes(params string?[] names) =>
        [.. names.Select(static name => name is null ? null : new Mesh { Name = name, Positions = [new(0), new(1), new(0, 1, 0)], Parts = [[0, 1, 2]] })];

    /// <summary>
    /// A fence that got no pieces may lack the Children component, so that case gives an empty
    /// list.
    /// </summary>
    private static List<Entity> Pieces(Entity fence) => World.Has<Children>(fence) ? [.. World.Get<Children>(fence).Entities] : [];

    private static List<EntityTransform> Transforms(Entity fence) => Pieces(fence).ConvertAll(static piece => World.Get<EntityTransform>(piece));

    private static float Heading(EntityTransform piece) => Vectors.Heading(Vector3.Transform(Vector3.UnitZ, piece.Rotation));

    /// <summary>
    /// Replaces the whole fill object. The given fields follow the default mesh and are set in
    /// order, so a test's own _meshes win; Corners and Repeating work alike.
    /// </summary>
    private void Fill(params (string, object?)[] fields) =>
        _asset.With(("_hasFillObject", true), ("_fenceFillObject", new FenceFillObject().With([("_meshes", Meshes("Fill")), .. fields])));

    private void Corners(params (string, object?)[] fields) =>
        _asset.With(("_hasCornerObject", true), ("_fenceCornerObject", new FenceCornerObject().With([("_meshes", Meshes("Corner")), .. fields])));

    private void Repeating(params (string, object?)[] fields) =>
        _asset.With(("_hasRepeatingObject", true), ("_fenceRepeatingObject", new FenceRepeatingObject().With([("_meshes", Meshes("Post")), .. fields])));

    private Entity Generate(params FenceShapeCorners[] corners)
    {
        var fence = _asset.CreateEntity(World, Vector3.Zero, Quaternion.Identity, Layers.Scenery);
        // The corners have to be in the buffer before the host runs, since that run builds the
        // pieces.
        World.Get<EntityBuffer<FenceShapeCorners>>(fence).AddRange(corners);
        _host.Run();
        return fence;
    }

    private void Regenerate(Entity fence)
    {
        // The tag requests the rebuild and is gone after the run, so it is set anew each time.
        World.Set<GenerateFenceTag>(fence);
        _host.Run();
    }
}
