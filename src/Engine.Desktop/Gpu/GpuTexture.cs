using System.Numerics;
using Korvex.Engine.Graphics;
using Raylib_cs;
using TextureFilter = Korvex.Engine.Graphics.TextureFilter;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>The GPU copy of a texture.</summary>
internal sealed unsafe class GpuTexture : IGpuCopy
{
    private const int MagFilter = 0x2800;
    private const int MinFilter = 0x2801;
    private const int WrapS = 0x2802;
    private const int WrapT = 0x2803;
    private const int MipmapBias = 0x4000;
    private const int Nearest = 0x2600;
    private const int Linear = 0x2601;
    private const int LinearMipmapLinear = 0x2703;
    private const int Repeat = 0x2901;
    private const int ClampToEdge = 0x812F;

    /// <summary>In hundredths of a level. Keeps photographs crisp that are only a little smaller than their pixels.</summary>
    private const int PhotographBias = -50;

    private static readonly List<GpuTexture> _images = [];
    private static readonly byte[] _iconPixels = new byte[256 * 256 * 4];
    private static long _frame;

    private long _lastUse;
    private uint _id;
    private int _version = -1;
    private int _width;
    private int _height;

    ~GpuTexture() => Release();

    /// <summary>The total since start-up.</summary>
    public static long UploadedImageBytes { get; private set; }

    public uint Id => _id;

    /// <summary>Call after each frame that drew the whole UI.</summary>
    public static void EndFrame() => _frame++;

    /// <summary>
    /// Frees the images that have left the screen; they are decoded again if they return. The game keeps every design that it has
    /// downloaded, at 5 MB each.
    /// </summary>
    /// <returns>The bytes freed.</returns>
    public static long ReleaseUnusedImages(int keptFrames = 1)
    {
        var freedBytes = 0L;
        for (var i = _images.Count - 1; i >= 0; i--)
        {
            if (_frame - _images[i]._lastUse <= keptFrames) continue;
            freedBytes += _images[i]._width * _images[i]._height * 4;
            _images[i].Free();
            _images.RemoveAt(i);
        }

        return freedBytes;
    }

    /// <summary>Uploads what changed since the last call.</summary>
    public void Update(Texture texture)
    {
        _lastUse = _frame;
        if (_version == texture.Version && _id != 0) return;
        if (texture is AtlasTexture atlas)
        {
            Update(atlas);
            return;
        }

        if (PixelsOf(texture) is not { } pixels) return;
        var isNew = _id == 0 || _width != texture.Width || _height != texture.Height;

        // Photographs are often shown at a fraction of their size, where they would flicker and look jagged without mipmaps.
        var isPhotograph = texture is { ImageFile: not null, Filter: TextureFilter.Linear } && texture.Width * texture.Height * 4 > _iconPixels.Length;
        var mipmaps = isPhotograph || texture.Filter == TextureFilter.Mipmapped ? BitOperations.Log2((uint)Math.Max(texture.Width, texture.Height)) : 0;
        fixed (byte* data = pixels)
        {
            if (isNew)
            {
                GpuDeleteQueue.Add(GpuHandle.Texture, _id);
                (_width, _height) = (texture.Width, texture.Height);
                _id = Gl.CreateTexture(_width, _height, data, mipmaps);
            }
            else Rlgl.UpdateTexture(_id, 0, 0, _width, _height, PixelFormat.UncompressedR8G8B8A8, data);
        }

        if (mipmaps > 0 && Gl.IsSoftware) Mipmaps.Upload(_id, pixels, _width, _height, mipmaps);
        else if (mipmaps > 0)
        {
            int levels;
            Rlgl.GenTextureMipmaps(_id, _width, _height, PixelFormat.UncompressedR8G8B8A8, &levels);
        }

        if (isNew) SetSampling(_id, isPhotograph ? TextureFilter.Mipmapped : texture.Filter, texture.Repeats);
        if (isNew && isPhotograph) Rlgl.TextureParameters(_id, MipmapBias, PhotographBias);
        _version = texture.Version;
        texture.DiscardPixels();
        if (texture.ImageFile is not null) UploadedImageBytes += _width * _height * 4;

        // The world's textures are mipmapped. They stay, because the cached path draws with them only now and then.
        if (isNew && texture.ImageFile is not null && texture.Filter != TextureFilter.Mipmapped) _images.Add(this);
    }

    public void Release()
    {
        Free();
        GC.SuppressFinalize(this);
    }

    internal static void SetSampling(uint id, TextureFilter filter, bool repeats)
    {
        Rlgl.TextureParameters(id, MagFilter, filter == TextureFilter.Point ? Nearest : Linear);
        Rlgl.TextureParameters(id, MinFilter, filter switch
        {
            TextureFilter.Point => Nearest,
            TextureFilter.Mipmapped => LinearMipmapLinear,
            _ => Linear,
        });
        Rlgl.TextureParameters(id, WrapS, repeats ? Repeat : ClampToEdge);
        Rlgl.TextureParameters(id, WrapT, repeats ? Repeat : ClampToEdge);
    }

    /// <summary>Icons share one buffer: scrolling through a catalogue would otherwise leave tens of megabytes of garbage.</summary>
    private static byte[]? PixelsOf(Texture texture) => texture.HasDiscardedPixels && texture.Width * texture.Height * 4 <= _iconPixels.Length
        ? ImageReader.Decode(texture.ImageFile!, _iconPixels)
        : texture.Pixels;

    private void Update(AtlasTexture texture)
    {
        if (_id == 0)
        {
            (_width, _height) = (texture.Width, texture.Height);
            _id = Gl.CreateTexture(_width, _height, null, mipmaps: 0);
            SetSampling(_id, texture.Filter, texture.Repeats);

            // Filtering at the edge of a region also reads the transparent gap around it.
            var rows = _iconPixels.Length / (_width * 4);
            Array.Clear(_iconPixels);
            for (var y = 0; y < _height; y += rows) Write(new AtlasRegion(0, (ushort)y, (ushort)_width, (ushort)Math.Min(rows, _height - y)), _iconPixels);
        }

        foreach (var (region, pixels) in texture.Written) Write(region, pixels);
        texture.ForgetWritten();
        _version = texture.Version;
    }

    private void Write(in AtlasRegion region, byte[] pixels)
    {
        fixed (byte* data = pixels) Rlgl.UpdateTexture(_id, region.X, region.Y, region.Width, region.Height, PixelFormat.UncompressedR8G8B8A8, data);
    }

    private void Free()
    {
        GpuDeleteQueue.Add(GpuHandle.Texture, _id);
        _id = 0;
    }
}
