using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>
/// A part of a picture for the interface. Subclasses may draw themselves at the size the screen needs and hand out a
/// part of an atlas.
/// </summary>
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

    /// <summary>Its place in the picture, from the bottom left.</summary>
    public Rect Pixels { get; protected set; }

    /// <summary>Its own size in canvas units.</summary>
    public Vector2 Size { get; }

    /// <summary>Widths that never stretch, in units: left, bottom, right, top.</summary>
    public Vector4 Border { get; }

    /// <summary>How far the picture reaches beyond the element that shows it, in units: left, bottom, right, top. Shadows do.</summary>
    public virtual Vector4 Bleed => default;

    /// <summary>It stands for the colour of whatever shows it, also inside text.</summary>
    public virtual bool TakesColor => false;

    /// <summary>Left, bottom, right, top of the whole sprite in its texture, 0 to 1.</summary>
    public virtual Vector4 OuterUv => Texture is null
        ? new Vector4(0, 0, 1, 1)
        : new Vector4(Pixels.XMin / Texture.Width, Pixels.YMin / Texture.Height, Pixels.XMax / Texture.Width, Pixels.YMax / Texture.Height);

    /// <summary>The same for the part inside the border.</summary>
    public virtual Vector4 InnerUv => Shrink(OuterUv, Border, 1);

    /// <summary>
    /// The place in the texture, without the bleed, of a picture that fits an element of this size. Sprites with a border
    /// are drawn in their own size and stretched by the element.
    /// </summary>
    public virtual Vector4 UvFor(Vector2 size, float pixelsPerUnit) => OuterUv;

    /// <summary>Moves the edges of a place in the texture inwards by units of this sprite.</summary>
    public virtual Vector4 Shrink(Vector4 uv, Vector4 by, float pixelsPerUnit)
    {
        var perUnit = new Vector2(uv.Z - uv.X, uv.W - uv.Y) / Size;
        return uv + by * new Vector4(perUnit, -perUnit.X, -perUnit.Y);
    }
}
