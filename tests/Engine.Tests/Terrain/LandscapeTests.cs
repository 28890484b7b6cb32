/*
 * Builds small landscapes over a wavy terrain tile and checks the mesh and the ground that come
 * out. Each test describes its case as a LandPlan and hands it to Build, which sets up the tile in
 * the scene, runs LandBuilder and returns the mesh. The tests then pick vertices by the surface
 * number in Uv0.X, and ask Ground.HeightAt for the shaped ground under the same places. HighestAt
 * and AreaOf measure the mesh's triangles directly, where single vertices say too little. The
 * scene belongs to _host, which has to exist before Build and is disposed after the test.
 */
using System.Numerics;
using Korvex.Engine.Graphics;
using Korvex.Engine.Physics;
using Korvex.Engine.Terrain;
using Korvex.Landscape;

namespace Korvex.Engine.Tests.Terrain;

public sealed class LandscapeTests : IDisposable
{
    /// <summary>
    /// Surface numbers as the vertices carry them in Uv0.X. Whole numbers this small are exact in a
    /// float, so the tests may compare them with == and !=.
    /// </summary>
    private const float Grass = 1f;
    private const float Asphalt = 5f;
    private const float Water = 3f;
    private const float Soil = 12f;
    private const float Fall = 16f;

    /// <summary>
    /// xUnit creates a new instance of the class for each test, so no tile or ground from one test
    /// is left for the next.
    /// </summary>
    private readonly TestHost _host = new();

    /// <summary>
    /// 80 m along X and 60 m along Z, centred on the origin. Each access creates a new list, so
    /// plans never share one.
    /// </summary>
    private static List<Vector3> Board => [new(-40f, 0f, -30f), new(40f, 0f, -30f), new(40f, 0f, 30f), new(-40f, 0f, 30f)];

    public void Dispose() => _host.Dispose();

    [Fact]
    public void The_mesh_matches_the_ground_and_ends_at_the_outline()
    {
        // The street starts and ends 50 m beyond the board, so its asphalt has to be cut at the
        // outline. Square corners keep the expected areas plain rectangles.
        var mesh = Build(new LandPlan
        {
            Outline = Board,
            CornerRadius = 0f,
            Streets = [new() { Points = [new(-90f, 0f, 0f), new(90f, 0f, 0f)] }],
        });

        for (var i = 0; i < mesh.Positions.Length; i++)
        {
            if (mesh.Uv0[i].X != Grass) continue;
            var place = mesh.Positions[i];
            Assert.Equal(Ground.HeightAt(place), place.Y, 0.002f);
            Assert.InRange(place.X, -40.001f, 40.001f);
            Assert.InRange(place.Z, -30.001f, 30.001f);
            Assert.True(MathF.Abs(place.Z) > 4.7f);
        }

        // The asphalt is 6.3 m wide, which gives 80 * 6.3 = 504. The grass starts 4.8 m from the
        // centre line on both sides, which gives 80 * 50.4 = 4032. The 1.65 m between 3.15 and 4.8
        // on each side counts as neither.
        Assert.Equal(80f * 6.3f, AreaOf(mesh, Asphalt), 1f);
        Assert.Equal(80f * (60f - 2f * 4.8f), AreaOf(mesh, Grass), 1f);
    }

    [Fact]
    public void Water_stands_level_in_a_bed_below_its_bank()
    {
        // This outline runs round the opposite way to Board, so the build must not depend on the
        // direction of the points.
        var mesh = Build(new LandPlan
        {
            Outline = [new(-40f, 0f, -30f), new(-40f, 0f, 30f), new(40f, 0f, 30f), new(40f, 0f, -30f)],
            Waters = [new() { Points = [new(-15f, 6f, 0f), new(0f, 6f, 12f), new(15f, 6f, 0f), new(0f, 6f, -12f)] }],
        });

        // Distinct compares the heights exactly, so a single remaining value means that the whole
        // surface lies at one height, without any tolerance.
        var heights = mesh.Positions.Where((_, i) => mesh.Uv0[i].X == Water).Select(place => place.Y).Distinct();
        var level = Assert.Single(heights);
        Assert.InRange(level, 5f, 5.5f);
        // The bed under the middle is at least 1 m below the surface, but not bottomless: the bank
        // is at 6 and the bed may not go below 3.
        Assert.InRange(Ground.HeightAt(Vector3.Zero), 3f, level - 1f);
        Assert.All(mesh.Normals, normal => Assert.Equal(1f, normal.Length(), 0.01f));
    }

