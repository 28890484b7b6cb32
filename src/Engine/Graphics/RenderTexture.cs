using SkiaSharp;

namespace Korvex.Engine.Graphics;

/// <summary>The pixel format of a render texture.</summary>
public enum RenderTextureFormat
{
    Color8,
    ColorHalf,
    Float,
}

/// <summary>A texture that cameras render into. It keeps its contents when the camera is disabled.</summary>
public sealed class RenderTexture : Texture
{
    public RenderTexture(int width, int height, int depthBits = 24, RenderTextureFormat format = RenderTextureFormat.Color8) : base(width, height)
    {
        DepthBits = depthBits;
        Format = format;
    }

    /// <summary>Creates a render texture with another one's settings and a new size.</summary>
    public RenderTexture(RenderTexture template, int width, int height) : this(width, height, template.DepthBits, template.Format) =>
        Anisotropy = template.Anisotropy;

    public int DepthBits { get; }

    public RenderTextureFormat Format { get; }

    /// <summary>The anisotropic filtering level; set it before first use.</summary>
    public int Anisotropy { get; set; } = 1;

    /// <summary>
    /// Lets a slow driver start with a draft and refine it over many frames, also after the camera was disabled. Such a texture
    /// replaces the window as the render target: it is drawn only while no camera draws to the window.
    /// </summary>
    public bool IsProgressive { get; init; }

    /// <summary>Encodes the contents as JPEG. When headless, the image is black.</summary>
    public byte[] ToJpeg(int quality = 90)
    {
        var pixels = EngineHost.Current.Graphics.ReadPixels(this);
        using var bitmap = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var rows = bitmap.GetPixelSpan();
        var length = Width * 4;
        for (var y = 0; y < Height; y++) pixels.AsSpan((Height - 1 - y) * length, length).CopyTo(rows[(y * bitmap.RowBytes)..]);
        using var data = bitmap.Encode(SKEncodedImageFormat.Jpeg, quality);
        return data.ToArray();
    }
}
