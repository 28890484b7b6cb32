/*
 * Checks mesh simplification on three shapes built in code: a flat grid with one raised vertex, a
 * ball and a small roof-like piece. Each test passes positions and index triples to a simplifier
 * and calls Simplify with a size. It then looks the returned indices up in the returned positions,
 * so areas and heights describe the simplified mesh. The ball test goes on to call
 * MergeSmoothVertices on the same simplifier with the parts that Simplify returned.
 */
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Tests.Graphics;

public sealed class MeshSimplifierTests
{
    private const int Side = 10;

    [Theory]
    [InlineData(0.005f, false)]
    [InlineData(2f, true)]
    public void A_sheet_keeps_its_outline_and_only_visible_bumps(float bump, bool isKept)
    {
        var (positions, triangles) = Sheet();
        // Of the 121 vertices, number 60 is raised. It lies at x = 60 % 11 = 5, z = 60 / 11 = 5,
        // inside the sheet, so the bump leaves the outline alone.
        positions[positions.Length / 2].Y = bump;

        var (moved, parts) = new MeshSimplifier(positions, [triangles]).Simplify(0.1f);

        // Half the Y of the cross product is the triangle's signed area seen from above. A
        // folded-over triangle becomes negative, and the sum stays at 100 however high the bump
        // is, provided the outline survives.
        var areas = parts[0].Chunk(3).Select(t => Vector3.Cross(moved[t[1]] - moved[t[0]], moved[t[2]] - moved[t[0]]).Y / 2).ToArray();
        // The sheet starts with 200 triangles. Two are the least that cover a square, and a sheet
        // that lost its bump may keep four at most.
        Assert.InRange(areas.Length, 2, isKept ? 50 : 4);
        Assert.All(areas, static area => Assert.True(area >= 0));
        Assert.Equal(Side * Side, areas.Sum(), 0.01f);
        Assert.Equal(isKept, parts[0].Any(vertex => moved[vertex].Y > 0));
    }

    /// <summary>Otherwise the crown of a tree would look like a crystal from afar.</summary>
    [Fact]
    public void The_corners_of_a_simplified_ball_take_the_normals_of_their_new_places()
    {
        const int Rings = 12, Sectors = 16;
        var positions = new List<Vector3>();
        var triangles = new List<int>();
        for (var ring = 0; ring <= Rings; ring++)
            for (var sector = 0; sector < Sectors; sector++)
            {
                var (up, around) = (ring * MathF.PI / Rings, sector * MathF.Tau / Sectors);
                positions.Add(new Vector3(MathF.Sin(up) * MathF.Cos(around), MathF.Cos(up), MathF.Sin(up) * MathF.Sin(around)));
                // The last ring only supplies vertices, because triangles join a ring to the one
                // after it.
                if (ring == Rings) continue;
                // The modulo closes the ring by joining sector 15 to sector 0.
                var (a, b) = (ring * Sectors + sector, ring * Sectors + (sector + 1) % Sectors);
                triangles.AddRange([a, a + Sectors, b, b, a + Sectors, b + Sectors]);
            }

        var simplifier = new MeshSimplifier([.. positions], [[.. triangles]]);
        var (moved, parts) = simplifier.Simplify(0.1f);
        simplifier.MergeSmoothVertices(parts, static (_, _) => true);

        Assert.InRange(parts[0].Length, 12, triangles.Count / 2);
        // A used vertex must have started where it now lies, so that its own normal fits the
        // place. Only the poles are exempt, where 16 vertices share a spot: the next ring is at
        // cos 15° = 0.966, below the limit.
        Assert.All(parts[0], vertex => Assert.True(Math.Abs(moved[vertex].Y) > 0.99f || positions[vertex] == moved[vertex]));
    }

    /// <summary>A blossom over a leaf must stay visible when both are simplified, and a bar that no pixel shows must not cost anything.</summary>
    [Theory]
    [InlineData(0.3f, true)]
    [InlineData(0.05f, false)]
    public void A_separate_piece_keeps_most_of_its_area_unless_it_is_too_thin_to_see(float width, bool isKept)
    {
        // Four triangles rise from a width by 0.4 rectangle to a tip 0.05 above its centre, with
        // no underside.
        Vector3[] piece = [new(0, 0, 0), new(width, 0, 0), new(0, 0, 0.4f), new(width, 0, 0.4f), new(width / 2, 0.05f, 0.2f)];

        var (moved, parts) = new MeshSimplifier(piece, [[0, 2, 4, 2, 3, 4, 3, 1, 4, 1, 0, 4]]).Simplify(0.2f);

        var area = parts[0].Chunk(3).Sum(t => Vector3.Cross(moved[t[1]] - moved[t[0]], moved[t[2]] - moved[t[0]]).Length() / 2);
        // At width 0.3 at least 0.072 of the 0.12 footprint must remain; at width 0.05 the range
        // is 0 to 0, so nothing may.
        Assert.InRange(area, isKept ? 0.6f * width * 0.4f : 0, isKept ? 1 : 0);
    }

    /// <summary>A grid of unit squares, two triangles each.</summary>
    private static (Vector3[] Positions, int[] Triangles) Sheet()
    {
        var positions = new Vector3[(Side + 1) * (Side + 1)];
        for (var i = 0; i < positions.Length; i++) positions[i] = new Vector3(i % (Side + 1), 0, i / (Side + 1));
        var triangles = new List<int>();
        for (var cell = 0; cell < Side * Side; cell++)
        {
            // A row has 10 cells but 11 vertices, so each finished row adds one: cell 10 starts at
            // vertex 11.
            var a = cell + cell / Side;
            triangles.AddRange([a, a + Side + 1, a + 1, a + 1, a + Side + 1, a + Side + 2]);
        }

        return (positions, [.. triangles]);
    }
}
