/*
 * Text becomes a mesh through cached steps: Read parses the string into styled text, the layout
 * shapes it into glyphs, Arrange breaks these into lines for the rectangle, and BuildMesh places
 * and draws them. A changed property calls Invalidate, which drops the cached results; they are
 * rebuilt when a size, caret or mesh is asked for. Arranging and measuring share one TextLayout,
 * so measuring overwrites the lines and must force the next Arrange to run again. Members that
 * read lines therefore call Arrange first.
 */
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Text on a canvas. Subclasses decide whether markup is parsed. Glyphs are rasterized at screen resolution and pixel-snapped.
/// </summary>
public abstract class Label : Graphic, ILayoutSource
{
    [Authored] private string _text = "";
    [Authored] private Font? _font;
    [Authored("_fontSize")] private float _size = 28;
    [Authored("_fontStyle")] private FontStyles _styles;
    [Authored] private bool _autoSizes;
    [Authored] private float _minFontSize = 20;
    [Authored] private float _maxFontSize = 72;
    [Authored] private float _characterSpacing;
    [Authored] private float _wordSpacing;
    [Authored] private float _lineSpacing;
    [Authored] private float _paragraphSpacing;
    [Authored] private TextAlignment _alignment;
    [Authored] private TextAnchor _anchor = TextAnchor.Middle;
    [Authored] private bool _wraps = true;
    [Authored] private TextOverflow _overflow;
    private readonly TextLayout _layout = new();
    /// <summary>
    /// Covers the text, styles and font only. Resizing the rectangle leaves it true, since that
    /// needs new lines but no new glyphs.
    /// </summary>
    private bool _isShaped;
    /// <summary>
    /// The rectangle size the current lines were built for; null when there are none or when
    /// Measure has replaced them.
    /// </summary>
    private Vector2? _arrangedFor;
    private float? _preferredWidth;
    /// <summary>
    /// Kept with the width it was measured at, because wrapping makes the height depend on the
    /// width.
    /// </summary>
    private (float Width, float Height)? _preferredHeight;

    public string Text
    {
        get => _text;
        set
        {
            if (_text == value) return;
            // Null is stored as empty, so code that reads the text's length needs no null check.
            _text = value ?? "";
            Invalidate();
        }
    }

    public Font Font
    {
        get => _font ?? Fonts.Default;
        set => Set(ref _font, value);
    }

    /// <summary>In canvas units. With auto-sizing, the getter returns the size in use.</summary>
    public float FontSize
    {
        get
        {
            // The fitted size is known only after arranging for the current rectangle. While
            // auto-sizing is on, the stored size is kept but not used.
            if (_autoSizes) Arrange();
            return _autoSizes ? _layout.Size : _size;
        }
        set => Set(ref _size, value);
    }

    public FontStyles FontStyles { get => _styles; set => Set(ref _styles, value); }

    /// <summary>Picks the largest font size in a range at which the text fits its rectangle.</summary>
    public bool AutoSizes { get => _autoSizes; set => Set(ref _autoSizes, value); }

    public float MinFontSize { get => _minFontSize; set => Set(ref _minFontSize, value); }

    public float MaxFontSize { get => _maxFontSize; set => Set(ref _maxFontSize, value); }

    /// <summary>In hundredths of the font size, like all spacings.</summary>
    public float CharacterSpacing { get => _characterSpacing; set => Set(ref _characterSpacing, value); }

    public float WordSpacing { get => _wordSpacing; set => Set(ref _wordSpacing, value); }

    public float LineSpacing { get => _lineSpacing; set => Set(ref _lineSpacing, value); }

    public float ParagraphSpacing { get => _paragraphSpacing; set => Set(ref _paragraphSpacing, value); }

    public TextAlignment Alignment { get => _alignment; set => Set(ref _alignment, value); }

    public TextAnchor Anchor { get => _anchor; set => Set(ref _anchor, value); }

    /// <summary>Whether lines wrap at the rectangle's width.</summary>
    public bool Wraps { get => _wraps; set => Set(ref _wraps, value); }

    public TextOverflow Overflow { get => _overflow; set => Set(ref _overflow, value); }

    /// <summary>The displayed text, without tags and sprites.</summary>
    public string ShownText
    {
        get
        {
            // Only the parsed characters are needed, so this stops at shaping and builds no lines.
            Shape();
            return _layout.Text.Chars.ToString().Replace(StyledText.SpriteMark.ToString(), "");
        }
    }

    public int LineCount
    {
        get
        {
            Arrange();
            // Empty text counts as no lines, whatever the layout holds for it.
            return _text.Length == 0 ? 0 : _layout.Lines.Count;
        }
    }

    /// <summary>
    /// Measured without a width limit, so it does not depend on the rectangle and stays valid until
    /// Invalidate.
    /// </summary>
    public float PreferredWidth => _preferredWidth ??= Measure(float.PositiveInfinity).X;

    public float PreferredHeight
    {
        get
        {
            var width = Rectangle.Size.X;
            // A new rectangle width makes the cached height stale without a call to Invalidate, so
            // the widths are compared here.
            if (_preferredHeight is not { } known || known.Width != width) _preferredHeight = known = (width, Measure(width).Y);
            return known.Height;
        }
    }

