using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>What line breaking needs to know about a glyph.</summary>
internal enum GlyphKind : byte
{
    /// <summary>Belongs to a word.</summary>
    Letter,

    /// <summary>Belongs to a word, and a line may end behind it.</summary>
    LastOfLine,

    /// <summary>A line may end behind it; at a line's end it takes no room.</summary>
    Space,

    NewLine,

    Sprite,
}

/// <summary>A glyph in reading order, measured in fractions of the font size.</summary>
internal struct ShapedGlyph
{
    public ushort Glyph;
    public GlyphKind Kind;

    /// <summary>The run of the text that says how it looks.</summary>
    public int Run;

    /// <summary>The first character it stands for.</summary>
    public int Char;

    public float Advance;
    public Vector2 Offset;
}
