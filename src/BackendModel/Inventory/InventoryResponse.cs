using Nimbral.Common.Inventory.DTO;
using ProtoBuf;

namespace Nimbral.Common.Inventory;

/// <summary>The whole inventory of a player.</summary>
[ProtoContract]
public sealed class InventoryResponse
{
    [ProtoMember(1)] public List<InventoryEntityDTO>? Entities { get; set; }
    [ProtoMember(2)] public long? InventoryVersion { get; set; }
}
