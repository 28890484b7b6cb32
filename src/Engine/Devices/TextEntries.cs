namespace Korvex.Engine.Devices;

/// <summary>Tracks the single open text entry session, which the overlay or a test types into.</summary>
public sealed class TextEntries : ITextEntry
{
    /// <summary>Null when none is open.</summary>
    public TextEntrySession? Current
    {
        get => field is { Status: TextEntryStatus.Visible } ? field : null;
        private set;
    }

    public TextEntrySession Open(TextEntryOptions options)
    {
        Current?.Close(TextEntryStatus.LostFocus);
        return Current = new TextEntrySession(options);
    }
}
