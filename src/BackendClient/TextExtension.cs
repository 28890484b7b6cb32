using Korvex.Engine.Ui;
using Korvex.Library.Logging;

namespace Korvex.Nimbral.Libs.Rest.Extensions;

/// <summary>Writes a progress message to both an on-screen label and the log.</summary>
public static class TextExtension
{
    private static readonly ILogger _logger = new LogLibraryAdapter(typeof(TextExtension));

    public static void AppendLine(this Label textField, string text)
    {
        textField.Text += text + "\n";
        _logger.Info(text);
    }
}
