namespace Korvex.Vantor.Utilities;

/// <summary>Copies and pastes text, such as the player's id for customer support.</summary>
public static class ClipboardUtils
{
    public static void CopyToClipboard(string value) => Machine.Clipboard.Text = value;

    public static string GetFromClipboard() => Machine.Clipboard.Text;
}
