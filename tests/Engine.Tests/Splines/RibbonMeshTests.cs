/*
 * Checks the geometry that `RibbonMesh.Build` lays along a spline: height above the land, winding,
 * texture coordinates, merging of rows and reuse of arrays. Most tests go through the local
 * `Build`, which drapes bands over the rolling `Hills` and returns a fresh mesh. Those about
 * `keepsSpareRows` call `RibbonMesh.Build` themselves, because they compare two modes or build
 * repeatedly into one mesh. Expected values come from the height function and the band constants,
 * so changing either shifts the numbers in the assertions.
 */
using System.Numerics;
using Korvex.Engine.Graphics;
using Korvex.Engine.Splines;
using static Korvex.Engine.Tests.Splines.Lines;

namespace Korvex.Engine.Tests.Splines;

public sealed class RibbonMeshTests
{
    /// <summary>
    /// Runs from 4 left to 4 right of the line, 0.1 above the ground, with u from 0.2 to 0.4 and v
    /// growing by 0.5 per unit of length.
    /// </summary>
    private static readonly RibbonBand _asphalt = new(-4f, 4f, 0.1f, 0.2f, 0.4f, 0.5f);
    private static readonly RibbonBand _stripe = new(-0.15f, 0.15f, 0.14f, 0.5f, 0.6f, 1f);

    [Fact]
    public void Bands_lie_on_the_ground_and_face_up()
    {
        var mesh = Build([_asphalt, _stripe], new(0f, 0f, 0f), new(20f, 0f, 60f), new(70f, 0f, 70f));

        for (var i = 0; i < mesh.Positions.Length; i++)
        {
            // Height is measured against the land under the vertex itself, so a band that took its
            // height from the centre line would fail on a cross slope.
            var above = mesh.Positions[i].Y - Hills(mesh.Positions[i]);
            Assert.True(MathF.Abs(above - 0.1f) < 0.001f || MathF.Abs(above - 0.14f) < 0.001f);
            Assert.True(mesh.Normals[i].Y > 0.5f);
        }

        var triangles = mesh.Parts[0];
        for (var i = 0; i < triangles.Length; i += 3)
        {
            var a = mesh.Positions[triangles[i]];
            // With X to the right and Z ahead, a clockwise triangle has a cross product pointing
            // up: (0,0,0), (0,0,1), (1,0,0) gives Y = 1.
            var face = Vector3.Cross(mesh.Positions[triangles[i + 1]] - a, mesh.Positions[triangles[i + 2]] - a);
            Assert.True(face.Y > 0f, "seen from above the triangle has to run clockwise");
        }
    }

    [Fact]
    public void The_surface_stays_near_the_land_between_its_vertices()
    {
        var mesh = Build([_asphalt], new(0f, 0f, 0f), new(0f, 0f, 200f));

        var triangles = mesh.Parts[0];
        for (var i = 0; i < triangles.Length; i += 3)
        {
            // Vertices sit exactly on the land, so the error shows inside a triangle. The centre
            // may miss the 0.1 by 0.08, which limits how far apart rows can be on curved ground.
            var middle = (mesh.Positions[triangles[i]] + mesh.Positions[triangles[i + 1]] + mesh.Positions[triangles[i + 2]]) / 3f;
            Assert.Equal(0.1f, middle.Y - Hills(middle), 0.08f);
        }
    }

