/*
 * Converts runs of styled text into a flat list of glyphs in reading order, measured in ems so
 * that the layout can try several font sizes without shaping again. Shape handles sprites itself,
 * passes printable stretches to the font and turns control characters into breaks or tabs. Each
 * glyph records its run and character, which later steps use to find its style.
 */
using System.Text;

namespace Korvex.Engine.Ui;

/// <summary>Shapes styled text into glyphs, with metrics independent of the font size.</summary>
internal static class TextShaper
{
    /// <summary>The height of an inline sprite, in ems.</summary>
    public const float SpriteHeight = 1.3f;

    /// <summary>The margin on each side of an inline sprite, in ems.</summary>
    public const float SpriteGap = 0.08f;

    private const float TabSpaces = 4;

    /// <summary>
    /// Code points already reported, so that each is logged once, whichever face lacks it.
    /// </summary>
    private static readonly HostValue<HashSet<int>> _missingGlyphs = new(static () => []);

    public static void Shape(StyledText text, Font font, List<ShapedGlyph> into)
    {
        into.Clear();
        var chars = text.Chars;
        for (var i = 0; i < text.Runs.Count; i++)
        {
            var run = text.Runs[i];
            if (run.Sprite is { } sprite)
            {
                // A sprite twice as wide as it is high advances 1.3 * 2 + 2 * 0.08 = 2.76 ems.
                into.Add(new ShapedGlyph
                {
                    Kind = GlyphKind.Sprite,
                    Run = i,
                    Char = run.Start,
                    Advance = SpriteHeight * sprite.Size.X / MathF.Max(1, sprite.Size.Y) + 2 * SpriteGap,
                });
                continue;
            }

            var face = FaceOf(font, run.Style);
            for (var at = run.Start; at < run.End;)
            {
                // Each pass consumes printable characters and then the control characters after
                // them; one of the two is never empty, so the loop always moves on.
                var end = at;
                while (end < run.End && chars[end] >= ' ') end++;
                if (end > at) ShapeWords(chars, at, end, i, face, into);
                for (at = end; at < run.End && chars[at] < ' '; at++) AddControl(chars[at], at, i, face, into);
            }
        }
    }

    public static Font FaceOf(Font font, in TextRunStyle style) => (style.Flags & FontStyles.Bold) != 0 ? font.Bold : font;

    private static void ShapeWords(ReadOnlySpan<char> chars, int start, int end, int run, Font face, List<ShapedGlyph> into)
    {
        var first = into.Count;
        face.Shape(chars[start..end], start, into);
        // Visits only the glyphs just added, in place. The list must not grow during this loop, or
        // the span would point to an old array.
        foreach (ref var glyph in global::System.Runtime.InteropServices.CollectionsMarshal.AsSpan(into)[first..])
        {
            glyph.Run = run;
            glyph.Kind = KindOf(chars, glyph.Char);
            if (glyph.Glyph == 0) ReportMissing(chars[glyph.Char..], face);
        }
    }

    /// <summary>
    /// A hyphen allows a break only after a letter or digit: "well-known" may split, while the
    /// minus in " -5" stays with its number.
    /// </summary>
    private static GlyphKind KindOf(ReadOnlySpan<char> chars, int at) => chars[at] switch
    {
        ' ' or '\u200B' or '\u3000' => GlyphKind.Space,
        // Do not break after a minus sign.
        '-' => at > 0 && char.IsLetterOrDigit(chars[at - 1]) ? GlyphKind.BreakAfter : GlyphKind.Letter,
        '\u2010' or '\u2013' or '\u2014' => GlyphKind.BreakAfter,
        // CJK text may break after any character.
        >= '\u2E80' and < '\uD7B0' => GlyphKind.BreakAfter,
        _ => GlyphKind.Letter,
    };

    /// <summary>
    /// Control characters other than newline and tab, such as a carriage return, produce no glyph.
    /// </summary>
    private static void AddControl(char control, int at, int run, Font face, List<ShapedGlyph> into)
    {
        if (control == '\n') into.Add(new ShapedGlyph { Kind = GlyphKind.NewLine, Run = run, Char = at });
        else if (control == '\t')
            into.Add(new ShapedGlyph { Kind = GlyphKind.Space, Run = run, Char = at, Advance = face.SpaceWidth * TabSpaces });
    }

    private static void ReportMissing(ReadOnlySpan<char> at, Font face)
    {
        // Decodes from the remaining text, so that a surrogate pair is reported as one code point.
        Rune.DecodeFromUtf16(at, out var rune, out _);
        if (_missingGlyphs.Value.Add(rune.Value)) EngineLog.Warning($"{face.Name} has no glyph for U+{rune.Value:X4}; drawing a box instead.");
    }
}
