using System.Globalization;
using System.Numerics;
using System.Xml;
using Korvex.Engine.Graphics;
using SkiaSharp;
using Svg.Skia;

namespace Korvex.Engine.Ui;

/// <summary>
/// An SVG sprite, rasterized into the atlas at the size needed on screen. The file's width and height are its size in canvas
/// units, and "currentColor" takes the graphic's colour. The root attributes data-border and data-bleed (left, bottom, right,
/// top) define the nine-slice border and the margin that extends beyond the element.
/// </summary>
public sealed class SvgSprite : Sprite
{
    private const int MaxRasterSize = 1024;

    private readonly SKPicture _drawing;
    private readonly Vector4 _bleed;
    private readonly Dictionary<(int Width, int Height), Vector4> _uvsBySize = [];
    private int _generation;

    private SvgSprite(string name, SKPicture drawing, Vector2 size, Vector4 border, Vector4 bleed, bool takesColor)
        : base(name, null, default, size, border)
    {
        _drawing = drawing;
        _bleed = bleed;
        TakesColor = takesColor;
    }

    public override Texture Texture => UiAtlas.Current.Texture;

    public override Vector4 Bleed => _bleed;

    public override bool TakesColor { get; }

    /// <summary>For callers that specify no size: rasterized at the file's native size.</summary>
    public override Vector4 OuterUv => UvFor(Size, CanvasList.ScreenScale);

    public override Vector4 InnerUv => Shrink(OuterUv, Border, CanvasList.ScreenScale);

    /// <exception cref="FormatException">The text is not valid SVG or has no size.</exception>
    public static SvgSprite Parse(string name, string text)
    {
        try
        {
            var document = new XmlDocument { XmlResolver = null };
            document.LoadXml(text.Replace("currentColor", "#fff", StringComparison.Ordinal));
            if (document.DocumentElement is not { LocalName: "svg" } svg) throw new FormatException($"{name} is not valid SVG.");
            var bleed = Numbers(name, svg, "data-bleed");
            var size = new Vector2(Number(svg.GetAttribute("width")), Number(svg.GetAttribute("height")));
            size -= new Vector2(bleed.X + bleed.Z, bleed.Y + bleed.W);
            if (!(size is { X: > 0, Y: > 0 })) throw new FormatException($"{name} has no width and height.");
            var drawing = PlainSvg.Read(svg) ?? ParseWithLibrary(svg.OuterXml) ?? throw new FormatException($"{name} cannot be drawn.");
            return new SvgSprite(name, drawing, size, Numbers(name, svg, "data-border"), bleed,
                text.Contains("currentColor", StringComparison.Ordinal));
        }
        catch (XmlException exception)
        {
            throw new FormatException($"{name} is not valid SVG: {exception.Message}", exception);
        }
    }

    public override Vector4 UvFor(Vector2 size, float pixelsPerUnit)
    {
        if (Border != Vector4.Zero) size = Size;
        var key = (ToPixels(size.X, pixelsPerUnit), ToPixels(size.Y, pixelsPerUnit));
        var atlas = UiAtlas.Current;
        if (_generation != atlas.Generation)
        {
            _generation = atlas.Generation;
            _uvsBySize.Clear();
        }

        if (!_uvsBySize.TryGetValue(key, out var uv))
            _uvsBySize[key] = uv = Rasterize(key.Item1, key.Item2, Border == Vector4.Zero ? null : pixelsPerUnit, atlas);
        return uv;
    }

    /// <summary>Nine-sliced sprites are rasterized at exactly the pixel scale, so insets convert directly to texels.</summary>
    public override Vector4 Shrink(Vector4 uv, Vector4 by, float pixelsPerUnit) =>
        uv + by * new Vector4(1, 1, -1, -1) * pixelsPerUnit / UiAtlas.Current.Texture.Width;

    protected override void OnReleased() => _drawing.Dispose();

    private static int ToPixels(float units, float pixelsPerUnit) =>
        Math.Clamp((int)MathF.Round(units * pixelsPerUnit), 1, MaxRasterSize);

    /// <summary>
    /// Rasterizes with the element's edges on whole pixels, to keep them crisp. At a fixed scale the sprite is drawn as four
    /// quadrants, so the corners keep their scale and the uniform centre absorbs the rounding. Sizes that are multiples of 12
    /// need no rounding at common window sizes.
    /// </summary>
    private unsafe Vector4 Rasterize(int width, int height, float? fixedScale, UiAtlas atlas)
    {
        var scale = fixedScale is { } same ? new Vector2(same) : new Vector2(width, height) / Size;
        var (left, top) = ((int)MathF.Ceiling(_bleed.X * scale.X), (int)MathF.Ceiling(_bleed.W * scale.Y));
        var (right, bottom) = ((int)MathF.Ceiling(_bleed.Z * scale.X), (int)MathF.Ceiling(_bleed.Y * scale.Y));
        var info = new SKImageInfo(left + width + right, top + height + bottom, SKColorType.Rgba8888, SKAlphaType.Premul);
        var pixels = new byte[info.BytesSize];
        fixed (byte* data = pixels)
        {
            using var surface = SKSurface.Create(info, (nint)data, info.RowBytes);
            if (Vector2.DistanceSquared(Size * scale, new Vector2(width, height)) < 1e-4f)
                DrawPart(surface.Canvas, new SKRect(0, 0, info.Width, info.Height), left, top, scale);
            else
            {
                var (middleX, middleY) = (left + width / 2, top + height / 2);
                var (farX, farY) = (left + width - Size.X * scale.X, top + height - Size.Y * scale.Y);
                DrawPart(surface.Canvas, new SKRect(0, 0, middleX, middleY), left, top, scale);
                DrawPart(surface.Canvas, new SKRect(middleX, 0, info.Width, middleY), farX, top, scale);
                DrawPart(surface.Canvas, new SKRect(0, middleY, middleX, info.Height), left, farY, scale);
                DrawPart(surface.Canvas, new SKRect(middleX, middleY, info.Width, info.Height), farX, farY, scale);
            }
        }

        var region = atlas.Add(info.Width, info.Height, pixels);
        return new Vector4(region.X + left, region.Y + bottom, region.X + left + width, region.Y + bottom + height) / atlas.Texture.Width;
    }

    /// <summary>Draws the clipped sprite with the element's top-left corner at the given pixel.</summary>
    private void DrawPart(SKCanvas canvas, SKRect part, float x, float y, Vector2 scale)
    {
        canvas.Save();
        canvas.ClipRect(part);
        canvas.Translate(x - _bleed.X * scale.X, y - _bleed.W * scale.Y);
        canvas.Scale(scale.X, scale.Y);
        canvas.DrawPicture(_drawing);
        canvas.Restore();
    }

    /// <summary>The library disposes its picture along with the reader, so record a copy.</summary>
    private static SKPicture? ParseWithLibrary(string text)
    {
        using var reader = new SKSvg();
        if (reader.FromSvg(text) is not { } drawing) return null;
        using var recorder = new SKPictureRecorder();
        recorder.BeginRecording(drawing.CullRect).DrawPicture(drawing);
        return recorder.EndRecording();
    }

    private static Vector4 Numbers(string name, XmlElement from, string attribute)
    {
        var text = from.GetAttribute(attribute);
        if (text.Length == 0) return default;
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return parts.Length == 4
            ? new Vector4(Number(parts[0]), Number(parts[1]), Number(parts[2]), Number(parts[3]))
            : throw new FormatException($"{name}: {attribute} needs four numbers: left, bottom, right, top.");
    }

    private static float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : float.NaN;
}
