/*
 * Runs the visibility filter on three nested or overlapping boxes and counts the triangles left in
 * each. All boxes share one position array, and each part holds the indices of one box.
 */
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Tests.Graphics;

public sealed class VisibleTrianglesTests
{
    [Fact]
    public void Keeps_what_a_camera_above_the_ground_can_see_from_any_side()
    {
        var house = Box(new Vector3(-3, 0, -3), new Vector3(3, 5, 3));
        var furniture = Box(new Vector3(-1, 1, -1), new Vector3(1, 2, 1));
        // The chimney starts inside the house and rises 1 above its roof, while the furniture is
        // enclosed completely.
        var chimney = Box(new Vector3(1, 4, 1), new Vector3(2, 6, 2));
        Vector3[] positions = [.. house, .. furniture, .. chimney];
        // Each box has 8 vertices, so its indices are shifted by 0, 8 or 16.
        var parts = new[] { 0, 8, 16 }.Select(first => Array.ConvertAll(BoxTriangles, vertex => first + vertex)).ToArray();

        var kept = VisibleTriangles.Keep(positions, parts, 0.1f);

        const int WithoutFloor = 10;
        // A part that loses everything stays in the result as an empty array, so part numbers keep
        // their meaning.
        Assert.Equal([WithoutFloor, 0, WithoutFloor], kept.Select(static part => part.Length / 3));
        Assert.All(kept[0].Chunk(3), triangle => Assert.Contains(triangle, vertex => positions[vertex].Y > 0));
    }

    /// <summary>Clockwise from outside.</summary>
    private static int[] BoxTriangles =>
    [
        0, 2, 1, 1, 2, 3, 4, 5, 6, 5, 7, 6, // z
        0, 1, 4, 1, 5, 4, 2, 6, 3, 3, 6, 7, // y
        0, 4, 2, 2, 4, 6, 1, 3, 5, 3, 7, 5, // x
    ];

    /// <summary>
    /// The bits of the index choose the corner: 5 is binary 101, so it takes the maximum X, the
    /// minimum Y and the maximum Z. BoxTriangles depends on this numbering.
    /// </summary>
    private static Vector3[] Box(Vector3 min, Vector3 max) =>
        [.. Enumerable.Range(0, 8).Select(i => new Vector3((i & 1) == 0 ? min.X : max.X, (i & 2) == 0 ? min.Y : max.Y, (i & 4) == 0 ? min.Z : max.Z))];
}
