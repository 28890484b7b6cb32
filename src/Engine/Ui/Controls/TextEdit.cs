using Korvex.Engine.Devices;

namespace Korvex.Engine.Ui;

/// <summary>A text with a caret and a selection, and what typing does to them.</summary>
internal sealed class TextEdit
{
    public string Text { get; private set; } = "";

    /// <summary>0 for no limit.</summary>
    public int Limit { get; set; }

    /// <summary>What is typed or pasted has to be of this kind; code may set anything.</summary>
    public TextEntryKind Kind { get; set; }

    /// <summary>The caret stands before this character.</summary>
    public int Caret { get; private set; }

    /// <summary>The selection's other end; the caret itself when nothing is selected.</summary>
    public int Anchor { get; private set; }

    public int Start => Math.Min(Caret, Anchor);

    public int End => Math.Max(Caret, Anchor);

    public string Selected => Text[Start..End];

    /// <summary>Replaces everything; the caret keeps its place as well as it can.</summary>
    public void SetText(string text)
    {
        Text = Limit > 0 && text.Length > Limit ? text[..Limit] : text;
        MoveTo(Caret, keepsAnchor: false);
    }

    public void SelectAll() => (Anchor, Caret) = (0, Text.Length);

    public void Select(int start, int length)
    {
        Anchor = Math.Clamp(start, 0, Text.Length);
        Caret = Math.Clamp(start + length, 0, Text.Length);
    }

    public void MoveTo(int place, bool keepsAnchor)
    {
        Caret = Math.Clamp(place, 0, Text.Length);
        if (Caret > 0 && Caret < Text.Length && char.IsLowSurrogate(Text[Caret])) Caret--;
        if (!keepsAnchor) Anchor = Caret;
    }

    /// <summary>One character left or right. Without shift a selection collapses to its end on that side.</summary>
    public void Step(int direction, bool keepsAnchor)
    {
        if (!keepsAnchor && Start != End) MoveTo(direction < 0 ? Start : End, keepsAnchor: false);
        else MoveTo(direction < 0 ? Before(Caret) : After(Caret), keepsAnchor);
    }

    public void Insert(string typed)
    {
        typed = Fitting(typed);
        var rest = Text.Remove(Start, End - Start);
        if (Limit > 0 && rest.Length + typed.Length > Limit) typed = typed[..Math.Max(0, Limit - rest.Length)];
        var at = Start;
        Text = rest.Insert(at, typed);
        MoveTo(at + typed.Length, keepsAnchor: false);
    }

    /// <summary>Deletes the selection, else the character on that side of the caret.</summary>
    public void Delete(int direction)
    {
        if (Start == End) Anchor = direction < 0 ? Before(Caret) : After(Caret);
        Insert("");
    }

    private string Fitting(string typed)
    {
        foreach (var letter in typed)
            if (!Fits(letter)) return string.Concat(typed.Where(Fits));
        return typed;
    }

    private bool Fits(char letter) => Kind switch
    {
        TextEntryKind.Ascii => char.IsAscii(letter),
        TextEntryKind.Number => char.IsAsciiDigit(letter),
        TextEntryKind.NumbersAndPunctuation => !char.IsLetter(letter),
        TextEntryKind.Phone => char.IsAsciiDigit(letter) || " +-()/*#".Contains(letter),
        TextEntryKind.Url or TextEntryKind.Email => !char.IsWhiteSpace(letter),
        _ => true,
    };

    private int Before(int place) => place > 1 && char.IsLowSurrogate(Text[place - 1]) ? place - 2 : Math.Max(0, place - 1);

    private int After(int place) =>
        place + 1 < Text.Length && char.IsLowSurrogate(Text[place + 1]) ? place + 2 : Math.Min(Text.Length, place + 1);
}
