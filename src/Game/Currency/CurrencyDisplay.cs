using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Notifications;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.Utilities.Attributes;
using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.Global.UI.Displays.ItemDisplays;

/// <summary>A counter of the currency panel: shows the player's balance of one currency and updates with the inventory.</summary>
public sealed class CurrencyDisplay : IconItemDisplay, IInitializable
{
    [Authored, ItemResourceGuid] private string _itemToShow = "";

    private ResourceRef<ItemResource> _itemResourceRefToShow;
    private IInventoryDataReader _inventoryDataReader = null!;
    private Action? _unsubscribeNotifications;
    private bool _isHeld;

    public void Initialize()
    {
        if (string.IsNullOrEmpty(_itemToShow))
        {
            SetValue(0);
            return;
        }

        _inventoryDataReader = DataReaders.Cache.Require<IInventoryDataReader>();
        _itemResourceRefToShow = ResourceRef<ItemResource>.Of(_itemToShow);

        // The currency panel outlives game areas, and each of them initializes it again.
        if (_unsubscribeNotifications is null)
        {
            NotificationBuses.Application.Subscribe<InventoryItemChangedNotification>(OnItemChanged, ref _unsubscribeNotifications);
            NotificationBuses.Application.Subscribe<CountersHeldNotification>(OnHeld, ref _unsubscribeNotifications);
        }

        SetItem(_itemResourceRefToShow, _inventoryDataReader.GetLocalItemCount(_itemResourceRefToShow));
    }

    protected override void OnDestroyed()
    {
        _unsubscribeNotifications?.Invoke();
        _unsubscribeNotifications = null;
    }

    private void OnItemChanged(InventoryItemChangedNotification change)
    {
        if (change.Item == _itemResourceRefToShow && !_isHeld) SetValue(_inventoryDataReader.GetLocalItemCount(change.Item));
    }

    private void OnHeld(CountersHeldNotification change)
    {
        _isHeld = change.AreHeld;
        if (!_isHeld) SetValue(_inventoryDataReader.GetLocalItemCount(_itemResourceRefToShow));
    }
}
