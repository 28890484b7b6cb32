using Korvex.Engine.Graphics;
using SkiaSharp;

namespace Korvex.Engine.Ui;

/// <summary>A drawn glyph: its place in the atlas and its corner, in pixels from the pen on the base line.</summary>
internal readonly record struct GlyphPicture(AtlasPlace Place, short Left, short Bottom);

/// <summary>
/// Draws glyphs into the atlas, each font, size and glyph once. A quarter of a pixel between letters can be seen, so a glyph
/// has up to four pictures.
/// </summary>
internal sealed class GlyphCache
{
    private const int SizeSteps = 16;

    /// <summary>Above this size a quarter of a pixel no longer shows.</summary>
    private const float LargestShifted = 48;

    private const float Slant = -0.2f;

    private static readonly HostValue<GlyphCache> _current = new(static () => new GlyphCache());

    /// <summary>Letters are a little heavier in dark ink, and text is nearly always dark on light.</summary>
    private static readonly SKPaint _ink = new() { Color = new SKColor(0x2C, 0x3A, 0x41), IsAntialias = true };

    private readonly Dictionary<GlyphKey, GlyphPicture> _pictures = [];
    private readonly Dictionary<(int Font, int Size, bool IsSlanted), SKFont> _fonts = [];
    private SKBitmap _sheet = new(new SKImageInfo(128, 128, SKColorType.Rgba8888, SKAlphaType.Premul));
    private SKCanvas? _canvas;
    private byte[] _pixels = [];
    private int _generation;

    public static GlyphCache Current => _current.Value;

    /// <summary>The picture for a pen position; the whole pixel to start from is returned with it.</summary>
    public GlyphPicture Get(Font font, ushort glyph, float pixelSize, bool isSlanted, float pen, out int wholePen)
    {
        var atlas = UiAtlas.Current;
        if (_generation != atlas.Generation)
        {
            _generation = atlas.Generation;
            _pictures.Clear();
        }

        var quarters = pixelSize > LargestShifted ? (int)MathF.Round(pen) * 4 : (int)MathF.Round(pen * 4);
        wholePen = quarters >> 2;
        var key = new GlyphKey(font.Id, (int)MathF.Round(pixelSize * SizeSteps), glyph, (byte)(quarters & 3), isSlanted);
        if (_pictures.TryGetValue(key, out var picture)) return picture;
        return _pictures[key] = Draw(font, key, atlas);
    }

    private GlyphPicture Draw(Font font, in GlyphKey key, UiAtlas atlas)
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
        return new GlyphPicture(atlas.Add(width, height, pixels), (short)left, (short)-bottom);
    }

    /// <summary>On one sheet for all: making a new one for each glyph would take longer than drawing it.</summary>
    private Span<byte> DrawPixels(SKFont font, ReadOnlySpan<ushort> glyph, int width, int height, float x, float y)
    {
        if (width > _sheet.Width || height > _sheet.Height)
        {
            _canvas?.Dispose();
            _canvas = null;
            _sheet = new SKBitmap(new SKImageInfo(
                Math.Max(width, _sheet.Width * 2), Math.Max(height, _sheet.Height * 2), SKColorType.Rgba8888, SKAlphaType.Premul));
        }

        _canvas ??= new SKCanvas(_sheet);
        using var builder = new SKTextBlobBuilder();
        builder.AddRun(glyph, font);
        using var text = builder.Build();
        if (text is not null) _canvas.DrawText(text, x, y, _ink);
        if (_pixels.Length < width * height * 4) _pixels = new byte[width * height * 8];
        var sheet = _sheet.GetPixelSpan();
        for (var row = 0; row < height; row++)
        {
            var from = sheet.Slice(row * _sheet.RowBytes, width * 4);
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
