/*
 * Draws a texture as a quad with optional rounded corners, either stretched over the rectangle or
 * cropped around its centre to keep its proportions.
 */
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>Draws any texture or render target on a canvas. A destroyed texture draws nothing.</summary>
public sealed class RawImage : Graphic
{
    [Authored] private Texture? _texture;
    [Authored] private float _cornerRadius;
    [Authored] private bool _crops;

    public Texture? Texture
    {
        get => IsMissing(_texture) ? null : _texture;
        set
        {
            if (ReferenceEquals(_texture, value)) return;
            _texture = value;
            // Cropping depends on the texture's proportions, so the mesh must be rebuilt as well.
            MarkVerticesDirty();
            MarkMaterialDirty();
        }
    }

    public override Texture? MainTexture => Texture ?? base.MainTexture;

    internal override bool IsPixelSnapped => true;

    /// <summary>
    /// Reads the field because the property reports a missing texture as null.
    /// </summary>
    internal override bool IsBlank => _texture is { IsDestroyed: true };

    // A progressive texture stays black until its first draft, which must not count as hidden behind it.
    internal override bool IsOpaqueRectangle =>
        Color.A >= 1 && _cornerRadius == 0 && Texture is { IsOpaque: true } and not RenderTexture { IsProgressive: true, Version: 0 };

    protected override void BuildMesh(UiMesh mesh)
    {
        var rect = Rectangle.Rect;
        var uv = new Vector4(0, 0, 1, 1);
        // An empty rectangle would cause a division by zero below.
        if (_crops && MainTexture is { } texture && rect is { Width: > 0, Height: > 0 })
        {
            // A 200 by 100 rectangle with a square texture gives stretch 2 and seen (0.5, 0.25),
            // so uv spans the full width and 0.25 to 0.75 vertically.
            var stretch = rect.Width / rect.Height * texture.Height / texture.Width;
            var seen = new Vector2(MathF.Min(1, stretch), MathF.Min(1, 1 / stretch)) / 2;
            uv = new Vector4(0.5f - seen.X, 0.5f - seen.Y, 0.5f + seen.X, 0.5f + seen.Y);
        }

        UiShapes.AddRounded(mesh, rect, Color, _cornerRadius, PixelsPerUnit, uv);
    }
}
