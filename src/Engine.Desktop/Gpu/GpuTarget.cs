using Korvex.Engine.Graphics;
using Raylib_cs;
using TextureFilter = Korvex.Engine.Graphics.TextureFilter;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>A picture on the graphics card that can be drawn into, with its depth when it keeps one.</summary>
public sealed unsafe class GpuTarget : IGpuCopy
{
    private uint _framebuffer;
    private uint _color;
    private uint _depth;
    private readonly bool _ownsDepth;

    /// <param name="width">In pixels.</param>
    /// <param name="height">In pixels.</param>
    /// <param name="format">Null keeps the depth alone.</param>
    /// <param name="keepsDepth">Needed wherever things hide each other.</param>
    /// <param name="filter">How shaders read it.</param>
    /// <param name="depthOf">Uses the depth of another picture of the same size.</param>
    public GpuTarget(int width, int height, PictureFormat? format, bool keepsDepth, TextureFilter filter = TextureFilter.Linear,
        GpuTarget? depthOf = null)
    {
        (Width, Height, Format) = (width, height, format);
        _framebuffer = Rlgl.LoadFramebuffer();
        Rlgl.EnableFramebuffer(_framebuffer);
        if (format is { } pixels)
        {
            _color = Rlgl.LoadTexture(null, width, height, ToRaylib(pixels), 1);
            GpuTexture.SetSampling(_color, filter, false);
            Rlgl.FramebufferAttach(_framebuffer, _color, FramebufferAttachType.ColorChannel0,
                FramebufferAttachTextureType.Texture2D, 0);
        }

        if (keepsDepth || format is null)
        {
            _ownsDepth = depthOf is null;
            _depth = depthOf?.Depth ?? Rlgl.LoadTextureDepth(width, height, false);
            GpuTexture.SetSampling(_depth, TextureFilter.Point, false);
            Rlgl.FramebufferAttach(_framebuffer, _depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        }

        var complete = Rlgl.FramebufferComplete(_framebuffer);
        Rlgl.DisableFramebuffer();
        if (!complete) throw new InvalidOperationException($"The graphics driver refuses a picture of {width} x {height}, {format}.");
    }

    ~GpuTarget() => Release();

    public int Width { get; }

    public int Height { get; }

    /// <summary>Null when only the depth is kept.</summary>
    public PictureFormat? Format { get; }

    public uint Framebuffer => _framebuffer;

    public uint Color => _color;

    public uint Depth => _depth;

    /// <summary>Everything drawn from now on lands here.</summary>
    public void Begin()
    {
        Rlgl.EnableFramebuffer(_framebuffer);
        Rlgl.Viewport(0, 0, Width, Height);
    }

    /// <summary>8 bits each of red, green, blue and alpha, first row at the bottom.</summary>
    public byte[] ReadPixels()
    {
        var pixels = (byte*)Rlgl.ReadTexturePixels(_color, Width, Height, PixelFormat.UncompressedR8G8B8A8);
        if (pixels == null) throw new InvalidOperationException("The graphics driver does not hand the picture back.");
        var copy = new ReadOnlySpan<byte>(pixels, Width * Height * 4).ToArray();
        Raylib.MemFree(pixels);
        return copy;
    }

    public void Release()
    {
        GpuTrash.Add(GpuHandle.Framebuffer, _framebuffer);
        GpuTrash.Add(GpuHandle.Texture, _color);
        if (_ownsDepth) GpuTrash.Add(GpuHandle.Texture, _depth);
        _framebuffer = _color = _depth = 0;
        GC.SuppressFinalize(this);
    }

    private static PixelFormat ToRaylib(PictureFormat format) => format switch
    {
        PictureFormat.ColorHalf => PixelFormat.UncompressedR16G16B16A16,
        PictureFormat.Float => PixelFormat.UncompressedR32,
        _ => PixelFormat.UncompressedR8G8B8A8,
    };
}
