using System.Numerics;
using System.Runtime.InteropServices;

namespace Korvex.ModelMaker.Meshes;

/// <summary>A vertex as the renderer reads it. The field order is the byte layout in the file.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Vertex(
    Vector3 Position, Vector3 Normal, Vector4 Color, Vector2 Surface, Vector2 Details)
{
    /// <summary>Quantized below what is visible, so that neighbouring triangles share vertices.</summary>
    public static Vertex Rounded(Vector3 position, Vector3 normal, Color color, Surface surface, Vector2 details)
    {
        const float Millimetres = 1000, Directions = 500, Shades = 255;
        var paint = color.Clamped();
        return new Vertex(
            new Vector3(Round(position.X, Millimetres), Round(position.Y, Millimetres), Round(position.Z, Millimetres)),
            new Vector3(Round(normal.X, Directions), Round(normal.Y, Directions), Round(normal.Z, Directions)),
            new Vector4(Round(paint.Red, Shades), Round(paint.Green, Shades), Round(paint.Blue, Shades), 1),
            new Vector2((int)surface, 0),
            new Vector2(Round(details.X, 100), Round(details.Y, 100)));
    }

    // Adding zero turns -0 into 0: the two are equal, but not the same bytes.
    private static float Round(float value, float steps) => MathF.Round(value * steps) / steps + 0f;
}
