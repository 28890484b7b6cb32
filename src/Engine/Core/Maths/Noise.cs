using System.Numerics;

namespace Korvex.Engine;

/// <summary>Deterministic 3D value noise in the range 0 to 1, with one lattice cell per metre.</summary>
public static class Noise
{
    public static float At(Vector3 position)
    {
        int x = (int)MathF.Floor(position.X), y = (int)MathF.Floor(position.Y), z = (int)MathF.Floor(position.Z);
        float u = Floats.SmoothStep(position.X - x), v = Floats.SmoothStep(position.Y - y), w = Floats.SmoothStep(position.Z - z);
        return Floats.Lerp(
            Floats.Lerp(LerpX(x, y, z, u), LerpX(x, y + 1, z, u), v),
            Floats.Lerp(LerpX(x, y, z + 1, u), LerpX(x, y + 1, z + 1, u), v), w);
    }

    private static float LerpX(int x, int y, int z, float u) => Floats.Lerp(LatticeValue(x, y, z), LatticeValue(x + 1, y, z), u);

    private static float LatticeValue(int x, int y, int z)
    {
        var hash = unchecked((uint)(x * 374761393 + y * 668265263 + z * 1274126177));
        hash = unchecked((hash ^ (hash >> 13)) * 1274126177u);
        return ((hash ^ (hash >> 16)) & 0xffff) / 65535f;
    }
}
