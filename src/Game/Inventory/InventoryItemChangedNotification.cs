using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.Global.Inventory.Notifications;

/// <summary>The count, level or local delta of an item changed. Published on the application bus.</summary>
public readonly record struct InventoryItemChangedNotification(ResourceRef<ItemResource> Item) : INotification;
