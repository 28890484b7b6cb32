/*
 * Collects a label's displayed characters in one reusable buffer and cuts them into runs of a
 * single style. Every append writes at the end of the buffer and closes a run that starts where
 * the previous one ended, so the runs cover the text without gaps. Clear starts a new text but
 * keeps the buffer for reuse.
 */
using System.Globalization;

namespace Korvex.Engine.Ui;

/// <summary>The displayed characters, split into runs of one style. Owned and reused by a label.</summary>
internal sealed class StyledText
{
    public const char SpriteMark = '\uFFFC';

    private const float SmallCapsScale = 0.8f;
    private const float RaisedScale = 0.62f;

    private readonly List<TextRun> _runs = [];
    private readonly List<string> _links = [];
    private char[] _chars = new char[16];
    private int _runStart;

    public ReadOnlySpan<char> Chars => _chars.AsSpan(0, Length);

    public int Length { get; private set; }

    public List<TextRun> Runs => _runs;

    /// <summary>The link ids, indexed by the runs' link numbers.</summary>
    public List<string> Links => _links;

    public void Clear()
    {
        _runs.Clear();
        _links.Clear();
        Length = 0;
        _runStart = 0;
    }

    /// <summary>Appends characters in a style, applying its case conversion.</summary>
    public void Append(ReadOnlySpan<char> text, in TextRunStyle style)
    {
        if (text.IsEmpty) return;
        Reserve(text.Length);
        // Take this span only after Reserve, which may replace the array.
        var to = _chars.AsSpan(Length);
        if ((style.Flags & (FontStyles.UpperCase | FontStyles.SmallCaps)) != 0) text.ToUpper(to, CultureInfo.InvariantCulture);
        else if ((style.Flags & FontStyles.LowerCase) != 0) text.ToLower(to, CultureInfo.InvariantCulture);
        else text.CopyTo(to);
        // Conversion and replacement both keep the length, so character indices stay valid.
        to[..text.Length].Replace(Markup.EscapedBracket, '<');
        var first = Length;
        Length += text.Length;
        if ((style.Flags & FontStyles.SmallCaps) == 0)
        {
            EndRun(Length, style);
            return;
        }

        var wasSmall = false;
        for (var i = 0; i < text.Length; i++)
        {
            // Tests the source text, because the buffer already holds capitals. "Ab1" gives "A" at
            // full size, "B" at 0.8 and "1" at full size.
            var isSmall = char.IsLower(text[i]);
            if (i > 0 && isSmall != wasSmall) EndRun(first + i, SmallCaps(style, wasSmall));
            wasSmall = isSmall;
        }

        EndRun(Length, SmallCaps(style, wasSmall));
    }

    public void Append(SvgSprite sprite, in TextRunStyle style)
    {
        Reserve(1);
        _chars[Length++] = SpriteMark;
        _runs.Add(new TextRun(_runStart, Length, style, sprite));
        _runStart = Length;
    }

    public int AddLink(string id)
    {
        _links.Add(id);
        return _links.Count - 1;
    }

    private static TextRunStyle SmallCaps(in TextRunStyle style, bool isSmall) =>
        isSmall ? style with { Scale = style.Scale * SmallCapsScale } : style;

    /// <summary>
    /// Scales raised or lowered text before comparing styles, so that equal neighbours merge by
    /// extending the last run. A sprite's run is never extended. Small capitals in a superscript
    /// end up at 0.8 * 0.62 = 0.496.
    /// </summary>
    private void EndRun(int end, TextRunStyle style)
    {
        if ((style.Flags & (FontStyles.Superscript | FontStyles.Subscript)) != 0)
            style = style with { Scale = style.Scale * RaisedScale };
        if (_runs.Count > 0 && _runs[^1] is { Sprite: null } last && last.Style == style) _runs[^1] = last with { End = end };
        else _runs.Add(new TextRun(_runStart, end, style));
        _runStart = end;
    }

    private void Reserve(int count) => GrowingArray.Reserve(ref _chars, Length + count);
}
