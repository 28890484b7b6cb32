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

/// <summary>What a text entry says around its field.</summary>
/// <param name="Title">The heading.</param>
/// <param name="Rule">What may be typed.</param>
/// <param name="FindFault">Why a text cannot be accepted; null if it can. The entry shows the reason and stays open.</param>
/// <param name="Fault">What went wrong with the text that the entry opens with. Shown until the text changes.</param>
public sealed record TextEntryPrompt(string Title, string Rule, Func<string, string?> FindFault, string Fault = "");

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

    /// <summary>Null shows the field alone. Set it in the frame in which the entry opens.</summary>
    public TextEntryPrompt? Prompt { get; set; }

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

    /// <summary>Leaves out an emoji, which counts as two characters, when only half of it would fit.</summary>
    internal static string Cut(string text, int length)
    {
        if (text.Length <= length) return text;
        return length > 0 && char.IsSurrogatePair(text, length - 1) ? text[..(length - 1)] : text[..length];
    }

    private static string Limit(string text, int limit) => limit > 0 ? Cut(text, limit) : text;
}
