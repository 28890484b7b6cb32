using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.Global.Inventory.Data;

/// <summary>
/// The player's items as last reported by the backend, plus the local changes since. An absent item counts as 0. Never stored.
/// </summary>
public sealed class InventoryData
{
    public Dictionary<ResourceRef<ItemResource>, int> OwnedResources { get; private set; } = [];

    public Dictionary<ResourceRef<ItemResource>, int> OwnedResourceLevel { get; private set; } = [];

    /// <summary>Signed count changes from placing and removing structures; never sent to the backend.</summary>
    public Dictionary<ResourceRef<ItemResource>, int> LocalDeltas { get; private set; } = [];

    /// <summary>0 until the first load.</summary>
    public long InventoryVersion { get; set; }

    public bool IsLoaded { get; set; }

    public InventoryData Initialize()
    {
        OwnedResources = [];
        OwnedResourceLevel = [];
        LocalDeltas = [];
        return this;
    }
}
