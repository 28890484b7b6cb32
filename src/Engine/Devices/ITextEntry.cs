namespace Korvex.Engine.Devices;

/// <summary>Opens the overlay in which the player types a text, in place of a phone's keyboard.</summary>
public interface ITextEntry
{
    TextEntrySession Open(TextEntryOptions options);
}
