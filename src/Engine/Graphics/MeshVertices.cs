using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Removes vertices that make no difference: they take memory, and software drivers transform every vertex of a draw call. Works on
/// plain arrays, on any thread.
/// </summary>
public static class MeshVertices
{
    /// <summary>Returns the same triangles with shared vertices, where those agree in position and all attributes.</summary>
    public static Mesh MergeEqual(Mesh mesh)
    {
        // The vertices at one position form a list, because few of them differ.
        var lastAt = new Dictionary<Vector3, int>(mesh.Positions.Length);
        var previous = new int[mesh.Positions.Length];
        var replacements = new int[mesh.Positions.Length];
        for (var vertex = 0; vertex < replacements.Length; vertex++) replacements[vertex] = Find(vertex);
        return DropUnused(mesh, mesh.Positions, Array.ConvertAll(mesh.Parts, part => Array.ConvertAll(part, vertex => replacements[vertex])));

        int Find(int vertex)
        {
            var last = lastAt.GetValueOrDefault(mesh.Positions[vertex], -1);
            for (var other = last; other >= 0; other = previous[other])
                if (AreEqual(mesh, other, vertex)) return other;
            previous[vertex] = last;
            return lastAt[mesh.Positions[vertex]] = vertex;
        }
    }

    /// <summary>Returns a mesh with other triangles, and only the vertices that they use.</summary>
    /// <param name="mesh">Has the attributes.</param>
    /// <param name="positions">Replace those of the mesh.</param>
    /// <param name="parts">Replace those of the mesh.</param>
    public static Mesh DropUnused(Mesh mesh, Vector3[] positions, int[][] parts)
    {
        var used = new List<int>();
        var renumbered = new int[positions.Length];
        var newParts = Array.ConvertAll(parts, part => Array.ConvertAll(part, vertex =>
        {
            if (renumbered[vertex] == 0)
            {
                used.Add(vertex);
                renumbered[vertex] = used.Count;
            }

            return renumbered[vertex] - 1;
        }));
        return new Mesh
        {
            Name = mesh.Name,
            Positions = Pick(positions),
            Normals = Pick(mesh.Normals),
            Colors = Pick(mesh.Colors),
            Uv0 = Pick(mesh.Uv0),
            Uv1 = Pick(mesh.Uv1),
            Uv2 = Pick(mesh.Uv2),
            Uv3 = Pick(mesh.Uv3),
            Parts = newParts,
        };

        T[] Pick<T>(T[] values)
        {
            if (values.Length < positions.Length) return [];
            var picked = new T[used.Count];
            for (var i = 0; i < picked.Length; i++) picked[i] = values[used[i]];
            return picked;
        }
    }

    private static bool AreEqual(Mesh mesh, int a, int b) =>
        AreEqual(mesh.Normals, a, b) && AreEqual(mesh.Colors, a, b) && AreEqual(mesh.Uv0, a, b) && AreEqual(mesh.Uv1, a, b) &&
        AreEqual(mesh.Uv2, a, b) && AreEqual(mesh.Uv3, a, b);

    private static bool AreEqual<T>(T[] values, int a, int b) where T : struct, IEquatable<T> =>
        values.Length == 0 || values[a].Equals(values[b]);
}
