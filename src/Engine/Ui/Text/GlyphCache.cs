using SkiaSharp;

namespace Korvex.Engine;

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
        var info = new SKImageInfo(right - left, bottom - top, SKColorType.Rgba8888, SKAlphaType.Premul);
        if (_pixels.Length < info.BytesSize) _pixels = new byte[info.BytesSize * 2];
        var pixels = _pixels.AsSpan(0, info.BytesSize);
        pixels.Clear();
        DrawPixels(drawn, glyph, info, shift - left, -top);
        for (var i = 0; i < pixels.Length; i += 4) pixels[i] = pixels[i + 1] = pixels[i + 2] = pixels[i + 3];
        return new GlyphPicture(atlas.Add(info.Width, info.Height, pixels), (short)left, (short)-bottom);
    }

    private unsafe void DrawPixels(SKFont font, ReadOnlySpan<ushort> glyph, SKImageInfo info, float x, float y)
    {
        fixed (byte* data = _pixels)
        {
            using var surface = SKSurface.Create(info, (nint)data, info.RowBytes);
            using var builder = new SKTextBlobBuilder();
            builder.AddRun(glyph, font);
            using var text = builder.Build();
            if (text is not null) surface.Canvas.DrawText(text, x, y, _ink);
        }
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
