using Korvex.Engine.Graphics;
using SkiaSharp;

namespace Korvex.Engine.Ui;

/// <summary>A rasterized glyph: its atlas region, and its bottom-left corner in pixels from the pen position on the baseline.</summary>
internal readonly record struct RasterizedGlyph(AtlasRegion Place, short Left, short Bottom);

/// <summary>
/// Rasterizes glyphs into the atlas and caches them by font, size and glyph. Each has up to four variants, for quarter-pixel
/// positioning.
/// </summary>
internal sealed class GlyphCache
{
    private const int SizeSteps = 16;

    /// <summary>Above this size, subpixel positioning makes no visible difference.</summary>
    private const float MaxSubpixelSize = 48;

    private const float Slant = -0.2f;

    private static readonly HostValue<GlyphCache> _current = new(static () => new GlyphCache());

    /// <summary>Glyph coverage depends on the paint colour (dark is slightly heavier), and text is nearly always dark on light.</summary>
    private static readonly SKPaint _paint = new() { Color = new SKColor(0x2C, 0x3A, 0x41), IsAntialias = true };

    private readonly Dictionary<GlyphKey, RasterizedGlyph> _glyphs = [];
    private readonly Dictionary<(int Font, int Size, bool IsSlanted), SKFont> _fonts = [];
    private SKBitmap _scratch = new(new SKImageInfo(128, 128, SKColorType.Rgba8888, SKAlphaType.Premul));
    private SKCanvas? _canvas;
    private byte[] _pixels = [];
    private int _generation;

    public static GlyphCache Current => _current.Value;

    /// <summary>Returns the glyph variant for a pen position, and the whole pixel to draw it from.</summary>
    public RasterizedGlyph Get(Font font, ushort glyph, float pixelSize, bool isSlanted, float pen, out int wholePen)
    {
        var atlas = UiAtlas.Current;
        if (_generation != atlas.Generation)
        {
            _generation = atlas.Generation;
            _glyphs.Clear();
        }

        var quarters = pixelSize > MaxSubpixelSize ? (int)MathF.Round(pen) * 4 : (int)MathF.Round(pen * 4);
        wholePen = quarters >> 2;
        var key = new GlyphKey(font.Id, (int)MathF.Round(pixelSize * SizeSteps), glyph, (byte)(quarters & 3), isSlanted);
        if (_glyphs.TryGetValue(key, out var rasterized)) return rasterized;
        return _glyphs[key] = Draw(font, key, atlas);
    }

    private RasterizedGlyph Draw(Font font, in GlyphKey key, UiAtlas atlas)
    {
        var drawn = FontOf(font, key.Size, key.IsSlanted);
        Span<ushort> glyph = [key.Glyph];
        Span<SKRect> bounds = stackalloc SKRect[1];
        Span<float> widths = stackalloc float[1];
        drawn.GetGlyphWidths(global::System.Runtime.InteropServices.MemoryMarshal.AsBytes(glyph), SKTextEncoding.GlyphId, widths, bounds);
        if (bounds[0].IsEmpty) return default;
        var shift = key.Quarter / 4f;
        var (left, top) = ((int)MathF.Floor(bounds[0].Left + shift) - 1, (int)MathF.Floor(bounds[0].Top) - 1);
        var (right, bottom) = ((int)MathF.Ceiling(bounds[0].Right + shift) + 1, (int)MathF.Ceiling(bounds[0].Bottom) + 1);
        var (width, height) = (right - left, bottom - top);
        var pixels = DrawPixels(drawn, glyph, width, height, shift - left, -top);
        return new RasterizedGlyph(atlas.Add(width, height, pixels), (short)left, (short)-bottom);
    }

    /// <summary>Uses a shared scratch bitmap: allocating one per glyph would take longer than drawing.</summary>
    private Span<byte> DrawPixels(SKFont font, ReadOnlySpan<ushort> glyph, int width, int height, float x, float y)
    {
        if (width > _scratch.Width || height > _scratch.Height)
        {
            _canvas?.Dispose();
            _canvas = null;
            _scratch = new SKBitmap(new SKImageInfo(
                Math.Max(width, _scratch.Width * 2), Math.Max(height, _scratch.Height * 2), SKColorType.Rgba8888, SKAlphaType.Premul));
        }

        _canvas ??= new SKCanvas(_scratch);
        using var builder = new SKTextBlobBuilder();
        builder.AddRun(glyph, font);
        using var text = builder.Build();
        if (text is not null) _canvas.DrawText(text, x, y, _paint);
        if (_pixels.Length < width * height * 4) _pixels = new byte[width * height * 8];
        var scratch = _scratch.GetPixelSpan();
        for (var row = 0; row < height; row++)
        {
            var from = scratch.Slice(row * _scratch.RowBytes, width * 4);
            var to = _pixels.AsSpan(row * width * 4, width * 4);
            for (var i = 0; i < from.Length; i += 4) to.Slice(i, 4).Fill(from[i + 3]);
            from.Clear();
        }

        return _pixels.AsSpan(0, width * height * 4);
    }

    private SKFont FontOf(Font font, int size, bool isSlanted)
    {
        if (_fonts.TryGetValue((font.Id, size, isSlanted), out var known)) return known;
        return _fonts[(font.Id, size, isSlanted)] = new SKFont(font.Typeface, size / (float)SizeSteps, 1, isSlanted ? Slant : 0)
        {
            Edging = SKFontEdging.Antialias,
            Hinting = SKFontHinting.None,
            Subpixel = true,
        };
    }

    private readonly record struct GlyphKey(int Font, int Size, ushort Glyph, byte Quarter, bool IsSlanted);
}
