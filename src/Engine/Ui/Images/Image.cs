using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// A sprite, stretched over the rectangle. Sprites with a border keep it and stretch their middle. Without a sprite it is a
/// plain surface, with round corners if wanted.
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
    /// How much of it is drawn, 0 to 1 from the left. Plain surfaces and sprites with a border become shorter and keep their
    /// ends, others are cut.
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

    /// <summary>Off leaves out the middle of a sprite with a border.</summary>
    public bool FillCenter
    {
        get => _fillCenter;
        set
        {
            if (Change(ref _fillCenter, value)) MarkVerticesDirty();
        }
    }

    /// <summary>In units; half the height makes round ends.</summary>
    public float CornerRadius
    {
        get => _cornerRadius;
        set
        {
            if (Change(ref _cornerRadius, value)) MarkVerticesDirty();
        }
    }

    /// <summary>The sprite's, else the material's, else the white part of the atlas.</summary>
    public override Texture? MainTexture => Sprite?.Texture ?? base.MainTexture ?? UiAtlas.Current.Texture;

    public virtual float PreferredWidth => Sprite is { } sprite && sprite.Border == Vector4.Zero ? sprite.Size.X : -1;

    public virtual float PreferredHeight => Sprite is { } sprite && sprite.Border == Vector4.Zero ? sprite.Size.Y : -1;

    internal override bool StandsOnPixels => true;

    // Subclasses build other shapes.
    internal override bool IsOpaqueRectangle =>
        GetType() == typeof(Image) && Color.A >= 1 && _cornerRadius == 0 && Sprite is null && base.MainTexture is null;

    /// <summary>Gives the rectangle the size of the sprite.</summary>
    public void TakeSpriteSize()
    {
        if (Sprite is { } sprite) Rectangle.SetSize(sprite.Size);
    }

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
        if (sprite is SvgSprite && _cornerRadius == 0) rect = OnPixels(rect, uv, sprite.Texture!.Width, PixelsPerUnit);
        if (_fillAmount < 1)
        {
            rect = rect with { Width = rect.Width * _fillAmount };
            uv.Z = uv.X + (uv.Z - uv.X) * _fillAmount;
        }

        if (_cornerRadius > 0) UiShapes.AddRounded(mesh, rect, Color, _cornerRadius, PixelsPerUnit, uv);
        else mesh.AddQuad(rect, Color, uv);
    }

    /// <summary>
    /// As large as the drawing's pixels, in the middle of the rectangle as closely as whole pixels allow. Very large drawings
    /// have fewer pixels than they cover and are stretched.
    /// </summary>
    private static Rect OnPixels(Rect rect, Vector4 uv, int textureSize, float pixelsPerUnit)
    {
        var size = new Vector2(uv.Z - uv.X, uv.W - uv.Y) * textureSize;
        if (Vector2.Distance(size, rect.Size * pixelsPerUnit) > 1) return rect;
        var corner = rect.Center * pixelsPerUnit - size / 2;
        return new Rect(MathF.Round(corner.X) / pixelsPerUnit, MathF.Round(corner.Y) / pixelsPerUnit, size.X / pixelsPerUnit,
            size.Y / pixelsPerUnit);
    }
}
