/*
 * Checks the meshes that join roads: which kind of junction a set of arms gives, where the arms
 * end, and whether the drawn surfaces meet the road strips. Most tests write the arms as text,
 * which Arms parses and Show builds into a pooled junction at _center. As a mesh is shared and
 * bent into place only when drawn, Deform repeats the shader's work on the processor, and
 * AssertSeamless compares the result with the edges of a strip. Other tests cover how meshes and
 * pooled junctions are shared, reused and released.
 */
using System.Numerics;
using System.Reflection;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Utilities.Scenario.Roads;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Graph;
using static Korvex.Vantor.Tests.Roads.RoadScene;

namespace Korvex.Vantor.Tests.Roads;

/// <summary>Arms are written as the initial of a road type and a heading in degrees, such as "S0 L90".</summary>
public sealed class JunctionTests : IDisposable
{
    /// <summary>
    /// Away from the origin, so that a mix-up of local and world positions shows.
    /// </summary>
    private static readonly Vector3 _center = At(40, -25);

    private readonly RoadScene _scene = new();

    public void Dispose() => _scene.Dispose();

    /// <summary>
    /// With three arms the road types matter: T needs a different road joining two equal ones that
    /// run nearly straight. Three equal roads give Y, and so does S0 S100 L230, whose two streets
    /// are only 100 degrees apart. Four arms give X whatever their types, and five are not
    /// supported.
    /// </summary>
    [Theory]
    [InlineData("S0", "End-Node")]
    [InlineData("S0 S118", "I-Node")]
    [InlineData("S0 L116", "L-Node")]
    [InlineData("S0 S90 S180", "Y-Node")]
    [InlineData("S0 L90 S180", "T-Node")]
    [InlineData("S0 S100 L230", "Y-Node")]
    [InlineData("S0 S90 F180 L270", "X-Node")]
    [InlineData("S0 S70 S140 S210 S280", "Invalid-Node")]
    public void Arms_decide_the_kind_of_junction(string arms, string name) => Assert.Equal(name, Show(arms).Name);

    /// <summary>
    /// Distances run from the centre of the junction. D is not a known letter, so Arms gives it a
    /// default RoadConfig, 22 wide; 13 is half of that plus 2. For S10 S70 the value equals 7 /
    /// tan(30°), with half the angle between the arms. In the last row each arm clears the other's
    /// road: the lane stops at 7, the street at 5.5.
    /// </summary>
    [Theory]
    [InlineData("S40", 0f)]
    [InlineData("D0 D180", 13f, 13f)]
    [InlineData("S10 S70", 12.12f, 12.12f)]
    [InlineData("F90 S0 S180", 7f, 7f, 7f)]
    [InlineData("L180 S0", 7f, 5.5f)]
    public void Anchors_clear_the_neighbouring_roads_in_the_order_they_were_given(string arms, params float[] distances)
    {
        var given = Arms(arms);

        var anchors = VisualNode.ComputeAnchors(given);

        for (var i = 0; i < given.Length; i++) AssertNear(given[i].Direction * distances[i], anchors[i]);
    }

    /// <summary>
    /// Each question mark stands for all four road types, so a layout with four arms is checked in
    /// 256 combinations.
    /// </summary>
    [Theory]
    [InlineData("?20")]
    [InlineData("?0 ?160")]
    [InlineData("?0 ?90")]
    [InlineData("?50 ?20")]
    [InlineData("?0 ?90 ?180")]
    [InlineData("?0 ?35 ?200")]
    [InlineData("?0 ?50 ?170 ?260")]
    public void Every_surface_of_a_strip_continues_into_the_junction_for_all_road_types(string layout)
    {
        // One instance serves all combinations, so each build also has to replace what the
        // previous one left behind.
        var instance = _scene.Instancer.GetNodeInstance();
        foreach (var text in Combinations(layout))
        {
            var arms = Arms(text);
            var (_, anchors) = VisualNode.CreateNodeObject(_center, arms, instance, 4);

            // As on a curved road, the strips end beside their anchors and at a slant.
            var ends = arms.Select((arm, i) => new ArmEnd(_center + anchors[i] + At(0.3f, -0.2f), Vectors.Normalize(arm.Direction + At(0.05f, 0.05f)))).ToArray();
            // Moves the arms from the computed anchors to the actual ends of the strips; Deform
            // has to come after it to see the fitted shape.
            instance.FitArms(ends);

            var drawn = Deform(instance);
            // A vertex outside the bounds could make the junction vanish at the edge of the view,
            // since the engine would judge it by bounds that are too small.
            Assert.All(drawn, vertex => Assert.True(instance.GetComponent<MeshRenderer>()!.Bounds.Contains(vertex), $"{text}: {vertex} is outside the bounds"));
            for (var i = 0; i < arms.Length; i++) AssertSeamless(text, arms[i].Type!, ends[i], drawn);
        }
    }

