using Nimbral.Common.Inventory.DTO;
using ProtoBuf;

namespace Nimbral.Common.Inventory;

/// <summary>Everything that the player owns, as read at the start and after a request without an answer.</summary>
[ProtoContract]
public sealed class InventoryResponse
{
    [ProtoMember(1)] public List<InventoryEntityDTO>? Entities { get; set; }
    [ProtoMember(2)] public long? InventoryVersion { get; set; }
}
