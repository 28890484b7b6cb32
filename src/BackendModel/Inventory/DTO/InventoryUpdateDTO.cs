using ProtoBuf;

namespace Nimbral.Common.Inventory.DTO;

/// <summary>A change of a player's inventory. It is applied only if its version is newer than the current one.</summary>
[ProtoContract]
public sealed class InventoryUpdateDTO
{
    /// <summary>The entries as they are after the change.</summary>
    [ProtoMember(1)] public List<InventoryEntityDTO>? Updated { get; set; }

    [ProtoMember(2)] public List<int>? Deleted { get; set; }
    [ProtoMember(3)] public List<InventoryEntityDTO>? OldEntities { get; set; }
    [ProtoMember(4)] public long InventoryVersion { get; set; }
}
