using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>The side from which a plain quad fills. The value is the corner at which the fill starts.</summary>
public enum FillDirection
{
    LeftToRight = 0,
    TopToBottom = 1,
    RightToLeft = 2,
    BottomToTop = 3,
}

/// <summary>The column of a nine-slice mesh in which the fill ends.</summary>
public enum FillState
{
    Empty = 0,
    LeftSection = 1,
    MidSection = 2,
    RightSection = 3,
    Full = 4,
}

/// <summary>The four edges of a quadrilateral, with normals pointing outwards.</summary>
internal readonly record struct QuadEdges(Line2d Left, Line2d Top, Line2d Right, Line2d Bottom)
{
    /// <summary>Moves the edges outwards by left, bottom, right, top.</summary>
    public QuadEdges Grow(Vector4 by) => new(Move(Left, by.X), Move(Top, by.W), Move(Right, by.Z), Move(Bottom, by.Y));

    public bool Contains(Vector2 point) =>
        Line2d.SignedDistance(point, Left) <= 0 && Line2d.SignedDistance(point, Top) <= 0 &&
        Line2d.SignedDistance(point, Right) <= 0 && Line2d.SignedDistance(point, Bottom) <= 0;

    private static Line2d Move(Line2d line, float by) => new(line.Normal, line.Distance + by);
}

/// <summary>A quadrilateral that builds the plain and the nine-slice mesh of the gradient and distorted images.</summary>
internal readonly record struct QuadShape(Vector2 BottomLeft, Vector2 TopLeft, Vector2 TopRight, Vector2 BottomRight)
{
    public QuadEdges Edges => new(
        new Line2d(BottomLeft, TopLeft), new Line2d(TopLeft, TopRight), new Line2d(TopRight, BottomRight), new Line2d(BottomRight, BottomLeft));

    // The nine-slice vertices come corner patch by corner patch; these are their places in the 4 x 4 grid.
    private static ReadOnlySpan<byte> Columns => [0, 0, 1, 1, 0, 1, 1, 0, 3, 3, 2, 2, 3, 2, 2, 3];

    private static ReadOnlySpan<byte> Rows => [0, 1, 1, 0, 3, 3, 2, 2, 3, 2, 2, 3, 0, 0, 1, 1];

    public static QuadShape Of(Rect rect) => new(rect.Min, new Vector2(rect.XMin, rect.YMax), rect.Max, new Vector2(rect.XMax, rect.YMin));

    public void AddPlain(UiMesh mesh, CornerColors colors, Vector4 uv, FillDirection direction = FillDirection.LeftToRight, float fill = 1)
    {
        ReadOnlySpan<Vector2> positions = [BottomLeft, TopLeft, TopRight, BottomRight];
        ReadOnlySpan<Color> tints = [colors.BottomLeft, colors.TopLeft, colors.TopRight, colors.BottomRight];
        ReadOnlySpan<Vector2> uvs = [new(uv.X, uv.Y), new(uv.X, uv.W), new(uv.Z, uv.W), new(uv.Z, uv.Y)];
        for (var i = 0; i < 4; i++)
        {
            // Vertices 0 and 1 stay on the starting edge; 2 and 3 move away from 1 and 0 with the fill.
            var to = ((int)direction + i) % 4;
            var from = i < 2 ? to : ((int)direction + 3 - i) % 4;
            mesh.AddVertex(
                new Vector3(Vector2.Lerp(positions[from], positions[to], fill), 0), Color.Lerp(tints[from], tints[to], fill),
                Vector2.Lerp(uvs[from], uvs[to], fill));
        }

        AddPatch(mesh, 0, 1, 2, 3);
    }

    /// <summary>Keeps the borders of the sprite at their size. The fill always runs from the left.</summary>
    public static void AddNineSlice(
        UiMesh mesh, QuadEdges outer, Vector2 size, Sprite sprite, CornerColors colors, bool fillCenter, float fill = 1)
    {
        if (size.X <= 0 || size.Y <= 0) return;
        var border = sprite.Border;
        var inner = outer.Grow(-border);
        Span<Line2d> verticals = [outer.Left, inner.Left, inner.Right, outer.Right];
        Span<float> u = [sprite.OuterUv.X, sprite.InnerUv.X, sprite.InnerUv.Z, sprite.OuterUv.Z];
        Span<float> x = [0, border.X / size.X, 1 - border.Z / size.X, 1];
        ReadOnlySpan<Line2d> horizontals = [outer.Bottom, inner.Bottom, inner.Top, outer.Top];
        ReadOnlySpan<float> v = [sprite.OuterUv.Y, sprite.InnerUv.Y, sprite.InnerUv.W, sprite.OuterUv.W];
        ReadOnlySpan<float> y = [0, border.Y / size.Y, 1 - border.W / size.Y, 1];

        var state = GetFillState(fill, x[1], x[2]);
        if (state == FillState.Empty) return;
        if (state != FillState.Full)
        {
            // The column in which the fill ends is cut by pulling its right side in.
            var side = (int)state;
            var t = Floats.Clamp01((fill - x[side - 1]) / (x[side] - x[side - 1]));
            verticals[side] = Line2d.Lerp(verticals[side - 1], verticals[side], t);
            u[side] = Floats.Lerp(u[side - 1], u[side], t);
            x[side] = fill;
        }

        for (var i = 0; i < Columns.Length; i++)
        {
            var position = verticals[Columns[i]].Collision(horizontals[Rows[i]]);
            mesh.AddVertex(new Vector3(position, 0), colors.At(x[Columns[i]], y[Rows[i]]), new Vector2(u[Columns[i]], v[Rows[i]]));
        }

        AddPatch(mesh, 0, 1, 2, 3);
        AddPatch(mesh, 1, 7, 6, 2);
        AddPatch(mesh, 4, 5, 6, 7);
        if (state < FillState.MidSection) return;

        AddPatch(mesh, 5, 11, 10, 6);
        if (fillCenter) AddPatch(mesh, 2, 6, 10, 14);
        AddPatch(mesh, 2, 14, 13, 3);
        if (state < FillState.RightSection) return;

        AddPatch(mesh, 8, 9, 10, 11);
        AddPatch(mesh, 9, 15, 14, 10);
        AddPatch(mesh, 12, 13, 14, 15);
    }

    private static FillState GetFillState(float fill, float left, float right) => fill switch
    {
        <= 0 => FillState.Empty,
        >= 1 => FillState.Full,
        _ when fill > right => FillState.RightSection,
        _ when fill > left => FillState.MidSection,
        _ => FillState.LeftSection,
    };

    private static void AddPatch(UiMesh mesh, int a, int b, int c, int d)
    {
        mesh.AddTriangle(a, b, c);
        mesh.AddTriangle(c, d, a);
    }
}
