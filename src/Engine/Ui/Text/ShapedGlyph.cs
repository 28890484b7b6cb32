using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>A glyph's line-breaking class.</summary>
internal enum GlyphKind : byte
{
    /// <summary>Part of a word.</summary>
    Letter,

    /// <summary>Part of a word, with a break opportunity after it.</summary>
    BreakAfter,

    /// <summary>A break opportunity; has no width at the end of a line.</summary>
    Space,

    NewLine,

    Sprite,
}

/// <summary>A glyph in reading order, measured in fractions of the font size.</summary>
internal struct ShapedGlyph
{
    public ushort Glyph;
    public GlyphKind Kind;

    /// <summary>The index of the text run that defines its style.</summary>
    public int Run;

    /// <summary>The index of its first character.</summary>
    public int Char;

    public float Advance;
    public Vector2 Offset;
}
