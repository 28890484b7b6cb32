using System.Numerics;
using Korvex.Engine.Ui;

namespace Korvex.Engine.Desktop.Interface;

/// <summary>Compares the resolution of the UI's pictures with their size in the window.</summary>
internal static class PictureDetail
{
    /// <summary>A picture at exactly half its size must not fail by a rounding error.</summary>
    private const float Tolerance = 1.01f;

    /// <summary>How many times a batch's texture can be halved and still has a pixel for each one that it covers in the window.</summary>
    public static int SpareLevels(CanvasGeometry geometry, in UiBatch batch)
    {
        var vertices = geometry.Vertices;
        var indices = geometry.Indices.Slice(batch.First, batch.Count);
        var size = new Vector2(batch.Texture!.Width, batch.Texture.Height);
        var texelsPerPixel = size.X * size.Y;
        for (var i = 0; i < indices.Length; i += 3)
        {
            var (a, b, c) = (vertices[indices[i]], vertices[indices[i + 1]], vertices[indices[i + 2]]);
            var pixels = Area(Flat(b.Position - a.Position), Flat(c.Position - a.Position));
            if (pixels > 0) texelsPerPixel = MathF.Min(texelsPerPixel, Area((b.Uv0 - a.Uv0) * size, (c.Uv0 - a.Uv0) * size) / pixels);
        }

        return BitOperations.Log2((uint)(texelsPerPixel * Tolerance)) / 2;
    }

    private static Vector2 Flat(Vector3 position) => new(position.X, position.Y);

    private static float Area(Vector2 a, Vector2 b) => MathF.Abs(a.X * b.Y - a.Y * b.X);
}