    public override Texture? MainTexture => UiAtlas.Current.Texture;

    internal override bool IsPixelSnapped => true;

    private protected TextLayout Layout => _layout;

    /// <summary>
    /// Leaves out the font size, which Arrange and Measure choose differently.
    /// </summary>
    private TextSettings Settings =>
        new(Font, _characterSpacing, _wordSpacing, _lineSpacing, _paragraphSpacing, _wraps);

    /// <summary>The size of the text when wrapped to a width.</summary>
    public Vector2 PreferredSize(float width = float.PositiveInfinity) => Measure(width);

    /// <summary>The local position of a caret before this character, at the vertical centre of its line.</summary>
    public Vector2 CaretPosition(int character)
    {
        Arrange();
        var placement = new TextPlacement(_layout, Rectangle.Rect, _alignment, _anchor);
        for (var i = 0; i < _layout.Lines.Count; i++)
        {
            var line = _layout.Lines[i];
            // A caret at a line boundary belongs to the later line: if lines start at characters 0
            // and 6, character 5 stays on the first and 6 goes to the second.
            if (i < _layout.Lines.Count - 1 && character >= CharOf(_layout.Lines[i + 1].First)) continue;
            var x = placement.Left(i);
            // Sums the glyphs that start before the character. If one glyph covers several
            // characters, as a ligature does, a caret inside it lands after the glyph.
            for (var g = line.First; g < line.End && _layout.Glyphs[g].Char < character; g++) x += _layout.Advance(_layout.Glyphs[g]);
            return new Vector2(x, placement.Middle(i));
        }

        return default;
    }

    /// <summary>The caret index nearest to a local point.</summary>
    public int CharacterAt(Vector2 local)
    {
        Arrange();
        var placement = new TextPlacement(_layout, Rectangle.Rect, _alignment, _anchor);
        // Y points up, so the search moves down while the point is under a line's bottom edge.
        // Points above the first line or below the last use that line.
        var i = 0;
        while (i < _layout.Lines.Count - 1 && local.Y < placement.Middle(i) - _layout.LineHeight(i) / 2) i++;
        var (line, x) = (_layout.Lines[i], placement.Left(i));
        for (var g = line.First; g < line.End; g++)
        {
            var advance = _layout.Advance(_layout.Glyphs[g]);
            // The middle of a glyph divides its two carets: for a glyph at x 10 with advance 8, x
            // 13 gives the caret before it, and x 15 moves on to the next glyph.
            if (local.X < x + advance / 2) return _layout.Glyphs[g].Char;
            x += advance;
        }

        return CharOf(line.End);
    }

    protected override void BuildMesh(UiMesh mesh)
    {
        if (_text.Length == 0) return;
        Arrange();
        var placement = new TextPlacement(_layout, Rectangle.Rect, _alignment, _anchor);
        // Colour and pixel scale enter only here; the cached layout is arranged without them.
        TextMesher.Build(_layout, placement, Color, PixelsPerUnit, mesh);
    }

    protected internal override void OnValuesAnimated()
    {
        if (HasAnimatedChange) Invalidate();
    }

    /// <summary>Parses the label's text into styled text.</summary>
    private protected abstract void Read(string text, FontStyles styles, StyledText into);

    /// <summary>Call after any change that affects the text layout.</summary>
    private protected virtual void Invalidate()
    {
        _isShaped = false;
        _arrangedFor = null;
        _preferredWidth = null;
        _preferredHeight = null;
        MarkLayoutDirty();
        MarkVerticesDirty();
    }

    private protected void Arrange()
    {
        var size = Rectangle.Size;
        if (_isShaped && _arrangedFor == size) return;
        Shape();
        // Fitting needs the height as well as the width; a fixed size only needs the width to wrap
        // at.
        if (_autoSizes) _layout.Fit(Settings, _minFontSize, _maxFontSize, size.X, size.Y);
        else _layout.Arrange(Settings, _size, size.X);
        // Must come last, because it cuts the lines that the step above has just built.
        if (_overflow == TextOverflow.Ellipsis) _layout.Truncate(size.X, size.Y);
        _arrangedFor = size;
    }

    /// <summary>The character index of a glyph; the text's length past the last glyph.</summary>
    private int CharOf(int glyph) => glyph < _layout.Glyphs.Count ? _layout.Glyphs[glyph].Char : _layout.Text.Length;

    private Vector2 Measure(float width)
    {
        Shape();
        // The lines are about to be rebuilt for another width, so Arrange must not take them for
        // the rectangle's.
        _arrangedFor = null;
        if (_text.Length == 0) return Vector2.Zero;
        // An auto-sized label asks for the room its largest size needs: with a range of 20 to 72,
        // it is measured at 72.
        _layout.Arrange(Settings, _autoSizes ? _maxFontSize : _size, width);
        return new Vector2(_layout.Width, _layout.Height);
    }

    private void Shape()
    {
        if (_isShaped) return;
        _isShaped = true;
        // Read has to fill the layout's text before the layout can shape it.
        Read(_text, _styles, _layout.Text);
        _layout.Shape(Font);
    }

    private void Set<T>(ref T field, T value)
    {
        if (Change(ref field, value)) Invalidate();
    }
}
