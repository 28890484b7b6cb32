using System.Globalization;
using Korvex.Quendel.UI.Widgets.ValueDisplay;
using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.Global.UI.Displays.ItemDisplays;

/// <summary>Shows an amount beside an icon that is part of the template: as plain digits in a label, or formatted by a value handler.</summary>
public class IconItemDisplay : ItemDisplay
{
    [Authored] private Label? _valueText = null;
    [Authored] private ValueHandler? _valueHandler = null;

    public override void SetItem(ResourceRef<ItemResource> item)
    {
    }

    public override void SetValue(int value)
    {
        _valueText?.Text = value.ToString(CultureInfo.InvariantCulture);
        _valueHandler?.Value = value;
    }
}
