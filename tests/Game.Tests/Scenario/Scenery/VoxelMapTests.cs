/*
 * Tests the mesh that VoxelMap builds from painted voxels, by geometry and not by its internal
 * state. Map creates an initialised map, Paint edits it with the map's own brush, and Square
 * applies a stencil straight to the grid. Triangles gathers the meshes of all chunks into one
 * coordinate system, and Area and Outline are derived from that list. Comparing area, triangle
 * count and outline reveals cracks, doubled cells and lost corners wherever the chunk borders lie.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;

namespace Korvex.Vantor.Tests.Scenario.Scenery;

/// <summary>All maps are 12 units wide with voxels of 1 unit, and positions count from the lower left corner.</summary>
public sealed class VoxelMapTests : IDisposable
{
    /// <summary>
    /// Divisible by each chunk count used here (1 to 4), so that Map gets a whole number of voxels
    /// per chunk.
    /// </summary>
    private const int Size = 12;

    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_full_map_has_two_triangles_a_cell_and_shares_its_vertices()
    {
        var map = Map(chunks: 3);
        Assert.Empty(Triangles(map));

        Paint(map, 6, 6, 20);

        // Cells lie between voxel centres, so 12 voxels give 11 cells a side and 242 triangles.
        Assert.Equal(11 * 11 * 2, Triangles(map).Count);
        Assert.Equal(11 * 11, Area(map), 0.001f);
        // The first chunk has 4 voxels a side and also fills the seam to its neighbours, which
        // makes 4 by 4 cells. Their 96 triangle corners share 25 vertices.
        Assert.Equal(5 * 5, map.GetComponentsInChildren<MeshRenderer>()[0].Mesh!.Positions.Length);
    }

    /// <summary>
    /// Voxel centres lie at 0.5, 1.5 and so on. From (6, 6) the nearest is about 0.707 away, out of
    /// reach for a radius of 0.6. The other two brushes lie wholly outside the map.
    /// </summary>
    [Theory]
    [InlineData(6, 6, 0.6f)] // between four voxels
    [InlineData(-9, 3, 2)]
    [InlineData(3, 40, 2)]
    public void A_brush_that_covers_no_voxel_changes_nothing(float x, float y, float radius)
    {
        var map = Map(chunks: 3);

        Paint(map, x, y, radius);

        Assert.Empty(Triangles(map));
    }

    [Fact]
    public void A_circle_painted_in_world_space_has_its_outline_on_the_circle()
    {
        var map = Map(chunks: 3);
        map.Transform.Position = new Vector3(100, 0, -50);
        map.Initialize();
        _host.Run();

        map.SetBrushSize(3.7f);
        // The brush takes world X and Z. Relative to the map this is (0.3, -0.2), and half the
        // size added gives the centre (6.3, 5.8) used below.
        map.BrushPosition(new Vector2(100.3f, -50.2f));

        Assert.NotEmpty(Outline(map));
        // Checking the start points is enough, since in a closed outline each point starts an
        // edge. The circle stays inside the map, so the border adds no edges.
        Assert.All(Outline(map), static edge => Assert.Equal(3.7f, Vector2.Distance(edge.From, new Vector2(6.3f, 5.8f)), 0.001f));
    }

    [Fact]
    public void Seams_leave_no_trace_in_the_mesh()
    {
        // The fixed seed repeats the same strokes on each run, so a failure can be reproduced.
        var random = new Random(3);
        var whole = Map(chunks: 1);
        var split = Map(chunks: 4);
        for (var stroke = 0; stroke < 300; stroke++)
        {
            // Centres range from -1 to just under 13, so some strokes cross the border of the map.
            var at = new Vector2(random.NextSingle(), random.NextSingle()) * 14 - Vector2.One;
            var radius = 0.5f + random.NextSingle() * 2;
            var empties = random.Next(2) == 0;
            Paint(whole, at.X, at.Y, radius, empties);
            Paint(split, at.X, at.Y, radius, empties);

            // A crack would be additional outline, a missing or doubled cell a different area.
            Assert.Equal(Triangles(whole).Count, Triangles(split).Count);
            Assert.Equal(Area(whole), Area(split), 0.01f);
            var expected = Outline(whole);
            Assert.All(Outline(split), edge => Assert.Contains(expected, other => Near(edge.From, other.From) && Near(edge.To, other.To)));
        }
    }

    [Fact]
    public void Voxels_exactly_on_the_outline_give_finite_vertices()
    {
        for (var i = 1; i < 60; i++)
        {
            var map = Map(chunks: 3);
            var center = new Vector2(4.5f - i * 0.037f, 4.5f - i * 0.013f);

            // The radius is exactly the distance to the voxel at (4.5, 4.5). For i = 10 the centre
            // is (4.13, 4.37) and the radius about 0.392. Rounding may put the voxel on either
            // side of the circle.
            Paint(map, center.X, center.Y, Vector2.Distance(center, new Vector2(4.5f)));

            // The range check also fails for NaN and infinity.
            Assert.All(Triangles(map).SelectMany(static t => t), static point => Assert.InRange(point.Length(), 0, 2 * Size));
        }
    }

    /// <summary>
    /// The square has sides of 4.6 and an area of 21.16. It reaches from 3.7 to 8.3, so each corner
    /// lies 0.8 past the nearest inner voxel centre on both axes. When a corner is cut, it loses a
    /// triangle of 0.8 * 0.8 / 2 = 0.32, four times in all.
    /// </summary>
    [Theory]
    [InlineData(135, false, 4.6f * 4.6f)]
    [InlineData(135, true, 121 - 4.6f * 4.6f)]
    [InlineData(80, false, 4.6f * 4.6f - 4 * 0.32f)] // right angles are cut off
    [InlineData(180, false, 4.6f * 4.6f)] // straight sides count as sharp, but have no feature point
    public void A_square_brush_keeps_its_corners(float maxFeatureAngle, bool isHole, float area)
    {
        var map = Map(chunks: 1, maxFeatureAngle);
        // A hole needs something to cut from, and the full map has an area of 121.
        if (isHole) Paint(map, 6, 6, 20);

        Square(map, 6, 6, 2.3f, isHole);

        Assert.Equal(area, Area(map), 0.001f);
    }

    [Fact]
    public void The_tips_of_a_crescent_are_sharp_across_a_seam()
    {
        var map = Map(chunks: 2);

        // Both centres are 4 units from x = 6, so circles of radius 5 cross at 6 - 3 and 6 + 3,
        // right on the seam between the two chunks.
        Paint(map, 2, 6, 5);
        Paint(map, 10, 6, 5, empties: true);

        // The circles meet in seam cells, a voxel's half width from any sample.
        Assert.All([new Vector2(6, 3), new Vector2(6, 9)], tip => Assert.Contains(Outline(map), edge => Vector2.Distance(edge.From, tip) < 0.1f));
    }

    /// <summary>
    /// With slope 1 and gap 0.2 the squares end at 5.8 and begin at 6.2 on both axes, so both
    /// corners lie in the cell from 5.5 to 6.5 without touching. With gap -0.2 they share 0.4 * 0.4
    /// = 0.16, which counts once in the total of 32. Slope -1 tests the other diagonal.
    /// </summary>
    [Theory]
    [InlineData(1, 0.2f, 0)]
    [InlineData(-1, 0.2f, 0)]
    [InlineData(1, -0.2f, 0.16f)]
    [InlineData(-1, -0.2f, 0.16f)]
    public void Diagonal_corners_in_one_cell_join_only_when_they_overlap(int slope, float gap, float overlap)
    {
        var map = Map(chunks: 1);

        Square(map, 4 - gap, 6 - (2 + gap) * slope, 2);
        Square(map, 8 + gap, 6 + (2 + gap) * slope, 2);

        Assert.Equal(32 - overlap, Area(map), 0.001f);
    }

    [Fact]
    public void A_cleared_map_paints_like_a_new_one()
    {
        var used = Map(chunks: 2);
        var fresh = Map(chunks: 2);
        Paint(used, 6, 6, 3.4f);

        used.Clear();
        Assert.Empty(Triangles(used));
        // This circle is smaller than the first, so anything left over from before Clear would
        // enlarge the area.
        Paint(used, 6, 6, 3);
        Paint(fresh, 6, 6, 3);

        Assert.Equal(Area(fresh), Area(used));
    }

    private static VoxelMap Map(int chunks, float maxFeatureAngle = 135)
    {
        var map = new SceneObject("Map").AddComponent<VoxelMap>();
        map.size = Size;
        map.chunkResolution = chunks;
        map.voxelResolution = Size / chunks;
        map.maxFeatureAngle = maxFeatureAngle;
        map.brushSizeModifier = 1;
        map.Initialize();
        return map;
    }

    private static void Paint(VoxelMap map, float x, float y, float radius, bool empties = false)
    {
        map.fillTypeIndex = empties ? 1 : 0;
        map.SetBrushSize(radius);
        map.EditVoxels(new Vector2(x, y));
    }

    /// <summary>
    /// Bypasses the map's brush. Single throws if there is more than one grid, so this works only
    /// on maps with one chunk.
    /// </summary>
    private static void Square(VoxelMap map, float x, float y, float radius, bool empties = false)
    {
        var stencil = new VoxelStencil();
        stencil.Initialize(!empties, radius);
        stencil.SetCenter(x, y);
        map.GetComponentsInChildren<VoxelGrid>().Single().Apply(stencil);
    }

    /// <summary>
    /// Mesh positions are relative to their chunk, and chunks to the centre of the map. Adding both
    /// offsets moves the origin to the lower left corner.
    /// </summary>
    private static List<Vector2[]> Triangles(VoxelMap map) =>
    [
        .. map.GetComponentsInChildren<MeshRenderer>().SelectMany(static chunk => chunk.Mesh!.Parts.SelectMany(static part => part)
            .Select(index => (chunk.Mesh.Positions[index] + chunk.Transform.LocalPosition).AsVector2() + new Vector2(Size / 2f)).Chunk(3)),
    ];

    /// <summary>Clockwise triangles count as positive.</summary>
    private static float Area(VoxelMap map) =>
        Triangles(map).Sum(static t => ((t[2].X - t[0].X) * (t[1].Y - t[0].Y) - (t[1].X - t[0].X) * (t[2].Y - t[0].Y)) / 2);

    /// <summary>The triangle edges that no other triangle shares.</summary>
    private static List<(Vector2 From, Vector2 To)> Outline(VoxelMap map)
    {
        var edges = Triangles(map).SelectMany(static t => new (Vector2 From, Vector2 To)[] { (t[0], t[1]), (t[1], t[2]), (t[2], t[0]) }).ToList();
        // Triangles with the same winding run through a shared edge in opposite directions, so an
        // edge is inside when its reverse exists.
        return edges.FindAll(edge => !edges.Exists(other => Near(edge.From, other.To) && Near(edge.To, other.From)));
    }

    /// <summary>
    /// The limit is a squared distance, about 0.0003 units.
    /// </summary>
    private static bool Near(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) < 1e-7f;
}
