using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>A region of a texture, for the UI. Subclasses may rasterize themselves into an atlas at screen resolution.</summary>
public class Sprite : EngineObject
{
    public Sprite(string name, Texture? texture, Rect pixels, Vector2 size, Vector4 border = default)
    {
        Name = name;
        Texture = texture;
        Pixels = pixels;
        Size = size;
        Border = border;
    }

    public virtual Texture? Texture { get; protected set; }

    /// <summary>The region in the texture, in pixels from the bottom left.</summary>
    public Rect Pixels { get; protected set; }

    /// <summary>The native size in canvas units.</summary>
    public Vector2 Size { get; }

    /// <summary>The nine-slice border in canvas units: left, bottom, right, top.</summary>
    public Vector4 Border { get; }

    /// <summary>How far the image extends beyond its element, as for a shadow. In canvas units: left, bottom, right, top.</summary>
    public virtual Vector4 Bleed => default;

    /// <summary>True if the sprite takes the colour of the graphic or text that shows it.</summary>
    public virtual bool TakesColor => false;

    /// <summary>The UVs of the whole sprite: left, bottom, right, top.</summary>
    public virtual Vector4 OuterUv => Texture is null
        ? new Vector4(0, 0, 1, 1)
        : new Vector4(Pixels.XMin / Texture.Width, Pixels.YMin / Texture.Height, Pixels.XMax / Texture.Width, Pixels.YMax / Texture.Height);

    /// <summary>The UVs of the area inside the border.</summary>
    public virtual Vector4 InnerUv => Shrink(OuterUv, Border, 1);

    /// <summary>
    /// The UVs, excluding the bleed, for an element of this size. Sprites with a border use their native size and are nine-sliced
    /// by the element.
    /// </summary>
    public virtual Vector4 UvFor(Vector2 size, float pixelsPerUnit) => OuterUv;

    /// <summary>Insets a UV rectangle by distances in canvas units.</summary>
    public virtual Vector4 Shrink(Vector4 uv, Vector4 by, float pixelsPerUnit)
    {
        var perUnit = new Vector2(uv.Z - uv.X, uv.W - uv.Y) / Size;
        return uv + by * new Vector4(perUnit, -perUnit.X, -perUnit.Y);
    }
}
