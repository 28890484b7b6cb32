using System.Globalization;
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.UI.Utilities;

namespace Korvex.Quendel.DevCon;

/// <summary>A drop-down for an enum parameter, or for a parameter whose values the game lists.</summary>
public sealed class CheatV2EnumSelector : Component, ICheatV2Selector
{
    private const float ItemHeight = 56.22f;
    private const float MaxListHeight = 590.31f;

    [Authored] private Label _parameterLabel = null!;
    [Authored] private Label _shownValue = null!;
    [Authored] private CheatV2EnumSelectorContent _entryTemplate = null!;
    [Authored] private SceneObject _listParent = null!;
    [Authored] private RectTransform _list = null!;
    private string? _selectedValue;
    private string? _defaultValue;

    /// <param name="parameterName">The label.</param>
    /// <param name="content">Arguments by the text that is shown for them.</param>
    /// <param name="defaultValue">Null for none.</param>
    public void Init(string parameterName, IReadOnlyDictionary<string, string> content, object? defaultValue)
    {
        _parameterLabel.Text = parameterName;
        foreach (var (name, value) in content) Templates.Instantiate(_entryTemplate, _listParent).Init(name, value, this);
        _defaultValue = defaultValue is null ? null : Convert.ToString(defaultValue, CultureInfo.InvariantCulture);
        ResetValue();
        _list.SetHeight(MathF.Min(MaxListHeight, content.Count * ItemHeight));
    }

    /// <summary>Shows or hides the list. The command's form may end at the panel's edge, so the list is scrolled into view.</summary>
    public void ExtendList()
    {
        _list.Owner.SetActive(!_list.Owner.IsActive);
        if (!_list.Owner.IsActive || GetComponentInParent<ScrollView>() is not { Content: { } form } panel) return;
        Layouts.RebuildNow(form);
        panel.ScrollToElementVertical(_list, centerAlignment: 0.5f);
    }

    public void SelectItem(string enumName, string enumValue)
    {
        _selectedValue = enumValue;
        _shownValue.Text = enumName;
        _list.Owner.SetActive(false);
    }

    public string? GetParameterValue() => _selectedValue;

    public void ResetValue()
    {
        _selectedValue = _defaultValue;
        _shownValue.Text = _defaultValue ?? "";
    }
}

/// <summary>One entry of a <see cref="CheatV2EnumSelector"/>.</summary>
public sealed class CheatV2EnumSelectorContent : Component
{
    [Authored] private Label _label = null!;
    private CheatV2EnumSelector _parentSelector = null!;
    private string _value = "";

    public void Init(string enumName, string enumValue, CheatV2EnumSelector parentSelector)
    {
        Name = enumName;
        _label.Text = enumName;
        _value = enumValue;
        _parentSelector = parentSelector;
    }

    public void SelectField() => _parentSelector.SelectItem(_label.Text, _value);
}