    [Fact]
    public void The_kerb_opposite_a_side_road_stays_straight()
    {
        // The side road leaves towards negative z, so the opposite sidewalk lies at positive z,
        // from 3.5 to 5. The limit of 3.6 passes its inner edge, and what remains is the outer
        // edge, which must not bulge.
        var beyondCenterLine = Deform(Show("S90 S270 S180")).Select(static vertex => vertex.Z - _center.Z).Where(static z => z > 3.6f);

        Assert.All(beyondCenterLine, static z => Assert.Equal(5, z, 0.01f));
    }

    /// <summary>Counted by the bars' upper faces; a bar that faces down would not be drawn.</summary>
    [Theory]
    [InlineData("S0 S90 S180", 3 * 6)]
    [InlineData("S0 L90 S180", 2 * 6 + 4)]
    [InlineData("S0 F90 S180", 0)]
    [InlineData("L0 S90 L180", 0)]
    public void Streets_get_a_zebra_crossing_on_each_arm_except_where_a_path_joins(string arms, int bars)
    {
        var mesh = Show(arms).GetComponent<MeshRenderer>()!.Mesh!;
        var paint = _scene.Road("Street").Texture!.SolidStripeUv;

        // A triangle belongs to the paint when all three corners take their colour from the solid
        // stripe of the road texture. Each bar's upper face is two triangles, hence twice the
        // number of bars below; a street arm has six bars and the lane arm four.
        var painted = mesh.Parts[0].Chunk(3).Where(t => t.All(vertex => mesh.Uv0[vertex].X >= paint.X && mesh.Uv0[vertex].X <= paint.Y)).ToList();

        Assert.Equal(2 * bars, painted.Count);
        Assert.All(painted, t => Assert.True(Vector3.Cross(mesh.Positions[t[1]] - mesh.Positions[t[0]], mesh.Positions[t[2]] - mesh.Positions[t[0]]).Y > 0));
    }

    [Fact]
    public void Junctions_of_one_kind_share_a_mesh_until_the_last_is_gone()
    {
        // The arms differ in order and angle, but both are two streets with a lane between them
        // and therefore of one kind.
        var first = Show("S0 L90 S180");
        var second = Show("L10 S90 S260");
        var registry = NodeInstanceRegistry.Instance;
        var mesh = first.GetComponent<MeshRenderer>()!.Mesh!;
        Assert.Same(mesh, second.GetComponent<MeshRenderer>()!.Mesh);

        // Rebuilding a junction as the same kind must leave its hold on the mesh counted once. A
        // hold lost here would destroy the mesh when the first junction goes; one too many would
        // keep it alive after the last.
        VisualNode.CreateNodeObject(_center, Arms("S0 L80 S170"), second, 4);
        first.Node = null;
        _scene.Host.Run();
        Assert.Equal((false, "Empty-Node", false), (mesh.IsDestroyed, first.Name, first.Owner.IsActive));

        EngineObject.Destroy(second.Owner);
        // The extra frame gives the destruction time to pass from the object to the mesh. With the
        // last mesh gone the registry itself is given up, and the next access makes a new one.
        _scene.Host.Run(2);
        Assert.True(mesh.IsDestroyed);
        Assert.NotSame(registry, NodeInstanceRegistry.Instance);
    }

