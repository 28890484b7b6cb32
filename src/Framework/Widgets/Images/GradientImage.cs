using System.Numerics;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>An image with a colour for each corner. Its own colour is the bottom left one.</summary>
public sealed class GradientImage : CornerColoredImage
{
    /// <summary>A corner of the image.</summary>
    public enum Position
    {
        TopLeft = 0,
        TopRight = 1,
        BottomLeft = 2,
        BottomRight = 3,
    }

    /// <summary>Without <paramref name="applyAlpha"/> the corner keeps its alpha.</summary>
    public void UpdateColor(Position position, Color color, bool applyAlpha)
    {
        switch (position)
        {
            case Position.TopLeft: AdditionalColor1 = Replace(AdditionalColor1); break;
            case Position.TopRight: AdditionalColor2 = Replace(AdditionalColor2); break;
            case Position.BottomRight: AdditionalColor3 = Replace(AdditionalColor3); break;
            case Position.BottomLeft: Color = Replace(Color); break;
        }

        Color Replace(Color old) => applyAlpha ? color : color.WithAlpha(old.A);
    }

    protected override void BuildMesh(UiMesh mesh)
    {
        var shape = QuadShape.Of(Rectangle.Rect);
        var colors = GetCornerColors(ColorGradientType.Vertices);
        if (Sprite is { } sprite && Border != Vector4.Zero) QuadShape.AddNineSlice(mesh, shape.Edges, Rectangle.Size, sprite, colors, FillCenter);
        else shape.AddPlain(mesh, colors, OuterUv);
    }
}
