using System.Numerics;

namespace Korvex.Engine;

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

    /// <summary>Left, bottom, right, top of the whole sprite in its texture, 0 to 1.</summary>
    public virtual Vector4 OuterUv => Texture is null
        ? new Vector4(0, 0, 1, 1)
        : new Vector4(Pixels.XMin / Texture.Width, Pixels.YMin / Texture.Height, Pixels.XMax / Texture.Width, Pixels.YMax / Texture.Height);

    /// <summary>The same for the part inside the border.</summary>
    public Vector4 InnerUv
    {
        get
        {
            var outer = OuterUv;
            var (width, height) = (outer.Z - outer.X, outer.W - outer.Y);
            return new Vector4(outer.X + width * Border.X / Size.X, outer.Y + height * Border.Y / Size.Y,
                outer.Z - width * Border.Z / Size.X, outer.W - height * Border.W / Size.Y);
        }
    }
}
