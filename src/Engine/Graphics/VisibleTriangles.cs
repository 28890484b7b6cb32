using System.Buffers;
using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Finds the triangles of a mesh that can be seen from above, as cameras see a town. The others, such as the undersides and the
/// backs of window frames, need not be drawn from afar. Works on plain arrays, on any thread.
/// </summary>
public static class VisibleTriangles
{
    private const int Directions = 24;
    private const int MaxSide = 256;

    /// <summary>What must be seen of a triangle in all directions together, in square metres.</summary>
    private const float SmallestArea = 0.2f;

    /// <summary>In degrees above the horizon. The directions alternate between them.</summary>
    private static readonly float[] _elevations = [14, 36, 60];

    /// <summary>
    /// Removes the hidden triangles, which must be clockwise from their front. <paramref name="pixel"/> is the size in metres of the
    /// smallest detail that counts.
    /// </summary>
    public static int[][] Keep(Vector3[] positions, int[][] parts, float pixel)
    {
        var pixelsSeen = Array.ConvertAll(parts, static part => new int[part.Length / 3]);
        var projected = new Vector3[positions.Length];
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var part in parts)
            foreach (var vertex in part)
                (min, max) = (Vector3.Min(min, positions[vertex]), Vector3.Max(max, positions[vertex]));
        var center = (min + max) / 2;
        var radius = (max - min).Length() / 2;
        var side = Math.Clamp((int)(2 * radius / pixel) + 1, 1, MaxSide);
        var scale = side / (2 * radius);
        var depths = ArrayPool<float>.Shared.Rent(side * side);
        var seen = ArrayPool<int>.Shared.Rent(side * side);

        for (var i = 0; i < Directions; i++)
        {
            var rotation = Matrix4x4.CreateRotationY(i * MathF.Tau / Directions) *
                           Matrix4x4.CreateRotationX(float.DegreesToRadians(_elevations[i % _elevations.Length]));
            for (var vertex = 0; vertex < positions.Length; vertex++)
                projected[vertex] = Vector3.Transform(positions[vertex] - center, rotation) * scale + new Vector3(side / 2f);
            Array.Fill(depths, float.MaxValue);
            Array.Fill(seen, -1);
            var first = 0;
            foreach (var part in parts)
            {
                for (var at = 0; at + 2 < part.Length; at += 3)
                    Draw(projected[part[at]], projected[part[at + 1]], projected[part[at + 2]], first + at / 3, side, depths, seen);
                first += part.Length / 3;
            }

            foreach (var triangle in seen) Count(triangle, pixelsSeen);
        }

        ArrayPool<float>.Shared.Return(depths);
        ArrayPool<int>.Shared.Return(seen);

        var fewest = Math.Max(1, (int)(SmallestArea * scale * scale));
        return [.. parts.Select((part, index) => Select(part, pixelsSeen[index], fewest))];
    }

    private static void Count(int triangle, int[][] pixelsSeen)
    {
        if (triangle < 0) return;
        var part = 0;
        while (triangle >= pixelsSeen[part].Length) triangle -= pixelsSeen[part++].Length;
        pixelsSeen[part][triangle]++;
    }

    private static int[] Select(int[] part, int[] pixelsSeen, int fewest)
    {
        var kept = new List<int>(part.Length);
        for (var i = 0; i < pixelsSeen.Length; i++)
            if (pixelsSeen[i] >= fewest) kept.AddRange(part.AsSpan(i * 3, 3));
        return [.. kept];
    }

    /// <summary>Draws a front-facing triangle into the depth buffer. The view is along the z axis, from its positive end.</summary>
    private static void Draw(Vector3 a, Vector3 b, Vector3 c, int triangle, int side, float[] depths, int[] seen)
    {
        var area = Cross(a, b, c);
        if (area <= 0) return;
        var (left, right) = (Math.Max(0, (int)Math.Min(a.X, Math.Min(b.X, c.X))), Math.Min(side - 1, (int)Math.Max(a.X, Math.Max(b.X, c.X))));
        var (bottom, top) = (Math.Max(0, (int)Math.Min(a.Y, Math.Min(b.Y, c.Y))), Math.Min(side - 1, (int)Math.Max(a.Y, Math.Max(b.Y, c.Y))));
        for (var y = bottom; y <= top; y++)
            for (var x = left; x <= right; x++)
            {
                var at = new Vector3(x + 0.5f, y + 0.5f, 0);
                var (u, v) = (Cross(b, c, at) / area, Cross(c, a, at) / area);
                if (u < 0 || v < 0 || u + v > 1) continue;
                var depth = -(u * a.Z + v * b.Z + (1 - u - v) * c.Z);
                if (depth >= depths[y * side + x]) continue;
                depths[y * side + x] = depth;
                seen[y * side + x] = triangle;
            }
    }

    private static float Cross(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
