using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>Colours and distances that a mesh interpolates between its vertices, such as those from a lawn's edge.</summary>
public sealed class MeshPaint(Vector4[] colors, Vector2[] distances)
{
    private const float ColorTolerance = 0.04f;

    /// <summary>In metres. Distances matter less, the larger they are.</summary>
    private const float DistanceTolerance = 0.1f;

    private const float RelativeTolerance = 0.05f;

    public bool AreEqual(int a, int b) => AreClose(colors[a], colors[b]) && AreClose(distances[a], distances[b]);

    /// <summary>Whether a vertex has the values at a place of the triangle a, b, c, given as shares of b and c.</summary>
    public bool Interpolates(int vertex, int a, int b, int c, float u, float v) =>
        AreClose(colors[vertex], colors[a] * (1 - u - v) + colors[b] * u + colors[c] * v) &&
        AreClose(distances[vertex], distances[a] * (1 - u - v) + distances[b] * u + distances[c] * v);

    private static bool AreClose(Vector4 color, Vector4 other) => Vector4.DistanceSquared(color, other) < ColorTolerance * ColorTolerance;

    private static bool AreClose(Vector2 distance, Vector2 other)
    {
        var (size, difference) = (Vector2.Abs(distance), Vector2.Abs(distance - other));
        return difference.X < DistanceTolerance + RelativeTolerance * size.X && difference.Y < DistanceTolerance + RelativeTolerance * size.Y;
    }
}
