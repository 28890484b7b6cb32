namespace Korvex.Engine.Ui;

/// <summary>A range of glyphs on one line. Spaces at its end count for no width; the top counts downwards from that of the text.</summary>
internal readonly record struct TextLine(
    int First, int End, float Width, float Scale, bool EndsParagraph, bool EndsInDots = false, float Top = 0);