    [Fact]
    public void A_side_street_joins_with_round_corners_and_leaves_the_far_kerb_straight()
    {
        // The side street starts on the centre line of the through street and leaves towards
        // negative Z, so the kerb at positive Z is the far one.
        var mesh = Build(new LandPlan
        {
            Outline = Board,
            Streets =
            [
                new() { Points = [new(-90f, 0f, 0f), new(90f, 0f, 0f)] },
                new() { Points = [new(0f, 0f, 0f), new(0f, 0f, -90f)] },
            ],
        });

        var asphalt = mesh.Positions.Where((_, i) => mesh.Uv0[i].X == Asphalt).ToArray();
        // Half of 6.3 m is 3.15 m. A larger maximum would mean that the junction bulges into the
        // far kerb.
        Assert.Equal(3.15f, asphalt.Max(place => place.Z), 0.05f);
        // A place more than 4.1 m from both centre lines lies outside both strips of asphalt, so
        // only a rounded corner can put a vertex there.
        Assert.Contains(asphalt, place => place.X > 4.1f && place.Z < -4.1f);
        // Beyond 15 m the rounding must have ended and the side street be back at its half width
        // of 3.15 m, with 0.1 m to spare.
        Assert.DoesNotContain(asphalt, place => MathF.Abs(place.X) > 3.25f && place.Z < -15f);
    }

    [Fact]
    public void A_street_crosses_water_on_a_bridge()
    {
        // The river is 16 m wide and runs along Z through the whole board, so the street along X
        // cannot avoid it.
        var mesh = Build(new LandPlan
        {
            Outline = Board,
            Streets = [new() { Points = [new(-90f, 0f, 0f), new(90f, 0f, 0f)] }],
            Waters = [new() { IsQuay = true, Points = [new(-8f, 6f, -90f), new(8f, 6f, -90f), new(8f, 6f, 90f), new(-8f, 6f, 90f)] }],
        });

        var level = mesh.Positions.Where((_, i) => mesh.Uv0[i].X == Water).First().Y;
        var deck = mesh.Positions.Where((place, i) => mesh.Uv0[i].X == Asphalt && MathF.Abs(place.X) < 8f).ToArray();
        Assert.NotEmpty(deck);
        Assert.All(deck, place => Assert.InRange(place.Y, level + 1.5f, level + 3f));

        // Height queries and raycasts hit the deck, and the river bed beside it.
        var middle = deck.MinBy(static place => place.LengthSquared() - place.Y * place.Y);
        // Subtracting Y squared from the squared length leaves X² + Z², so middle is the deck
        // vertex nearest to the origin as seen from above, whatever its height.
        Assert.Equal(middle.Y, Ground.HeightAt(middle), 0.1f);
        Assert.True(PhysicsQueries.Raycast(middle + Vectors.Up * 50f, -Vectors.Up, out var hit));
        Assert.Equal(middle.Y, hit.Position.Y, 0.1f);
        // 12 m along the river is well clear of the street, so the ground there has to be the bed
        // and not the deck.
        Assert.True(Ground.HeightAt(new Vector3(0f, 0f, 12f)) < level - 1f);
    }

    [Fact]
    public void A_quay_is_level_up_to_its_wall()
    {
        Build(new LandPlan
        {
            Outline = Board,
            Waters = [new() { IsQuay = true, Points = [new(0f, 6f, -90f), new(90f, 6f, -90f), new(90f, 6f, 90f), new(0f, 6f, 90f)] }],
        });

        // The tile's own waves lie between 5 and 7, so a height of exactly 6 shows that the quay
        // was levelled, both 1 cm from the wall and 3 m behind it. 3 m out on the other side the
        // ground is already below 4.
        for (var z = -20f; z < 20f; z += 1.3f)
        {
            Assert.Equal(6f, Ground.HeightAt(new Vector3(-0.01f, 0f, z)), 0.001f);
            Assert.Equal(6f, Ground.HeightAt(new Vector3(-3f, 0f, z)), 0.001f);
            Assert.True(Ground.HeightAt(new Vector3(3f, 0f, z)) < 4f);
        }
    }

