using System.Globalization;

namespace Korvex.Vantor.Global.UI.Displays.ItemDisplays;

/// <summary>Shows an amount with an inline icon in one label, as on a price tag.</summary>
public sealed class TextItemDisplay : Component, IValueHandler
{
    private static readonly ILogger _logger = LoggerProvider.Get<TextItemDisplay>();

    [Authored] private RichLabel _itemText = null!;
    [Authored] private string _format = "<sprite name=\"{icon}\"> {value}";
    [Authored] private string _defaultItemIcon = "";

    /// <summary>Lets a counter drive the amount, which is shown rounded and with the default icon.</summary>
    public float Value
    {
        get;
        set
        {
            field = value;
            SetValue((int)MathF.Round(value));
        }
    }

    public void SetItem(string? icon) => _itemText.Text = _format.Replace("{icon}", icon);

    public void SetItem(string? icon, int value) =>
        _itemText.Text = _format.Replace("{icon}", icon).Replace("{value}", value.ToString(CultureInfo.InvariantCulture));

    /// <summary>Uses the default icon.</summary>
    public void SetValue(int value)
    {
        if (string.IsNullOrWhiteSpace(_defaultItemIcon)) _logger.Error("There was no default icon name provided when trying to use a TextItemDisplay");
        else SetItem(_defaultItemIcon, value);
    }
}
