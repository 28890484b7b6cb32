namespace Korvex.Vantor.Utilities;

/// <summary>The system's clipboard.</summary>
public static class ClipboardUtils
{
    public static void CopyToClipboard(string value) => Machine.Clipboard.Text = value;

    public static string GetFromClipboard() => Machine.Clipboard.Text;
}
