namespace Korvex.Engine.Graphics;

/// <summary>How a texture is filtered.</summary>
public enum TextureFilter
{
    Point,
    Linear,

    /// <summary>Linear, with mipmaps.</summary>
    Mipmapped,
}

/// <summary>An RGBA8 texture: bottom row first, sRGB colours, and straight alpha by default.</summary>
public class Texture : EngineObject
{
    private static int _unreleasedCount;

    private byte[]? _pixels;

    public Texture(int width, int height, byte[]? pixels = null)
    {
        Interlocked.Increment(ref _unreleasedCount);
        Width = width;
        Height = height;
        _pixels = pixels;
    }

    /// <summary>Textures created in this process and not yet destroyed; for finding leaks.</summary>
    public static int UnreleasedCount => _unreleasedCount;

    public int Width { get; protected set; }

    public int Height { get; protected set; }

    /// <summary>Null for GPU-only textures. Discarded pixels are decoded again.</summary>
    public byte[]? Pixels => _pixels ??= ImageFile is null ? null : ImageReader.Decode(ImageFile, PixelBuffers.Rent(Width * Height * 4));

    public bool HasDiscardedPixels => _pixels is null && ImageFile is not null;

    /// <summary>The compressed image that the pixels came from, if any. It is a fraction of their size.</summary>
    internal byte[]? ImageFile { get; set; }

    public TextureFilter Filter { get; set; } = TextureFilter.Linear;

    /// <summary>The wrap mode: repeat if true, otherwise clamp.</summary>
    public bool Repeats { get; set; }

    /// <summary>Incremented when the pixels change, so that the renderer knows when to upload again.</summary>
    public int Version { get; private set; }

    /// <summary>True if the colours are premultiplied by alpha, which avoids fringes on soft edges.</summary>
    public bool IsPremultiplied { get; init; }

    /// <summary>Known to have no transparency, so that nothing behind it needs to be drawn.</summary>
    public bool IsOpaque { get; init; }

    /// <summary>The GPU texture; owned by the renderer.</summary>
    public IGpuCopy? Gpu { get; set; }

    /// <summary>Call after writing to <see cref="Pixels"/>.</summary>
    public void MarkChanged() => Version++;

    /// <summary>Frees the pixels if they can be decoded again. Their array is reused for other images.</summary>
    public void DiscardPixels()
    {
        if (ImageFile is null || _pixels is null) return;
        PixelBuffers.Return(_pixels);
        _pixels = null;
    }

    protected override void OnReleased()
    {
        Interlocked.Decrement(ref _unreleasedCount);
        Gpu?.Release();
        Gpu = null;
        _pixels = ImageFile = null;
    }
}
