using Korvex.Engine.Devices;

namespace Korvex.Engine.Ui;

/// <summary>The editing model of a text field: text, caret and selection.</summary>
internal sealed class TextEdit
{
    public string Text { get; private set; } = "";

    /// <summary>0 for no limit.</summary>
    public int Limit { get; set; }

    /// <summary>Filters typed and pasted characters; text set from code is not filtered.</summary>
    public TextEntryKind Kind { get; set; }

    /// <summary>The index of the character after the caret.</summary>
    public int Caret { get; private set; }

    /// <summary>The selection's other end; the caret itself when nothing is selected.</summary>
    public int Anchor { get; private set; }

    public int Start => Math.Min(Caret, Anchor);

    public int End => Math.Max(Caret, Anchor);

    public string Selected => Text[Start..End];

    /// <summary>Replaces the text, keeping the caret position if possible.</summary>
    public void SetText(string text)
    {
        Text = Limit > 0 ? TextEntrySession.Cut(text, Limit) : text;
        MoveTo(Caret, extendSelection: false);
    }

    public void SelectAll() => (Anchor, Caret) = (0, Text.Length);

    public void Select(int start, int length)
    {
        Anchor = Math.Clamp(start, 0, Text.Length);
        Caret = Math.Clamp(start + length, 0, Text.Length);
    }

    public void MoveTo(int index, bool extendSelection)
    {
        Caret = Math.Clamp(index, 0, Text.Length);
        if (Caret > 0 && Caret < Text.Length && char.IsLowSurrogate(Text[Caret])) Caret--;
        if (!extendSelection) Anchor = Caret;
    }

    /// <summary>Moves the caret by one character. Without Shift, a selection collapses to its end on that side.</summary>
    public void Step(int direction, bool extendSelection)
    {
        if (!extendSelection && Start != End) MoveTo(direction < 0 ? Start : End, extendSelection: false);
        else MoveTo(direction < 0 ? Before(Caret) : After(Caret), extendSelection);
    }

    public void Insert(string typed)
    {
        typed = Filter(typed);
        var rest = Text.Remove(Start, End - Start);
        if (Limit > 0) typed = TextEntrySession.Cut(typed, Math.Max(0, Limit - rest.Length));
        var at = Start;
        Text = rest.Insert(at, typed);
        MoveTo(at + typed.Length, extendSelection: false);
    }

    /// <summary>Deletes the selection, else the character on that side of the caret.</summary>
    public void Delete(int direction)
    {
        if (Start == End) Anchor = direction < 0 ? Before(Caret) : After(Caret);
        Insert("");
    }

    private string Filter(string typed)
    {
        foreach (var letter in typed)
            if (!IsAllowed(letter)) return string.Concat(typed.Where(IsAllowed));
        return typed;
    }

    private bool IsAllowed(char letter) => Kind switch
    {
        TextEntryKind.Ascii => char.IsAscii(letter),
        TextEntryKind.Number => char.IsAsciiDigit(letter),
        TextEntryKind.NumbersAndPunctuation => !char.IsLetter(letter),
        TextEntryKind.Phone => char.IsAsciiDigit(letter) || " +-()/*#".Contains(letter),
        TextEntryKind.Url or TextEntryKind.Email => !char.IsWhiteSpace(letter),
        _ => true,
    };

    private int Before(int index) => index > 1 && char.IsLowSurrogate(Text[index - 1]) ? index - 2 : Math.Max(0, index - 1);

    private int After(int index) =>
        index + 1 < Text.Length && char.IsLowSurrogate(Text[index + 1]) ? index + 2 : Math.Min(Text.Length, index + 1);
}
