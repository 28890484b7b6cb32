using System.Numerics;

namespace Korvex.Engine;

/// <summary>Smooth random values over space, 0 to 1, about one hill for each metre. The same place always has the same value.</summary>
public static class Noise
{
    public static float At(Vector3 place)
    {
        int x = (int)MathF.Floor(place.X), y = (int)MathF.Floor(place.Y), z = (int)MathF.Floor(place.Z);
        float u = Floats.SmoothStep(place.X - x), v = Floats.SmoothStep(place.Y - y), w = Floats.SmoothStep(place.Z - z);
        return Floats.Lerp(
            Floats.Lerp(Along(x, y, z, u), Along(x, y + 1, z, u), v),
            Floats.Lerp(Along(x, y, z + 1, u), Along(x, y + 1, z + 1, u), v), w);
    }

    private static float Along(int x, int y, int z, float u) => Floats.Lerp(Corner(x, y, z), Corner(x + 1, y, z), u);

    private static float Corner(int x, int y, int z)
    {
        var hash = unchecked((uint)(x * 374761393 + y * 668265263 + z * 1274126177));
        hash = unchecked((hash ^ (hash >> 13)) * 1274126177u);
        return ((hash ^ (hash >> 16)) & 0xffff) / 65535f;
    }
}
