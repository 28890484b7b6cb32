namespace Korvex.Engine.Devices;

/// <summary>Options for opening a text entry.</summary>
public sealed record TextEntryOptions(
    string Text,
    TextEntryKind Kind = TextEntryKind.Default,
    bool Autocorrect = true,
    bool MultiLine = false,
    bool Hidden = false,
    bool Alert = false,
    string Placeholder = "",
    int CharacterLimit = 0);

/// <summary>Which characters the player is expected to type.</summary>
public enum TextEntryKind
{
    Default,
    Ascii,
    NumbersAndPunctuation,
    Url,
    Number,
    Phone,
    Name,
    Email,
}

/// <summary>The status of a text entry session.</summary>
public enum TextEntryStatus
{
    Visible,
    Done,
    Canceled,
    LostFocus,
}

/// <summary>One opened text entry. It is visible from the moment it opens; its text stays readable after closing.</summary>
public sealed class TextEntrySession(TextEntryOptions options)
{
    private string _text = Limit(options.Text, options.CharacterLimit);

    public TextEntryOptions Options => options;

    public string Text
    {
        get => _text;
        set => _text = Limit(value, options.CharacterLimit);
    }

    public TextEntryStatus Status { get; private set; } = TextEntryStatus.Visible;

    public int SelectionStart { get; set; }

    public int SelectionLength { get; set; }

    public void Close(TextEntryStatus status)
    {
        if (Status == TextEntryStatus.Visible) Status = status;
    }

    private static string Limit(string text, int limit) => limit > 0 && text.Length > limit ? text[..limit] : text;
}
