using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.Global.UI.Displays.ItemDisplays;

/// <summary>Shows an amount of an inventory item.</summary>
public abstract class ItemDisplay : Component
{
    public void SetItem(ResourceRef<ItemResource> item, int value)
    {
        SetItem(item);
        SetValue(value);
    }

    public abstract void SetItem(ResourceRef<ItemResource> item);

    public abstract void SetValue(int value);
}
