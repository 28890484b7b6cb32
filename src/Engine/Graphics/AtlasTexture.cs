namespace Korvex.Engine.Graphics;

/// <summary>A texture that is written rectangle by rectangle. Their pixels are kept only until the renderer has uploaded them.</summary>
public sealed class AtlasTexture(int size) : Texture(size, size)
{
    private readonly List<(AtlasRegion Region, byte[] Pixels)> _written = [];

    /// <summary>Whether the renderer must clear its copy before it uploads what has been written.</summary>
    public bool IsCleared { get; private set; } = true;

    /// <summary>What has been written since the last upload, each bottom row first.</summary>
    public IReadOnlyList<(AtlasRegion Region, byte[] Pixels)> Written => _written;

    /// <summary>The texture takes over the array.</summary>
    public void Write(in AtlasRegion region, byte[] pixels)
    {
        _written.Add((region, pixels));
        MarkChanged();
    }

    public void Clear()
    {
        _written.Clear();
        IsCleared = true;
        MarkChanged();
    }

    internal void ForgetWritten()
    {
        _written.Clear();
        IsCleared = false;
    }
}

/// <summary>A region of an atlas in pixels, origin bottom-left.</summary>
public readonly record struct AtlasRegion(ushort X, ushort Y, ushort Width, ushort Height);
