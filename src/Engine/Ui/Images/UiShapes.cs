using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>Mesh builders for rounded and nine-sliced rectangles.</summary>
internal static class UiShapes
{
    /// <summary>
    /// Adds a rounded rectangle that the shader anti-aliases. Each vertex carries its offset from the centre, the half size and
    /// the radius. The quad is one pixel larger on every side to fit the soft edge.
    /// </summary>
    public static void AddRounded(UiMesh mesh, Rect rect, Color color, float radius, float pixelsPerUnit, Vector4? uv = null)
    {
        rect = SnapToPixels(rect, pixelsPerUnit);
        var half = rect.Size / 2;
        if (half.X <= 0 || half.Y <= 0) return;
        var shape = new Vector4(half, MathF.Min(radius, MathF.Min(half.X, half.Y)), 1);
        var soft = 1 / MathF.Max(pixelsPerUnit, 0.01f);
        var white = UiAtlas.Current.White;
        var first = mesh.VertexCount;
        for (var i = 0; i < 4; i++)
        {
            var side = new Vector2(i is 0 or 1 ? -1 : 1, i is 0 or 3 ? -1 : 1);
            var from = side * (half + new Vector2(soft));
            var texCoord = uv is { } part
                ? new Vector2(part.X + part.Z, part.Y + part.W) / 2 + from / rect.Size * new Vector2(part.Z - part.X, part.W - part.Y)
                : white;
            mesh.AddVertex(new UiVertex(new Vector3(rect.Center + from, 0), color, texCoord, from, default, shape));
        }

        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first + 2, first + 3, first);
    }

    /// <summary>Adds a nine-slice: fixed-size corners, stretched edges and centre. The bleed extends outside the rectangle.</summary>
    public static void AddSliced(UiMesh mesh, Rect rect, Color color, Sprite sprite, float pixelsPerUnit, bool fillsCenter)
    {
        var (border, bleed) = (sprite.Border, sprite.Bleed);
        rect = SnapToPixels(rect, pixelsPerUnit);
        // If the rectangle is smaller than its borders, shrink them so that they do not overlap.
        var squeeze = new Vector2(MathF.Min(1, rect.Width / MathF.Max(1e-3f, border.X + border.Z)),
            MathF.Min(1, rect.Height / MathF.Max(1e-3f, border.Y + border.W)));
        var uv = sprite.UvFor(sprite.Size, pixelsPerUnit);
        var (outer, inner) = (sprite.Shrink(uv, -bleed, pixelsPerUnit), sprite.Shrink(uv, border, pixelsPerUnit));
        Span<float> x = [rect.XMin - bleed.X, rect.XMin + border.X * squeeze.X, rect.XMax - border.Z * squeeze.X, rect.XMax + bleed.Z];
        Span<float> y = [rect.YMin - bleed.Y, rect.YMin + border.Y * squeeze.Y, rect.YMax - border.W * squeeze.Y, rect.YMax + bleed.W];
        Span<float> u = [outer.X, inner.X, inner.Z, outer.Z];
        Span<float> v = [outer.Y, inner.Y, inner.W, outer.W];
        var first = mesh.VertexCount;
        Color32 tint = color;
        for (var i = 0; i < 16; i++) mesh.AddVertex(new Vector3(x[i & 3], y[i >> 2], 0), tint, new Vector2(u[i & 3], v[i >> 2]));
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
            {
                if (row == 1 && column == 1 && !fillsCenter) continue;
                var corner = first + row * 4 + column;
                mesh.AddTriangle(corner, corner + 4, corner + 5);
                mesh.AddTriangle(corner + 5, corner + 1, corner);
            }
    }

    /// <summary>Snaps the edges to whole pixels relative to the pivot, so that they are crisp at every window size.</summary>
    private static Rect SnapToPixels(Rect rect, float pixelsPerUnit) => Rect.FromMinMax(
        MathF.Round(rect.XMin * pixelsPerUnit) / pixelsPerUnit, MathF.Round(rect.YMin * pixelsPerUnit) / pixelsPerUnit,
        MathF.Round(rect.XMax * pixelsPerUnit) / pixelsPerUnit, MathF.Round(rect.YMax * pixelsPerUnit) / pixelsPerUnit);
}
