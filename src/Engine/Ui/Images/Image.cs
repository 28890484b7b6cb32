using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Draws a sprite stretched over the rectangle; sprites with a border are nine-sliced. Without a sprite it draws a solid colour,
/// optionally with rounded corners.
/// </summary>
public class Image : Graphic, ILayoutSource
{
    [Authored] private Sprite? _sprite;
    [Authored] private float _fillAmount = 1;
    [Authored] private bool _fillCenter = true;
    [Authored] private float _cornerRadius;

    public Sprite? Sprite
    {
        get => IsMissing(_sprite) ? null : _sprite;
        set
        {
            if (ReferenceEquals(_sprite, value)) return;
            _sprite = value;
            MarkAllDirty();
        }
    }

    /// <summary>
    /// The fraction drawn, 0 to 1 from the left. Solid and nine-sliced images shrink and keep their ends; other sprites are
    /// cropped.
    /// </summary>
    public float FillAmount
    {
        get => _fillAmount;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (Change(ref _fillAmount, value)) MarkVerticesDirty();
        }
    }

    /// <summary>If false, the centre of a nine-sliced sprite is omitted.</summary>
    public bool FillCenter
    {
        get => _fillCenter;
        set
        {
            if (Change(ref _fillCenter, value)) MarkVerticesDirty();
        }
    }

    /// <summary>In canvas units; half the height gives a pill shape.</summary>
    public float CornerRadius
    {
        get => _cornerRadius;
        set
        {
            if (Change(ref _cornerRadius, value)) MarkVerticesDirty();
        }
    }

    /// <summary>The sprite's texture, else the material's, else the atlas (for its white texel).</summary>
    public override Texture? MainTexture => Sprite?.Texture ?? base.MainTexture ?? UiAtlas.Current.Texture;

    public virtual float PreferredWidth => Sprite is { } sprite && sprite.Border == Vector4.Zero ? sprite.Size.X : -1;

    public virtual float PreferredHeight => Sprite is { } sprite && sprite.Border == Vector4.Zero ? sprite.Size.Y : -1;

    internal override bool IsPixelSnapped => true;

    // Subclasses build other shapes.
    internal override bool IsOpaqueRectangle =>
        GetType() == typeof(Image) && Color.A >= 1 && _cornerRadius == 0 && Sprite is null && base.MainTexture is null;

    protected override void BuildMesh(UiMesh mesh)
    {
        if (_fillAmount <= 0) return;
        var rect = Rectangle.Rect;
        if (Sprite is not { } sprite)
            UiShapes.AddRounded(mesh, Shorten(rect, _cornerRadius * 2), Color, _cornerRadius, PixelsPerUnit,
                base.MainTexture is null ? null : new Vector4(0, 0, 1, 1));
        else if (sprite.Border != Vector4.Zero)
            UiShapes.AddSliced(mesh, Shorten(rect, sprite.Border.X + sprite.Border.Z), Color, sprite, PixelsPerUnit, _fillCenter);
        else AddPicture(mesh, rect, sprite);
    }

    private Rect Shorten(Rect rect, float shortest) =>
        _fillAmount >= 1 ? rect : rect with { Width = MathF.Min(rect.Width, MathF.Max(shortest, rect.Width * _fillAmount)) };

    private void AddPicture(UiMesh mesh, Rect rect, Sprite sprite)
    {
        var uv = sprite.UvFor(rect.Size, PixelsPerUnit);
        if (sprite is SvgSprite && _cornerRadius == 0) rect = SnapToPixels(rect, uv, sprite.Texture!.Width, PixelsPerUnit);
        if (_fillAmount < 1)
        {
            rect = rect with { Width = rect.Width * _fillAmount };
            uv.Z = uv.X + (uv.Z - uv.X) * _fillAmount;
        }

        if (_cornerRadius > 0) UiShapes.AddRounded(mesh, rect, Color, _cornerRadius, PixelsPerUnit, uv);
        else mesh.AddQuad(rect, Color, uv);
    }

    /// <summary>
    /// Returns a pixel-aligned rectangle of the rasterized sprite's size, centred as closely as possible. Very large sprites are
    /// rasterized at a lower resolution and stretched instead.
    /// </summary>
    private static Rect SnapToPixels(Rect rect, Vector4 uv, int textureSize, float pixelsPerUnit)
    {
        var size = new Vector2(uv.Z - uv.X, uv.W - uv.Y) * textureSize;
        if (Vector2.Distance(size, rect.Size * pixelsPerUnit) > 1) return rect;
        var corner = rect.Center * pixelsPerUnit - size / 2;
        return new Rect(MathF.Round(corner.X) / pixelsPerUnit, MathF.Round(corner.Y) / pixelsPerUnit, size.X / pixelsPerUnit,
            size.Y / pixelsPerUnit);
    }
}
