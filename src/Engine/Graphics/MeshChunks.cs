using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>A range of the index buffer that belongs to one part. Without bounds it is never culled on its own.</summary>
public readonly record struct MeshChunk(int Part, int First, int Count, Bounds? Bounds);

/// <summary>
/// The index buffer of a mesh. The triangles of large parts, such as the land, are grouped by ground grid cell, so that a small
/// region can be drawn without submitting all of them.
/// </summary>
public sealed record MeshChunks(int[] Indices, MeshChunk[] Chunks)
{
    private const int MinTriangles = 4000;
    private const float MinExtent = 40;
    private const int Grid = 12;

    public static MeshChunks Split(Mesh mesh)
    {
        var indices = new int[mesh.Parts.Sum(static part => part.Length)];
        var chunks = new List<MeshChunk>();
        var first = 0;
        for (var part = 0; part < mesh.Parts.Length; part++)
        {
            var triangles = mesh.Parts[part];
            if (triangles.Length >= MinTriangles * 3 && mesh.Bounds.Size.Length() >= MinExtent) Group(mesh, part, first, indices, chunks);
            else
            {
                triangles.CopyTo(indices, first);
                chunks.Add(new MeshChunk(part, first, triangles.Length, null));
            }

            first += triangles.Length;
        }

        return new MeshChunks(indices, [.. chunks]);
    }

    /// <summary>A counting sort, which keeps the order of the triangles within each cell.</summary>
    private static void Group(Mesh mesh, int part, int first, int[] indices, List<MeshChunk> chunks)
    {
        var triangles = mesh.Parts[part];
        var positions = mesh.Positions;
        var all = mesh.Bounds;
        var scale = new Vector3(Grid) / Vector3.Max(all.Size, Vector3.One);
        var squares = new byte[triangles.Length / 3];
        var counts = new int[Grid * Grid];
        var bounds = new Bounds[Grid * Grid];
        for (var i = 0; i < squares.Length; i++)
        {
            var (a, b, c) = (positions[triangles[i * 3]], positions[triangles[i * 3 + 1]], positions[triangles[i * 3 + 2]]);
            var triangle = new Bounds(Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
            var at = (triangle.Center - all.Min) * scale;
            var square = Math.Clamp((int)at.Z, 0, Grid - 1) * Grid + Math.Clamp((int)at.X, 0, Grid - 1);
            squares[i] = (byte)square;
            bounds[square] = counts[square] == 0 ? triangle : bounds[square].Union(triangle);
            counts[square] += 3;
        }

        // Explicit bounds include a margin for vertex displacement, and every chunk needs the same margin.
        var below = Vector3.Max(positions.Aggregate(Vector3.Min) - all.Min, Vector3.Zero);
        var above = Vector3.Max(all.Max - positions.Aggregate(Vector3.Max), Vector3.Zero);
        var next = new int[counts.Length];
        for (var square = 0; square < counts.Length; square++)
        {
            next[square] = first;
            var padded = new Bounds(bounds[square].Min - below, bounds[square].Max + above);
            if (counts[square] > 0) chunks.Add(new MeshChunk(part, first, counts[square], padded));
            first += counts[square];
        }

        for (var i = 0; i < squares.Length; i++)
        {
            Array.Copy(triangles, i * 3, indices, next[squares[i]], 3);
            next[squares[i]] += 3;
        }
    }
}
