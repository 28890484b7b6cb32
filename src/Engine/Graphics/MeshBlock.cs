namespace Korvex.Engine.Graphics;

/// <summary>
/// A stretch of a mesh that 16-bit indices can name. Corners lists which of the mesh's corners it holds, null all of
/// them; ranges say where each part's triangles stand among the indices.
/// </summary>
public sealed record MeshBlock(int[]? Corners, ushort[] Indices, (int Part, int First, int Count)[] Ranges)
{
    public const int Most = ushort.MaxValue;

    /// <summary>One block for an ordinary mesh, several for a large one such as a terrain tile.</summary>
    public static List<MeshBlock> Split(Mesh mesh)
    {
        if (mesh.Positions.Length <= Most) return [Whole(mesh)];
        var blocks = new List<MeshBlock>();
        var places = new int[mesh.Positions.Length];
        Array.Fill(places, -1);
        var corners = new List<int>();
        var indices = new List<ushort>();
        for (var part = 0; part < mesh.Parts.Length; part++)
        {
            var triangles = mesh.Parts[part];
            for (var i = 0; i < triangles.Length; i += 3)
            {
                if (corners.Count > Most - 3) Close(part);
                for (var k = 0; k < 3; k++)
                {
                    var corner = triangles[i + k];
                    if (places[corner] < 0)
                    {
                        places[corner] = corners.Count;
                        corners.Add(corner);
                    }

                    indices.Add((ushort)places[corner]);
                }
            }

            Close(part);
        }

        return blocks;

        void Close(int part)
        {
            if (indices.Count > 0) blocks.Add(new MeshBlock([.. corners], [.. indices], [(part, 0, indices.Count)]));
            foreach (var corner in corners) places[corner] = -1;
            corners.Clear();
            indices.Clear();
        }
    }

    private static MeshBlock Whole(Mesh mesh)
    {
        var indices = new ushort[mesh.Parts.Sum(static p => p.Length)];
        var ranges = new List<(int, int, int)>();
        var at = 0;
        for (var part = 0; part < mesh.Parts.Length; part++)
        {
            ranges.Add((part, at, mesh.Parts[part].Length));
            foreach (var index in mesh.Parts[part]) indices[at++] = checked((ushort)index);
        }

        return new MeshBlock(null, indices, [.. ranges]);
    }
}