    [Fact]
    public void A_harbour_opens_to_the_sea()
    {
        // The basin from x = -20 to 20 overlaps the sea, which starts at x = 0. The sea's own bank
        // would cross the basin there if the two were shaped without regard to each other.
        Build(new LandPlan
        {
            Outline = Board,
            Waters =
            [
                new() { Depth = 5f, Points = [new(0f, 6f, -90f), new(0f, 6f, -30f), new(0f, 6f, 30f), new(0f, 6f, 90f), new(90f, 6f, 90f), new(90f, 6f, -90f)] },
                new() { Depth = 5f, IsQuay = true, Points = [new(-20f, 6f, -10f), new(20f, 6f, -10f), new(20f, 6f, 10f), new(-20f, 6f, 10f)] },
            ],
        });

        // Walks from inside the basin across the shoreline at x = 0 and the basin's end at x = 20
        // out to the board's edge.
        for (var x = -17f; x < 40f; x += 0.7f)
            Assert.True(Ground.HeightAt(new Vector3(x, 0f, 0f)) < 3f, $"A bar lies across the entrance at {x}.");
        Assert.Equal(6f, Ground.HeightAt(new Vector3(-21f, 0f, 0f)), 0.001f);
    }

    [Fact]
    public void A_higher_water_falls_into_a_lower_one()
    {
        // The upper river ends at z = -3, 3 m inside the pool that starts at z = 0, so the two
        // overlap at different heights.
        var mesh = Build(new LandPlan
        {
            Outline = Board,
            Waters =
            [
                new() { Points = [new(-5f, 12f, 60f), new(5f, 12f, 60f), new(5f, 12f, 30f), new(5f, 12f, 10f), new(5f, 12f, -3f), new(-5f, 12f, -3f), new(-5f, 12f, 10f), new(-5f, 12f, 30f)] },
                new() { Bank = 1.5f, Points = [new(-15f, 6f, 0f), new(0f, 6f, 0f), new(15f, 6f, 0f), new(15f, 6f, -20f), new(0f, 6f, -20f), new(-15f, 6f, -20f)] },
            ],
        });

        var fall = mesh.Positions.Where((_, i) => mesh.Uv0[i].X == Fall).ToArray();
        // The fall spans the two water surfaces, each 0.85 m below the height of its points: from
        // 11.15 down to 5.15.
        Assert.Equal(12f - 0.85f, fall.Max(place => place.Y), 0.01f);
        Assert.Equal(6f - 0.85f, fall.Min(place => place.Y), 0.01f);
        Assert.InRange(fall.Max(place => place.X) - fall.Min(place => place.X), 9f, 15f);
        // The upper water has to stop at the pool's edge and must not run on above the pool to its
        // own end at z = -3.
        Assert.DoesNotContain(mesh.Positions.Where((_, i) => mesh.Uv0[i].X == Water), place => place.Y > 11f && place.Z < -1f);
    }

    [Fact]
    public void The_turf_of_a_cliff_runs_over_the_steep_ground_to_the_rock_face()
    {
        List<Vector3> top = [new(-60f, 14f, 0f), new(-20f, 14f, 0f), new(20f, 14f, 0f), new(60f, 14f, 0f), new(60f, 14f, 80f), new(-60f, 14f, 80f)];
        var mesh = Build(new LandPlan { Outline = Board, Terraces = [new() { IsCliff = true, Bank = 2f, Points = top }] });

        // From the level top across the whole slope, which ends 2 m in front of the line.
        for (var x = -25f; x <= 25f; x += 0.7f)
        {
            for (var z = 1f; z >= -2f; z -= 0.5f)
                Assert.Equal(14f, HighestAt(mesh, x, z), 0.4f);
            Assert.True(HighestAt(mesh, x, -7f) < 9f);
        }
    }

