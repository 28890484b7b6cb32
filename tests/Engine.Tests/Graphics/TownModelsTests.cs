/*
 * Reads the model files below the content folder and checks what they contain. The first test goes
 * through all of them and gathers its findings in a list, so one run names each model at fault
 * instead of stopping at the first. It relies on two helpers, one comparing triangle winding with
 * the stored normals and one measuring how far the bounds are from the origin. The second test
 * looks at the child objects of a single model.
 */
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Tests.Graphics;

public sealed class TownModelsTests
{
    /// <summary>
    /// Compared with the whole part of a vertex's texture X to pick the triangles that the winding
    /// check leaves out.
    /// </summary>
    private const int Blade = 13;

    private static readonly string _models = Path.Combine(DataFolders.FindContent(), "Models");

    /// <summary>Catches mirrored or wrongly scaled models, an easy mistake when one is replaced by hand.</summary>
    [Fact]
    public void Every_model_has_outward_faces_a_sane_size_and_is_at_its_origin()
    {
        var problems = new List<string>();
        foreach (var path in Directory.EnumerateFiles(_models, "*.glb", SearchOption.AllDirectories))
        {
            var name = Path.GetFileNameWithoutExtension(path);
            // Only the first mesh of a file is measured.
            var mesh = ModelReader.Read(name, File.ReadAllBytes(path)).Meshes[0];
            var inverted = FractionOfInvertedTriangles(mesh);
            if (inverted > 0.02f) problems.Add($"{name}: {inverted:P0} of the triangles are inverted");
            if (DistanceToOrigin(mesh.Bounds) > 0.5f) problems.Add($"{name}: away from its origin");
            // The size is the diagonal of the bounds, not the longest side.
            if (mesh.Bounds.Size.Length() is < 0.2f or > 40) problems.Add($"{name}: {mesh.Bounds.Size.Length()} m large");
        }

        Assert.Empty(problems);
    }

    [Fact]
    public void The_mill_keeps_its_sails_as_a_part_that_can_turn()
    {
        var path = Path.Combine(_models, "Houses", "House_Windmill.glb");

        var mill = ModelReader.Read("Mill", File.ReadAllBytes(path)).Template;

        // Fails unless there is exactly one child, and returns it.
        var sails = Assert.Single(mill.Children);
        Assert.Equal("Sails", sails.Name);
        Assert.True(sails.Transform.LocalPosition is { Y: > 10, Z: > 3 }, "the sails are in front of the cap, on the door's side");
    }

    private static float FractionOfInvertedTriangles(Mesh mesh)
    {
        var (inverted, all) = (0, 0);
        foreach (var part in mesh.Parts)
            for (var i = 0; i < part.Length; i += 3)
            {
                var (a, b, c) = (part[i], part[i + 1], part[i + 2]);
                // The cast drops the fraction, so 13.7 matches too, and the first corner decides
                // for the whole triangle.
                if ((int)mesh.Uv0[a].X == Blade) continue;   // cloth and leaves are double-sided
                // The winding gives this normal its direction. A negative dot product with the
                // summed vertex normals means that the two point to opposite sides; a triangle
                // without area gives zero and counts as correct.
                var front = Vector3.Cross(mesh.Positions[b] - mesh.Positions[a], mesh.Positions[c] - mesh.Positions[a]);
                if (Vector3.Dot(front, mesh.Normals[a] + mesh.Normals[b] + mesh.Normals[c]) < 0) inverted++;
                all++;
            }

        // A mesh with nothing to count yields 0 instead of the NaN of 0 / 0.
        return all == 0 ? 0 : (float)inverted / all;
    }

    /// <summary>
    /// Clamping the origin into the box gives the box's nearest point, so the result is 0 when the
    /// origin is inside.
    /// </summary>
    private static float DistanceToOrigin(Bounds bounds) => Vector3.Clamp(Vector3.Zero, bounds.Min, bounds.Max).Length();
}
