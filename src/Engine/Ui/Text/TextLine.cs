namespace Korvex.Engine.Ui;

/// <summary>
/// A range of glyphs on one line. The width excludes trailing spaces; the top is measured downwards from the top of the text.
/// </summary>
internal readonly record struct TextLine(
    int First, int End, float Width, float Scale, bool EndsParagraph, bool HasEllipsis = false, float Top = 0);