    [Fact]
    public void A_mountain_is_cut_off_at_the_edge_of_the_board_and_shows_its_inside()
    {
        // With its summit at z = 24 and a radius of 30 m, the mountain would reach z = 54, but the
        // board ends at z = 30.
        var mesh = Build(new LandPlan { Outline = Board, CornerRadius = 0f, Peaks = [new() { Summit = new(0f, 40f, 24f), Radius = 30f }] });

        Assert.Equal(40f, mesh.Positions.Max(static place => place.Y), 0.01f);
        // The unshaped ground is at most 7 high, so places above 9 belong to the mountain.
        Assert.All(mesh.Positions.Where(static place => place.Y > 9f), place => Assert.InRange(place.Z, -30.01f, 30.01f));

        // The edge is 6 m behind the summit. Its section covers a good part of the mountain's height there.
        var section = 0f;
        // The cut face is vertical and would project to nothing in AreaOf, so its triangles are
        // measured in space, as half the length of the cross product. Only triangles that lie in
        // the edge plane and stay above 4 with all corners count.
        foreach (var corners in mesh.Parts[0].Chunk(3).Select(triangle => Array.ConvertAll(triangle, corner => mesh.Positions[corner])))
        {
            if (corners.All(static place => place.Z > 29.99f && place.Y > 4f))
                section += Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]).Length() * 0.5f;
        }

        Assert.InRange(section, 400f, 1100f);
    }

    [Fact]
    public void A_field_fills_its_corners_with_rows()
    {
        var mesh = Build(new LandPlan
        {
            Outline = Board,
            Fields = [new() { RowWidth = 2f, Heading = 90f, Corners = [new(-10f, 0f, -8f), new(-10f, 0f, 8f), new(10f, 0f, 8f), new(10f, 0f, -8f)] }],
        });

        // The board's cut edge is soil too, but vertical.
        var soil = mesh.Positions.Where((place, i) => mesh.Uv0[i].X == Soil && mesh.Normals[i].Y > 0.5f).ToArray();
        // The rows run along X, so the vertices of a line share their Z. 16 m at 2 m a row makes 8
        // steps and thus 9 lines, from -8 to 8. Adding 0 turns a rounded -0 into 0, so the middle
        // line counts once.
        Assert.Equal(9, soil.Select(place => MathF.Round(place.Z, 1) + 0f).Distinct().Count());
        // The field measures 20 * 16 = 320. The vertical cut edge adds nothing to a projected
        // area.
        Assert.InRange(AreaOf(mesh, Soil), 310f, 350f);
        Assert.All(soil, place => Assert.InRange(place.Y - Ground.HeightAt(place), 0.1f, 0.2f));
    }

    [Fact]
    public void A_lawn_is_exactly_level_and_takes_few_triangles()
    {
        var mesh = Build(new LandPlan
        {
            Outline = Board,
            Lawns = [new() { Points = [new(-30f, 6f, -20f), new(30f, 6f, -20f), new(30f, 6f, 20f), new(-30f, 6f, 20f)] }],
        });

        // z = 20 is the lawn's very edge, where blending with the wavy ground around it would show
        // first.
        for (var x = -30f; x <= 30f; x += 1.5f)
            Assert.Equal(6f, Ground.HeightAt(new Vector3(x, 0f, 20f)), 0.0001f);
        // Counts triangle corners, not whole triangles, so a triangle that is partly inside counts
        // in part. The 2 m margin leaves out the rim, where the lawn meets the waves.
        var onLawn = mesh.Parts[0].Count(corner => mesh.Positions[corner] is { X: > -28f and < 28f, Z: > -18f and < 18f }) / 3;
        Assert.InRange(onLawn, 2, 600);   // the unmerged grid has 6,600 there
    }

    [Fact]
    public void Merged_cells_stay_close_to_the_ground_and_leave_no_cracks()
    {
        var mesh = Build(new LandPlan { Outline = Board, CornerRadius = 0f });

        // Directed edges. Two neighbours with the same winding pass their common edge in opposite
        // directions. If one side has the edge A to B and the other has it split at M, neither B
        // to M nor M to A matches it, and that is a crack.
        var edges = new HashSet<(Vector3, Vector3)>();
        foreach (var triangle in mesh.Parts[0].Chunk(3).Where(corners => mesh.Uv0[corners[0]].X == Grass))
        {
            var corners = Array.ConvertAll(triangle, corner => mesh.Positions[corner]);
            var middle = (corners[0] + corners[1] + corners[2]) / 3f;
            // A large flat triangle can touch the ground at its corners and still stray from it in
            // between, so the middle is compared.
            Assert.Equal(Ground.HeightAt(middle), middle.Y, 0.1f);
            for (var i = 0; i < 3; i++) edges.Add((corners[i], corners[(i + 1) % 3]));
        }

        // Edges at the rim have no grass on the other side, so only those starting at least 2 m
        // inside are checked.
        var inner = edges.Where(edge => edge.Item1 is { X: > -38f and < 38f, Z: > -28f and < 28f });
        Assert.All(inner, edge => Assert.True(edges.Contains((edge.Item2, edge.Item1)), $"Nothing meets the edge {edge}."));
    }

    [Fact]
    public void A_stored_street_is_drawn_only_at_the_rim()
    {
        var mesh = Build(new LandPlan { Outline = Board, Streets = [new() { IsStored = true, Points = [new(-90f, 0f, 0f), new(90f, 0f, 0f)] }] });

        var asphalt = mesh.Positions.Where((_, i) => mesh.Uv0[i].X == Asphalt).Select(place => MathF.Abs(place.X)).ToArray();
        // Taking |X| folds both ends of the street together. Nothing nearer to the middle than
        // 36.5 means that at most 3.5 m is drawn at an end.
        Assert.Equal(40f, asphalt.Max(), 0.1f);
        Assert.InRange(asphalt.Min(), 36.5f, 37f);
    }

    [Fact]
    public void An_island_keeps_its_top_and_is_lowered_into_the_sea_outside()
    {
        // A diamond reaching 20 m along X and 16 m along Z. The terrace and the water share it as
        // their boundary and both apply outside it.
        List<Vector3> shore = [new(-20f, -4f, 0f), new(0f, -4f, 16f), new(20f, -4f, 0f), new(0f, -4f, -16f)];
        var mesh = Build(new LandPlan
        {
            Outline = Board,
            Terraces = [new() { IsOutside = true, IsCliff = true, Bank = 2f, Points = shore }],
            Waters = [new() { IsOutside = true, Bank = 1f, Points = shore }],
        });

        // 12 m out is still inside the shore, so the ground keeps the tile's own height of 6 plus
        // or minus 1.
        Assert.InRange(Ground.HeightAt(new Vector3(12f, 0f, 0f)), 5f, 7f);
        Assert.True(Ground.HeightAt(new Vector3(30f, 0f, 20f)) < -6f);
        // Along the shore |X| + |Z| runs from 16 to 20, so a sum below 12 is well inside the
        // island, where no water may be drawn.
        Assert.DoesNotContain(mesh.Positions.Where((_, i) => mesh.Uv0[i].X == Water), place => MathF.Abs(place.X) + MathF.Abs(place.Z) < 12f);
    }

    /// <summary>
    /// Tests each triangle against the vertical line through (x, z) and keeps the highest crossing.
    /// Returns float.MinValue where no triangle covers the place.
    /// </summary>
    private static float HighestAt(Mesh mesh, float x, float z)
    {
        var highest = float.MinValue;
        var triangles = mesh.Parts[0];
        for (var i = 0; i < triangles.Length; i += 3)
        {
            var (a, b, c) = (mesh.Positions[triangles[i]], mesh.Positions[triangles[i + 1]], mesh.Positions[triangles[i + 2]]);
            // Solves the place as a + u(b - a) + v(c - a) in the XZ plane. For a = (0, 0), b = (2,
            // 0), c = (0, 2) and the place (0.5, 1), area is 4, u is 0.25 and v is 0.5, so it is
            // inside. Dividing by the signed area makes the winding irrelevant. A vertical
            // triangle has area 0, and the resulting NaN or infinity fails the test below.
            var area = (b.X - a.X) * (c.Z - a.Z) - (c.X - a.X) * (b.Z - a.Z);
            var u = ((x - a.X) * (c.Z - a.Z) - (c.X - a.X) * (z - a.Z)) / area;
            var v = ((b.X - a.X) * (z - a.Z) - (x - a.X) * (b.Z - a.Z)) / area;
            if (u >= 0f && v >= 0f && u + v <= 1f) highest = MathF.Max(highest, a.Y + (b.Y - a.Y) * u + (c.Y - a.Y) * v);
        }

        return highest;
    }

    // The area projected onto the XZ plane.
    private static float AreaOf(Mesh mesh, float surface)
    {
        var area = 0f;
        var triangles = mesh.Parts[0];
        for (var i = 0; i < triangles.Length; i += 3)
        {
            // The first corner decides the surface of the whole triangle.
            if (mesh.Uv0[triangles[i]].X != surface) continue;
            var a = mesh.Positions[triangles[i]];
            // The Y of the cross product is twice the signed projected area: upward triangles add,
            // vertical ones give 0 and downward ones would subtract.
            area += Vector3.Cross(mesh.Positions[triangles[i + 1]] - a, mesh.Positions[triangles[i + 2]] - a).Y * 0.5f;
        }

        return area;
    }

    /// <summary>
    /// The builder gets no reference to the tile, so it can only find the ground through the scene.
    /// The collider therefore needs its data before Build is called.
    /// </summary>
    private static Mesh Build(LandPlan plan)
    {
        var tile = new SceneObject("tile") { Layer = Layers.Terrain };
        // Half of the 800 m size, so the tile is centred on the origin, like the boards.
        tile.Transform.Position = new Vector3(-400f, 0f, -400f);
        var data = new TerrainData(new Vector3(800f, 100f, 800f));
        // The product of sine and cosine stays within -1 and 1, so the heights lie between 5 and 7
        // and vary along both axes.
        for (var row = 0; row < TerrainData.Resolution; row++)
        {
            for (var column = 0; column < TerrainData.Resolution; column++)
                data.Heights[column, row] = 6f + MathF.Sin(column * 0.3f) * MathF.Cos(row * 0.2f);
        }

        tile.AddComponent<TerrainCollider>().Data = data;
        return LandBuilder.Build(new LandShape(plan), new LandPalette());
    }
}