    [Fact]
    public void A_generated_road_end_gives_way_to_the_authored_piece_which_is_never_destroyed()
    {
        // The generated mesh is shown at once and stands in until the authored one has loaded, so
        // it has to be read before any frame runs.
        var end = Show("L90");
        var renderer = end.GetComponent<MeshRenderer>()!;
        var generated = renderer.Mesh!;

        _scene.Host.RunUntil(() => renderer.Mesh != generated);
        // Heading 90 is positive x. The authored piece faces against its arm, and its edge lies at
        // the centre itself, which is why the expected end is _center with no anchor added.
        AssertNear(At(-1, 0), end.Transform.Forward);
        AssertSeamless("authored", _scene.Road("Lane"), new ArmEnd(_center, At(1, 0)), Deform(end));
        var authored = renderer.Mesh!;
        end.Node = null;
        _scene.Host.Run(2);

        // Only the generated mesh belongs to the junction. The authored one is shared content, and
        // the next lane end has to get it straight away, with no frames run in between.
        Assert.Equal((true, false), (generated.IsDestroyed, authored.IsDestroyed));
        Assert.Same(authored, Show("L0").GetComponent<MeshRenderer>()!.Mesh);
        Assert.Empty(_scene.Errors);
    }

    [Fact]
    public void A_sidewalk_that_does_not_continue_is_rounded_off()
    {
        var drawn = Deform(Show("S0 F180"));

        // The street ends 3.6 m from the centre; its sidewalks run 4.25 m beside its middle and are 1.5 m wide.
        foreach (var side in new[] { -4.25f, 4.25f })
            Assert.Contains(drawn, vertex => Vector3.Distance(vertex, _center + new Vector3(side, 0.2f, 3.6f - 0.75f)) < 0.03f);
    }

    [Fact]
    public void The_pool_starts_with_32_junctions_and_reuses_them()
    {
        // One more than the pool starts with, so that it has to grow; the count of 33 at the end
        // shows that the freed junction was reused and no further one was made.
        var taken = Enumerable.Range(0, 33).Select(_ => _scene.Instancer.GetNodeInstance()).ToList();
        var pool = taken[0].Owner.Parent!;

        _scene.Instancer.FreeNodeInstance(taken[5]);

        Assert.False(taken[5].Owner.IsActive);
        Assert.Same(taken[5], _scene.Instancer.GetNodeInstance());
        Assert.Equal(("RoadNodes", 33), (pool.Name, pool.Children.Count));
    }

    /// <summary>
    /// The second road is the one in the middle, so turning it into a lane changes Y to T.
    /// </summary>
    [Theory]
    [InlineData(3, "Street", "Y-Node")]
    [InlineData(3, "Lane", "T-Node")]
    [InlineData(2, "Street", "L-Node")]
    [InlineData(1, "Street", "End-Node")]
    public void A_test_node_shows_its_junction_with_a_road_on_each_arm(int count, string middle, string name)
    {
        var node = new SceneObject("Test").AddComponent<TestNode>();
        Set(node, "_roadCount", count);
        for (var i = 0; i < 4; i++) Set(node, "_roadType" + i, _scene.Road(i == 1 ? middle : "Street"));
        // Lets the new component start before it is told to rebuild.
        _scene.Host.Run();

        node.Rebuild();
        _scene.Host.Run();

        Assert.Equal(name, node.GetComponentInChildren<NodeInstance>()!.Name);
        var roads = node.GetComponentsInChildren<RoadStrip>(includeInactive: true);
        // All four road types are set, but only as many strips as the road count may exist;
        // inactive ones are included in the search so that leftovers are found too.
        Assert.Equal(count, roads.Count);
        AssertNear(At(0, 1), roads[0].Transform.Forward);
        Assert.Empty(_scene.Errors);
    }

