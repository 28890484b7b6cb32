using Korvex.Engine.Graphics;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>How an image's own colour and its three additional colours are spread over its corners.</summary>
public enum ColorGradientType
{
    Solid = 0,
    GradientLeftToRight = 1,
    GradientTopToBottom = 2,
    Vertices = 3,
}

/// <summary>The four corner colours of a procedural image.</summary>
public readonly record struct CornerColors(Color BottomLeft, Color TopLeft, Color TopRight, Color BottomRight)
{
    public static CornerColors Of(ColorGradientType type, Color baseColor, Color additional1, Color additional2, Color additional3) => type switch
    {
        ColorGradientType.GradientLeftToRight => new CornerColors(baseColor, baseColor, additional3, additional3),
        ColorGradientType.GradientTopToBottom => new CornerColors(baseColor, additional1, additional1, baseColor),
        ColorGradientType.Vertices => new CornerColors(baseColor, additional1, additional2, additional3),
        _ => new CornerColors(baseColor, baseColor, baseColor, baseColor),
    };

    /// <summary>Bilinear interpolation; (0, 0) is the bottom left. Positions are clamped.</summary>
    public Color At(float x, float y) => Color.Lerp(Color.Lerp(BottomLeft, BottomRight, x), Color.Lerp(TopLeft, TopRight, x), y);

    public CornerColors WithOpacity(float opacity)
    {
        var factor = Color.White.WithAlpha(opacity);
        return new CornerColors(BottomLeft * factor, TopLeft * factor, TopRight * factor, BottomRight * factor);
    }
}
