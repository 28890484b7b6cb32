/*
 * Offers a text field whose content is the argument itself, and restores the text it held at the
 * end of Init.
 */
using System.Globalization;
using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.DevCon;

/// <summary>A text field for a string or number parameter.</summary>
public sealed class CheatV2InputSelector : Component, ICheatV2Selector
{
    [Authored] private TextField _inputField = null!;
    [Authored] private Label _parameterLabel = null!;
    private string _defaultText = "";

    public void Init(string parameterName, object? defaultValue)
    {
        _parameterLabel.Text = parameterName;
        // The invariant culture writes 1.5 with a point on every system. Without a default, the
        // text already in the field becomes the one to restore.
        if (defaultValue is not null) _inputField.Text = Convert.ToString(defaultValue, CultureInfo.InvariantCulture) ?? "";
        _defaultText = _inputField.Text;
    }

    public string GetParameterValue() => _inputField.Text;

    public void ResetValue() => _inputField.Text = _defaultText;
}
