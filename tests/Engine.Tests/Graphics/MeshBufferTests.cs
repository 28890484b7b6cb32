/*
 * Checks that merging equal vertices in a mesh buffer shrinks it without changing what its
 * triangles look like.
 */
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Tests.Graphics;

public sealed class MeshBufferTests
{
    [Fact]
    public void Triangles_share_only_the_vertices_that_look_the_same()
    {
        var buffer = new MeshBuffer();
        foreach (var color in (Color[])[Color.White, Color.White, Color.Black])
            buffer.AddTriangle(Add(0, color), Add(1, color), Add(2, color));
        buffer.AddTriangle(Add(1, Color.White), Add(2, Color.White), Add(3, Color.White));
        // Taken before the merge, which changes the buffer itself.
        var before = buffer.ToMesh("Land");

        buffer.MergeEqualVertices();

        var merged = buffer.ToMesh("Land");
        // The twelve vertices shrink to four white places and three black ones, since equal
        // positions with different colours must stay apart.
        Assert.Equal(4 + 3, merged.Positions.Length);
        Assert.Equal(CornersOf(before), CornersOf(merged));

        // The two bits of the place give x and z, so 0 to 3 are the corners of a unit square.
        int Add(int place, Color color) => buffer.Add(new Vector3(place & 1, 0, place >> 1), Vector3.UnitY, color, 0);
    }

    private static IEnumerable<(Vector3 Position, Vector4 Color)> CornersOf(Mesh mesh) =>
        mesh.Parts[0].Select(vertex => (mesh.Positions[vertex], mesh.Colors[vertex]));
}