    /// <summary>
    /// Looks the private field up by its name, so renaming a field of TestNode breaks the test only
    /// when it runs, with a null reference.
    /// </summary>
    private static void Set(object target, string field, object value) =>
        target.GetType().GetField(field, BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(target, value);

    /// <summary>
    /// Replaces the first question mark by each letter and recurses until none is left, so "?0 ?90"
    /// yields 16 texts.
    /// </summary>
    private static IEnumerable<string> Combinations(string layout) => layout.IndexOf('?') is var at and >= 0
        ? "SLFA".SelectMany(type => Combinations(layout[..at] + type + layout[(at + 1)..]))
        : [layout];

    /// <summary>The junction must have a vertex at the edge of the asphalt, on top of the kerb and at the edge of the sidewalk.</summary>
    private static void AssertSeamless(string arms, RoadConfig road, ArmEnd end, Vector3[] drawn)
    {
        // For a road that runs towards positive z this is positive x, the side on which bands have
        // positive offsets.
        var right = Vector3.Cross(Vectors.Up, end.Direction);
        foreach (var band in RoadStrip.CreateBands(road, 0))
        {
            // Painted lines and medians end at a junction; the other bands are checked at their outer edge.
            var side = MathF.Abs(band.Left) > MathF.Abs(band.Right) ? band.Left : band.Right;
            if (band.Rise != 0 || MathF.Abs(side) < road.AsphaltWidth) continue;
            // Edges strictly between the asphalt and the outer rim are skipped; the hundredth of a
            // metre keeps rounding from dropping the two borders themselves.
            var isBetweenLayers = MathF.Abs(side) > road.AsphaltWidth + 0.01f && MathF.Abs(side) < road.VisualWidth / 2 - 0.01f;
            if (isBetweenLayers) continue;

            var expected = end.Position + right * side + Vectors.Up * band.Height;
            Assert.True(drawn.Any(vertex => Vector3.Distance(vertex, expected) < 0.03f), $"{arms}: nothing meets {road.Name} at {side} m, {band.Height} m high");
        }
    }

    /// <summary>The vertices where the node shader puts them on level ground.</summary>
    private static Vector3[] Deform(NodeInstance instance)
    {
        const float leadShare = 1f / 16;
        var renderer = instance.GetComponent<MeshRenderer>()!;
        var mesh = renderer.Mesh!;
        var block = new PropertyBlock();
        renderer.GetBlock(block);
        var arms = Enumerable.Range(1, 4).Select(arm => block.GetMatrix($"_Road{arm}Matrix")).ToArray();
        var (x, z, shapes) = (block.GetMatrix("_RailsX"), block.GetMatrix("_RailsZ"), block.GetMatrix("_RailShapes"));
        // A negative first coordinate marks a vertex that is blended between the arms; the others
        // follow a rail. The height comes from the mesh in both cases.
        return [.. mesh.Positions.Select((position, i) => (mesh.Uv1[i].X < 0 ? Blend(i) : OnRail(i)) with { Y = position.Y })];

        Vector3 Blend(int i) => Enumerable.Range(0, 4).Aggregate(Vector3.Zero, (sum, arm) => sum + Vector3.Transform(mesh.Positions[i], arms[arm]) * mesh.Colors[i][arm]);

        Vector3 OnRail(int i)
        {
            var rail = (int)mesh.Uv2[i].X;
            var progress = mesh.Uv1[i].X;
            // The curve uses the middle 14/16 of the progress, and the first and last sixteenth
            // are straight leads. So progress 1/16 gives t = 0, 0.5 gives 0.5 and 15/16 gives 1.
            var t = Floats.Clamp01((progress - leadShare) / (1 - 2 * leadShare));
            var s = 1 - t;
            // The weights are the derivative of the cubic Bézier curve divided by three; the
            // factor drops out when the vector is normalized.
            var ahead = Vectors.Normalize(Weigh(new(-s * s, s * s - 2 * s * t, 2 * s * t - t * t, t * t)));
            // Zero along the curve itself. At progress 0 it reaches back by the rail's X value, at
            // progress 1 forward by its Z value.
            var lead = shapes[rail].Z * Floats.Clamp01(1 - (1 - progress) / leadShare) - shapes[rail].X * Floats.Clamp01(1 - progress / leadShare);
            // The point on the curve, extended by the lead and then moved sideways by the vertex's
            // own distance from the rail.
            return Weigh(new(s * s * s, 3 * s * s * t, 3 * s * t * t, t * t * t)) + ahead * lead + Vector3.Cross(Vectors.Up, ahead) * mesh.Uv1[i].Y;

            Vector3 Weigh(Vector4 basis) => At(Vector4.Dot(x[rail], basis), Vector4.Dot(z[rail], basis));
        }
    }

    private NodeInstance Show(string arms) => VisualNode.CreateNodeObject(_center, Arms(arms), _scene.Instancer.GetNodeInstance(), 4).Instance;

    private (RoadConfig? Type, Vector3 Direction)[] Arms(string text) => Array.ConvertAll(text.Split(' '), arm =>
    {
        // Letters outside the four roads, such as D, get a road with default settings.
        var road = arm[0] switch
        {
            'S' => _scene.Road("Street"),
            'L' => _scene.Road("Lane"),
            'F' => _scene.Road("Footpath"),
            'A' => _scene.Road("Avenue"),
            _ => new RoadConfig(),
        };
        return ((RoadConfig?)road, new DirectionAngle(float.DegreesToRadians(int.Parse(arm[1..]))).Forward);
    });
}
