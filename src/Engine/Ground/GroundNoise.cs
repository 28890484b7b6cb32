/*
 * Blends hashed values at the four whole-numbered corners round a place; the layer selects another
 * pattern.
 */
using System.Numerics;

namespace Korvex.Engine;

/// <summary>Smooth random numbers over the land, from 0 to 1, the same on every machine.</summary>
public static class GroundNoise
{
    public static float At(Vector2 at, int layer = 0)
    {
        // Floor, unlike a plain cast, keeps cells even below zero: -0.5 belongs to cell -1.
        var (x, y) = ((int)MathF.Floor(at.X), (int)MathF.Floor(at.Y));
        var (u, v) = (Floats.SmoothStep(0, 1, at.X - x), Floats.SmoothStep(0, 1, at.Y - y));
        return float.Lerp(float.Lerp(Corner(x, y, layer), Corner(x + 1, y, layer), u),
            float.Lerp(Corner(x, y + 1, layer), Corner(x + 1, y + 1, layer), u), v);
    }

    private static float Corner(int x, int y, int layer)
    {
        var hash = unchecked((uint)(x * 374761393 + y * 668265263 + layer * 1274126177));
        hash = (hash ^ hash >> 13) * 1274126177u;
        // Sixteen bits divided by 65535, so 1 itself is possible.
        return ((hash ^ hash >> 16) & 0xffff) / 65535f;
    }
}
