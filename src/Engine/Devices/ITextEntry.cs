namespace Korvex.Engine.Devices;

/// <summary>Opens the text input overlay that replaces a phone's on-screen keyboard.</summary>
public interface ITextEntry
{
    TextEntrySession Open(TextEntryOptions options);
}
