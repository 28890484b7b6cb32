namespace Korvex.Engine;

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

    public int Anisotropy { get; set; } = 1;
}