    [Fact]
    public void Straight_and_even_stretches_have_few_triangles_and_look_the_same()
    {
        // Two straight stretches joined by a bend: the straights allow rows to be merged, the bend
        // does not.
        var line = Line(new(0f, 0f, 0f), new(0f, 0f, 60f), new(40f, 0f, 100f), new(100f, 0f, 100f));
        Mesh merged = new(), whole = new();
        RibbonMesh.Build(merged, line, [_asphalt, _stripe], Slope);
        RibbonMesh.Build(whole, line, [_asphalt, _stripe], Slope, keepsSpareRows: true);

        Assert.True(merged.Parts[0].Length < whole.Parts[0].Length * 0.7f);
        // For each vertex of the full mesh, some merged triangle has to cover it in plan view and
        // give the same position and texture coordinate when interpolated there.
        foreach (var vertex in whole.Parts[0].Distinct())
        {
            Assert.Contains(merged.Parts[0].Chunk(3), t =>
            {
                var (a, b, c) = (merged.Positions[t[0]], merged.Positions[t[1]], merged.Positions[t[2]]);
                var area = Vector3.Cross(b - a, c - a).Y;
                var at = whole.Positions[vertex];
                // Barycentric weights from signed areas: at corner `a` the first weight is 1 and
                // the others 0. A negative weight means outside, and the -0.02 leaves room for
                // rounding on edges.
                var weights = new Vector3(Vector3.Cross(b - at, c - at).Y, Vector3.Cross(c - at, a - at).Y, Vector3.Cross(a - at, b - at).Y) / area;
                var uv = merged.Uv0[t[0]] * weights.X + merged.Uv0[t[1]] * weights.Y + merged.Uv0[t[2]] * weights.Z;
                return MathF.Min(weights.X, MathF.Min(weights.Y, weights.Z)) > -0.02f && Vector2.Distance(uv, whole.Uv0[vertex]) < 0.01f &&
                    Vector3.Distance(a * weights.X + b * weights.Y + c * weights.Z, at) < 0.01f;
            });
        }

        // Level up to Z = 25, then rising by 0.1 per unit. The bend lies within the first
        // straight, so merging has to respect height as well as direction.
        static float Slope(Vector3 place) => MathF.Max(0f, place.Z - 25f) * 0.1f;
    }

    [Fact]
    public void Texture_runs_from_left_to_right_and_with_the_length()
    {
        var mesh = Build([_asphalt], new(0f, 0f, 0f), new(0f, 0f, 40f));

        // Finds the vertices at the far end, where v is 40 * 0.5 = 20. Without a match the index
        // is -1 and the lookup below throws.
        var left = Array.FindIndex(mesh.Positions, place => place.X < -3.9f && place.Z > 39.9f);
        var right = Array.FindIndex(mesh.Positions, place => place.X > 3.9f && place.Z > 39.9f);

        Assert.Equal(new Vector2(0.2f, 20f), mesh.Uv0[left]);
        Assert.Equal(new Vector2(0.4f, 20f), mesh.Uv0[right]);
    }

    [Fact]
    public void A_stroke_without_length_gives_no_triangles()
    {
        var mesh = Build([_asphalt], new(5f, 0f, 5f), new(5f, 0f, 5f));
        Assert.Empty(mesh.Parts[0]);
        Assert.Empty(mesh.Positions);
    }

    [Fact]
    public void Dragging_a_point_keeps_the_arrays_and_shows_no_spare_row()
    {
        var line = Line(new(50f, 0f, 10f), new(50f, 0f, 40f));
        var mesh = new Mesh();
        RibbonMesh.Build(mesh, line, [_asphalt], Hills, keepsSpareRows: true);
        var positions = mesh.Positions;

        // The line first grows past its built length of 30 to 40, then shrinks to 10; the same
        // array has to serve both.
        foreach (var end in (float[])[50f, 20f])
        {
            var version = mesh.Version;
            line[1] = line[1] with { Z = end };
            RibbonMesh.Build(mesh, line, [_asphalt], Hills, keepsSpareRows: true);

            Assert.Same(positions, mesh.Positions);
            // The array reference stays the same, so the version is what reveals the new contents.
            Assert.True(mesh.Version > version);
            Assert.Equal((10f, end), (mesh.Bounds.Min.Z, mesh.Bounds.Max.Z));
            // Spare rows may remain in the arrays but must cover no area: the total has to be
            // width 8 times length, 320 and then 80.
            var area = mesh.Parts[0].Chunk(3).Sum(t => MathF.Abs(Vector3.Cross(positions[t[1]] - positions[t[0]], positions[t[2]] - positions[t[0]]).Y) / 2f);
            Assert.Equal(8f * (end - 10f), area, 0.1f);
        }
    }

    private static float Hills(Vector3 place) => MathF.Sin(place.X * 0.2f) + MathF.Cos(place.Z * 0.15f);

    private static Mesh Build(RibbonBand[] bands, params Vector3[] points)
    {
        var mesh = new Mesh();
        RibbonMesh.Build(mesh, Line(points), bands, Hills);
        return mesh;
    }
}
