using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.TextTools;

/// <summary>
/// Writes a text into authored wording on the rich label of its object. The text may contain tags: pass anything that comes
/// from a player or a server through <see cref="Markup.Escape"/> first.
/// </summary>
public sealed class TextFormatHandler : Component
{
    [Authored] private string _formattedString = "{text}";
    [Authored] private string _replacementTag = "{text}";
    private RichLabel? _targetText;

    public RichLabel TargetText =>
        _targetText ??= GetComponent<RichLabel>() ?? throw new InvalidOperationException($"{this} needs a RichLabel on its object.");

    public static string GetFormattedText(string text, string format, string replacement) =>
        format.Replace(replacement, text, StringComparison.Ordinal);

    public void SetText(string text) => TargetText.Text = text;

    public void SetFormattedText(string text) => SetFormattedText(text, _formattedString, _replacementTag);

    public void SetFormattedText(string text, string format, string replacement) => SetText(GetFormattedText(text, format, replacement));
}
