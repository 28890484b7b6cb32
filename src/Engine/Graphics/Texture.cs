namespace Korvex.Engine.Graphics;

/// <summary>How a picture is read between and beyond its pixels.</summary>
public enum TextureFilter
{
    Point,
    Linear,

    /// <summary>Linear, with smaller copies for the distance.</summary>
    Mipmapped,
}

/// <summary>A picture: 8 bits each of red, green, blue and alpha, first row at the bottom, colours as authored, alpha straight.</summary>
public class Texture : EngineObject
{
    public Texture(int width, int height, byte[]? pixels = null)
    {
        Width = width;
        Height = height;
        Pixels = pixels;
    }

    public int Width { get; protected set; }

    public int Height { get; protected set; }

    /// <summary>Null for pictures that only the graphics card holds.</summary>
    public byte[]? Pixels { get; private set; }

    public TextureFilter Filter { get; set; } = TextureFilter.Linear;

    /// <summary>Repeats beyond its edges instead of holding the last pixel.</summary>
    public bool Repeats { get; set; }

    /// <summary>Grows with every change of the pixels, so that copies know when they are old.</summary>
    public int Version { get; private set; }

    /// <summary>The colours are multiplied by alpha already, so that soft edges blend without a fringe.</summary>
    public bool IsPremultiplied { get; init; }

    /// <summary>Known to have no transparency, so that nothing behind it needs to be drawn.</summary>
    public bool IsOpaque { get; init; }

    /// <summary>The rows that changed since the graphics card's copy was made.</summary>
    internal (int First, int End) ChangedRows { get; private set; }

    /// <summary>Belongs to the renderer.</summary>
    public IGpuCopy? Gpu { get; set; }

    /// <summary>After writing into <see cref="Pixels"/>.</summary>
    public void MarkChanged() => MarkChanged(0, Height);

    /// <summary>After writing into some rows of <see cref="Pixels"/>: only these are sent to the graphics card.</summary>
    public void MarkChanged(int firstRow, int endRow)
    {
        var (first, end) = ChangedRows;
        ChangedRows = first == end ? (firstRow, endRow) : (Math.Min(first, firstRow), Math.Max(end, endRow));
        Version++;
    }

    internal void ForgetChangedRows() => ChangedRows = default;

    protected override void OnReleased()
    {
        Gpu?.Release();
        Gpu = null;
        Pixels = null;
    }
}
