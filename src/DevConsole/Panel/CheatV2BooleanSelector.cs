using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.UI.Widgets;

namespace Korvex.Quendel.DevCon;

/// <summary>A switch for a bool parameter.</summary>
public sealed class CheatV2BooleanSelector : Component, ICheatV2Selector
{
    [Authored] private Label _parameterLabel = null!;
    [Authored] private AnimatedToggle _toggle = null!;
    private bool _isChecked;
    private bool _defaultValue;

    public void Init(string parameterName, object? defaultValue)
    {
        _parameterLabel.Text = parameterName;
        _defaultValue = defaultValue as bool? ?? _toggle.IsOn;
        ResetValue();
    }

    /// <summary>Bound to the toggle's change event.</summary>
    public void ToggleBool() => _isChecked = !_isChecked;

    public string GetParameterValue() => _isChecked ? bool.TrueString : bool.FalseString;

    public void ResetValue()
    {
        _isChecked = _defaultValue;
        // The notifying setter would call ToggleBool and invert the value.
        _toggle.SetIsOnWithoutNotify(_defaultValue);
        _toggle.UpdateState();
    }
}
