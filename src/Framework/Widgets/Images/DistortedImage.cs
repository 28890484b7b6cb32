using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>An image whose corners are moved and coloured one by one, so that it can be any quadrilateral. It can fill partly.</summary>
public sealed class DistortedImage : CornerColoredImage
{
    [Authored] private ColorGradientType _colorFillType;
    [Authored] private bool _fill;
    [Authored] private FillDirection _fillDirection;
    [Authored] private Vector2 _offsetBottomLeft;
    [Authored] private Vector2 _offsetTopLeft;
    [Authored] private Vector2 _offsetTopRight;
    [Authored] private Vector2 _offsetBottomRight;
    [Authored] private float _leftFrame;
    [Authored] private float _topFrame;
    [Authored] private float _rightFrame;
    [Authored] private float _bottomFrame;

    private QuadEdges _calculatedLines;

    private QuadShape Shape
    {
        get
        {
            var plain = QuadShape.Of(Rectangle.Rect);
            return new QuadShape(
                plain.BottomLeft + _offsetBottomLeft, plain.TopLeft + _offsetTopLeft, plain.TopRight + _offsetTopRight,
                plain.BottomRight + _offsetBottomRight);
        }
    }

    /// <summary>One colour sets the image's own; four set the corners clockwise from the bottom left.</summary>
    public void SetCornerColors(Color[] colors)
    {
        if (colors.Length == 0)
        {
            EngineLog.Error($"Setting Corner Colors failed on  Object \"{Name}\"");
            return;
        }

        Color = colors[0];
        if (colors.Length <= 3) return;
        AdditionalColor1 = colors[1];
        AdditionalColor2 = colors[2];
        AdditionalColor3 = colors[3];
    }

    /// <summary>Recomputes the edge lines from the corners and the frames. Hit tests and mesh rebuilds call it themselves.</summary>
    public void CalculateLines() => _calculatedLines = Shape.Edges.Grow(new Vector4(_leftFrame, _bottomFrame, _rightFrame, _topFrame));

    public override bool IsRaycastLocationValid(Vector2 screenPoint, Camera? camera)
    {
        CalculateLines();
        return Rectangle.ScreenPointToLocal(screenPoint, camera, out var local) && _calculatedLines.Contains(local);
    }

    protected override void BuildMesh(UiMesh mesh)
    {
        var fill = _fill ? MathF.Min(FillAmount, 1) : 1;
        if (fill <= 0) return;
        CalculateLines();
        var colors = GetCornerColors(_colorFillType);
        if (Sprite is { } sprite && Border != Vector4.Zero)
            QuadShape.AddNineSlice(mesh, _calculatedLines, Rectangle.Size, sprite, colors, FillCenter, fill);
        else Shape.AddPlain(mesh, colors, OuterUv, _fill ? _fillDirection : FillDirection.LeftToRight, fill);
    }
}
