using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Makes the simplified levels of detail that drafts of a moving camera draw. Works on plain arrays, on any thread.
/// </summary>
public static class MeshLevels
{
    /// <summary>Between the normals of vertices that may be merged.</summary>
    private const float LeastCosine = 0.3f;

    private const float LargestColorDifference = 0.15f;

    /// <summary>Levels up to this one also serve the light maps, which see the town from all sides and colour the full look.</summary>
    private const float FinestExact = 0.15f;

    /// <summary>How far the surfaces of each level may deviate, in metres.</summary>
    public static readonly float[] Tolerances = [0.05f, 0.1f, 0.2f, 0.4f];

    /// <param name="mesh">Is only read.</param>
    /// <param name="hasFronts">False for a mesh that is drawn from both sides.</param>
    /// <returns>For each level new positions for the same vertices, and the triangles that remain.</returns>
    public static (Vector3[] Positions, int[][] Parts)[] Create(Mesh mesh, bool hasFronts)
    {
        var (normals, surfaces, colors) = (mesh.Normals, mesh.Uv0, mesh.Colors);
        var count = mesh.Positions.Length;
        var hasSurfaces = normals.Length == count && surfaces.Length == count && colors.Length == count;
        var simplifier = new MeshSimplifier(mesh.Positions, mesh.Parts);
        return Array.ConvertAll(Tolerances, Simplify);

        (Vector3[] Positions, int[][] Parts) Simplify(float tolerance)
        {
            var level = simplifier.Simplify(tolerance);
            if (tolerance <= FinestExact) return level;
            if (hasSurfaces) simplifier.MergeSmoothVertices(level.Parts, AreSimilar);
            return hasFronts ? (level.Positions, VisibleTriangles.Keep(level.Positions, level.Parts, tolerance / 2)) : level;
        }

        bool AreSimilar(int a, int b) => surfaces[a].X == surfaces[b].X && Vector3.Dot(normals[a], normals[b]) > LeastCosine &&
                                         Vector4.Distance(colors[a], colors[b]) < LargestColorDifference;
    }
}
