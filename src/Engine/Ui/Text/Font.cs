using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Korvex.Engine.Ui;

/// <summary>One weight of a typeface. Metrics are fractions of the font size.</summary>
public sealed class Font : EngineObject
{
    private static readonly Feature[] _features = [Feature.Parse("tnum")];

    private readonly HarfBuzzSharp.Font _shaper;
    private readonly Buffer _buffer = new();
    private readonly float _unit;
    private readonly SKFont _glyphs;
    private ShapedGlyph? _ellipsis;

    internal Font(string name, byte[] file)
    {
        Name = name;
        using var data = SKData.CreateCopy(file);
        Typeface = SKTypeface.FromData(data);
        var bytes = Marshal.AllocHGlobal(file.Length);
        Marshal.Copy(file, 0, bytes, file.Length);
        var face = new Face(new Blob(bytes, file.Length, MemoryMode.ReadOnly, () => Marshal.FreeHGlobal(bytes)), 0);
        _shaper = new HarfBuzzSharp.Font(face);
        _shaper.SetScale(Typeface.UnitsPerEm, Typeface.UnitsPerEm);
        _shaper.SetFunctionsOpenType();
        _unit = 1f / Typeface.UnitsPerEm;

        _glyphs = new SKFont(Typeface, 1);
        var metrics = _glyphs.Metrics;
        LineHeight = metrics.Descent - metrics.Ascent;
        CapHeight = metrics.CapHeight;
        UnderlineOffset = metrics.UnderlinePosition ?? 0.12f;
        LineThickness = metrics.UnderlineThickness ?? 0.07f;
        SpaceWidth = _glyphs.MeasureText(" ");
    }

    /// <summary>The font used for bold text.</summary>
    public Font Bold => Fonts.Bold;

    public float LineHeight { get; }

    public float CapHeight { get; }

    /// <summary>The distance below the baseline.</summary>
    internal float UnderlineOffset { get; }

    internal float LineThickness { get; }

    internal float SpaceWidth { get; }

    /// <summary>The ellipsis glyph for truncated text.</summary>
    internal ShapedGlyph Ellipsis
    {
        get
        {
            if (_ellipsis is { } known) return known;
            var glyphs = new List<ShapedGlyph>();
            Shape("\u2026", 0, glyphs);
            _ellipsis = glyphs[0];
            return glyphs[0];
        }
    }

    internal SKTypeface Typeface { get; }

    public bool HasGlyph(int codepoint) => _glyphs.ContainsGlyph(codepoint);

    /// <summary>True when every character can be shown; control characters and line ends need no glyph.</summary>
    public bool HasGlyphs(ReadOnlySpan<char> text)
    {
        foreach (var rune in text.EnumerateRunes())
            if (!global::System.Text.Rune.IsControl(rune) && !HasGlyph(rune.Value)) return false;
        return true;
    }

    /// <summary>
    /// The letter spacing for a font size: large type is set tighter. Continuous, so that animated and automatic sizes do not
    /// jump.
    /// </summary>
    internal static float Tracking(float size) => -0.022f * Math.Clamp((size - 20) / 20, 0, 1);

    /// <summary>Shapes a run of text and appends its glyphs. Uses tabular figures, so that counters do not jitter.</summary>
    internal void Shape(ReadOnlySpan<char> text, int firstChar, List<ShapedGlyph> into)
    {
        _buffer.ClearContents();
        _buffer.AddUtf16(text);
        _buffer.GuessSegmentProperties();
        _shaper.Shape(_buffer, _features);
        var infos = _buffer.GetGlyphInfoSpan();
        var positions = _buffer.GetGlyphPositionSpan();
        for (var i = 0; i < infos.Length; i++)
            into.Add(new ShapedGlyph
            {
                Glyph = (ushort)infos[i].Codepoint,
                Char = firstChar + (int)infos[i].Cluster,
                Advance = positions[i].XAdvance * _unit,
                Offset = new global::System.Numerics.Vector2(positions[i].XOffset, positions[i].YOffset) * _unit,
            });
    }
}
