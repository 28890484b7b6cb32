using SkiaSharp;

namespace Korvex.Engine.Graphics;

/// <summary>How a drawn picture keeps its pixels.</summary>
public enum PictureFormat
{
    Color8,
    ColorHalf,
    Float,
}

/// <summary>A picture that cameras draw into. It keeps its last picture when its camera is switched off.</summary>
public sealed class RenderTexture : Texture
{
    public RenderTexture(int width, int height, int depthBits = 24, PictureFormat format = PictureFormat.Color8) : base(width, height)
    {
        DepthBits = depthBits;
        Format = format;
    }

    /// <summary>A new one like another, in its own size.</summary>
    public RenderTexture(RenderTexture template, int width, int height) : this(width, height, template.DepthBits, template.Format) =>
        Anisotropy = template.Anisotropy;

    public int DepthBits { get; }

    public PictureFormat Format { get; }

    /// <summary>How sharp it stays where it is seen at a slant; valid from its first use on.</summary>
    public int Anisotropy { get; set; } = 1;

    /// <summary>What was drawn into it, as a JPEG file. Without a window it is a black picture of the same size.</summary>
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
