namespace Korvex.Engine.Ui;

/// <summary>
/// Breaks shaped text into lines. Capitals are vertically centred in each line box, so that centred text also looks centred.
/// </summary>
internal sealed class TextLayout
{
    /// <summary>A tolerance, so that rounding does not wrap a line that has exactly its preferred width.</summary>
    private const float Tolerance = 0.01f;

    private const float SizeStep = 0.5f;

    private readonly List<TextLine> _lines = [];
    private TextSettings _settings;

    public StyledText Text { get; } = new();

    public List<ShapedGlyph> Glyphs { get; } = [];

    public List<TextLine> Lines => _lines;

    public TextSettings Settings => _settings;

    public float Size { get; private set; }

    public float Width { get; private set; }

    public float Height { get; private set; }

    /// <summary>True if a word had to be split because it was longer than a line.</summary>
    private bool BrokeWord { get; set; }

    /// <summary>Call after the text or its font changed.</summary>
    public void Shape(Font font) => TextShaper.Shape(Text, font, Glyphs);

    /// <summary>Breaks lines for a font size and width; an infinite width gives the unwrapped size.</summary>
    public void Arrange(in TextSettings settings, float size, float width)
    {
        (_settings, Size, BrokeWord) = (settings, size, false);
        _lines.Clear();
        BreakLines(settings.Wraps ? width + Tolerance : float.PositiveInfinity);
        StackLines();
    }

    /// <summary>Arranges at the largest size in a range at which the text fits, or at the smallest if none does.</summary>
    public void Fit(in TextSettings settings, float smallest, float largest, float width, float height)
    {
        bool Fits() => !BrokeWord && Width <= width + Tolerance && Height <= height + Tolerance;
        Arrange(settings, largest, width);
        if (Fits() || largest <= smallest) return;
        var (low, high) = (0, (int)MathF.Ceiling((largest - smallest) / SizeStep));
        while (high - low > 1)
        {
            var middle = (low + high) / 2;
            Arrange(settings, smallest + middle * SizeStep, width);
            if (Fits()) low = middle;
            else high = middle;
        }

        Arrange(settings, smallest + low * SizeStep, width);
    }

    /// <summary>Truncates the text to fit and ends the last remaining line with an ellipsis.</summary>
    public void Truncate(float width, float height)
    {
        var count = 1;
        while (count < _lines.Count && _lines[count].Top + LineHeight(count) <= height + Tolerance) count++;
        var isCut = count < _lines.Count;
        if (isCut) _lines.RemoveRange(count, _lines.Count - count);
        for (var i = 0; i < _lines.Count; i++)
            if (_lines[i].Width > width + Tolerance || isCut && i == _lines.Count - 1)
                _lines[i] = WithEllipsis(_lines[i], width);
        StackLines();
    }

    /// <summary>The height of a line's box.</summary>
    public float LineHeight(int line) => (_settings.Font.LineHeight * _lines[line].Scale + _settings.LineSpacing / 100) * Size;

    /// <summary>The distance from this glyph's origin to the next, including spacing.</summary>
    public float Advance(in ShapedGlyph glyph)
    {
        var size = Size * Text.Runs[glyph.Run].Style.Scale;
        var advance = size * glyph.Advance + Gap(size);
        return glyph.Kind == GlyphKind.Space ? advance + Size * _settings.WordSpacing / 100 : advance;
    }

    /// <summary>The width of the ellipsis in the style of a glyph.</summary>
    public float EllipsisWidth(in ShapedGlyph like) =>
        Size * Text.Runs[like.Run].Style.Scale * TextShaper.FaceOf(_settings.Font, Text.Runs[like.Run].Style).Ellipsis.Advance;

    private void StackLines()
    {
        (Width, Height) = (0, 0);
        for (var i = 0; i < _lines.Count; i++)
        {
            _lines[i] = _lines[i] with { Top = Height };
            Width = MathF.Max(Width, _lines[i].Width);
            Height += LineHeight(i);
            if (_lines[i].EndsParagraph && i < _lines.Count - 1) Height += _settings.ParagraphSpacing / 100 * Size;
        }
    }

    private float Gap(float size) => size * Font.Tracking(size) + Size * _settings.CharacterSpacing / 100;

    private void BreakLines(float width)
    {
        var (first, pen, inked, scale) = (0, 0f, 0f, 0f);
        var (breakAt, breakWidth, breakScale) = (-1, 0f, 0f);
        for (var i = 0; i < Glyphs.Count; i++)
        {
            var glyph = Glyphs[i];
            if (glyph.Kind == GlyphKind.NewLine)
            {
                AddLine(first, i, inked, scale, endsParagraph: true);
                (first, pen, inked, scale, breakAt) = (i + 1, 0, 0, 0, -1);
                continue;
            }

            var glyphScale = Text.Runs[glyph.Run].Style.Scale;
            var advance = Advance(glyph);
            var inkedNow = pen + advance - Gap(Size * glyphScale);
            if (glyph.Kind != GlyphKind.Space && inkedNow > width && i > first)
            {
                if (breakAt < 0)
                {
                    BrokeWord = true;
                    (breakAt, breakWidth, breakScale) = (i, inked, scale);
                }

                AddLine(first, breakAt, breakWidth, breakScale, endsParagraph: false);
                i = breakAt - 1;
                (first, pen, inked, scale, breakAt) = (breakAt, 0, 0, 0, -1);
                continue;
            }

            pen += advance;
            scale = MathF.Max(scale, glyphScale);
            if (glyph.Kind != GlyphKind.Space) inked = inkedNow;
            if (glyph.Kind != GlyphKind.Letter) (breakAt, breakWidth, breakScale) = (i + 1, inked, scale);
        }

        AddLine(first, Glyphs.Count, inked, scale, endsParagraph: true);
    }

    private void AddLine(int first, int end, float width, float scale, bool endsParagraph) =>
        _lines.Add(new TextLine(first, end, width, scale == 0 ? 1 : scale, endsParagraph));

    private TextLine WithEllipsis(in TextLine line, float width)
    {
        if (line.First == line.End) return line;
        var room = width - EllipsisWidth(Glyphs[line.First]);
        var (end, pen, inked) = (line.First, 0f, 0f);
        for (var i = line.First; i < line.End; i++)
        {
            var glyph = Glyphs[i];
            pen += Advance(glyph);
            if (pen > room + Tolerance) break;
            if (glyph.Kind == GlyphKind.Space) continue;
            (end, inked) = (i + 1, pen);
        }

        return line with { End = end, Width = inked + EllipsisWidth(Glyphs[line.First]), HasEllipsis = true };
    }
}
