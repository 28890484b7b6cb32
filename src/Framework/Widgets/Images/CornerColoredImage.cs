using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>Base of the images that build their own mesh and colour its corners separately.</summary>
public abstract class CornerColoredImage : Image
{
    [Authored] private Color _additionalColor1 = Color.White;
    [Authored] private Color _additionalColor2 = Color.White;
    [Authored] private Color _additionalColor3 = Color.White;
    [Authored] private float _opacity = 1;

    /// <summary>Top left.</summary>
    public Color AdditionalColor1
    {
        get => _additionalColor1;
        set => SetColor(ref _additionalColor1, value);
    }

    /// <summary>Top right.</summary>
    public Color AdditionalColor2
    {
        get => _additionalColor2;
        set => SetColor(ref _additionalColor2, value);
    }

    /// <summary>Bottom right.</summary>
    public Color AdditionalColor3
    {
        get => _additionalColor3;
        set => SetColor(ref _additionalColor3, value);
    }

    /// <summary>Left, bottom, right, top. Without a sprite it is the white texel of the atlas.</summary>
    protected Vector4 OuterUv => Sprite?.OuterUv ?? new Vector4(UiAtlas.Current.White, UiAtlas.Current.White.X, UiAtlas.Current.White.Y);

    protected Vector4 InnerUv => Sprite?.InnerUv ?? OuterUv;

    protected Vector4 Border => Sprite?.Border ?? Vector4.Zero;

    protected CornerColors GetCornerColors(ColorGradientType type) =>
        CornerColors.Of(type, Color, _additionalColor1, _additionalColor2, _additionalColor3).WithOpacity(_opacity);

    private void SetColor(ref Color field, Color value)
    {
        if (Change(ref field, value)) MarkVerticesDirty();
    }
}
