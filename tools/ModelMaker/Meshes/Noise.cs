/*
 * Gives each whole-number grid point a fixed hashed value and blends the eight points around a
 * position, so that the same position gets the same noise on every run.
 */
using System.Numerics;

namespace Korvex.ModelMaker.Meshes;

/// <summary>Smooth 3D noise from 0 to 1, for organic shapes.</summary>
public static class Noise
{
    public static float At(Vector3 point)
    {
        // Rounds down, not towards zero, so that -0.3 lies 0.7 into cell -1.
        int x = (int)MathF.Floor(point.X), y = (int)MathF.Floor(point.Y), z = (int)MathF.Floor(point.Z);
        float u = Ease(point.X - x), v = Ease(point.Y - y), w = Ease(point.Z - z);
        return float.Lerp(Layer(x, y, z, u, v), Layer(x, y, z + 1, u, v), w);
    }

    private static float Layer(int x, int y, int z, float u, float v) => float.Lerp(
        float.Lerp(Corner(x, y, z), Corner(x + 1, y, z), u),
        float.Lerp(Corner(x, y + 1, z), Corner(x + 1, y + 1, z), u), v);

    /// <summary>
    /// Level at 0 and 1, so that no crease shows where two cells meet; 0.25 becomes 0.156.
    /// </summary>
    private static float Ease(float t) => t * t * (3 - 2 * t);

    private static float Corner(int x, int y, int z)
    {
        var hash = (uint)(x * 374761393 + y * 668265263 + z * 1274126177);
        hash = (hash ^ hash >> 13) * 1274126177u;
        return ((hash ^ hash >> 16) & 0xffff) / 65535f;
    }
}
