using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item.Levelable;
using Nimbral.Common.Inventory.DTO;
using ProtoBuf;

namespace Nimbral.Common.Inventory;

/// <summary>Request to raise one levelable item to its next level.</summary>
[ProtoContract]
public sealed class UpgradeRequest
{
    [ProtoMember(1)] public ResourceRef<LevelableItemResource> LevelableItem { get; set; }
}

/// <summary>The change that the new level caused: costs taken, rewards given.</summary>
[ProtoContract]
public sealed class UpgradeResponse : IInventoryUpdateResponse
{
    [ProtoMember(1)] public InventoryUpdateDTO? InventoryUpdateDTO { get; set; }
}
