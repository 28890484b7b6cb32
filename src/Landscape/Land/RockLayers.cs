using System.Numerics;
using Korvex.Engine;

namespace Korvex.Landscape;

/// <summary>The three broad layers of a land's rock, bottom up.</summary>
internal static class RockLayers
{
    // How far the boundary between two layers rises and falls.
    private const float Wave = 2.4f;

    private static readonly float[] _tops = [7f, 14.5f];

    public static LandPaint[] PaintsOf(LandPalette palette)
    {
        var rock = new LandPaint(LandMaterial.Matte, palette.Rock);
        return [rock.Tinted(0.84f, 0.84f, 0.87f), rock.Tinted(0.99f, 0.97f, 0.94f), rock.Tinted(1.08f, 1.07f, 1.05f)];
    }

    /// <summary>The average height at which a layer of the mountains ends. The last one has no end.</summary>
    public static float TopOf(int layer) => layer < _tops.Length ? _tops[layer] : float.MaxValue;

    /// <summary>The height at which a layer of the mountains ends at a point, alike for all peaks.</summary>
    public static float TopAt(int layer, Vector3 position) =>
        TopOf(layer) + Wave * (Noise.At(new Vector3(position.X * 0.06f, layer, position.Z * 0.06f)) - 0.5f);
}
