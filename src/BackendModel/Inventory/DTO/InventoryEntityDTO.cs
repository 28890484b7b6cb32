/*
 * Supplies the entry record shared by the full listing in InventoryResponse and the change lists
 * in InventoryUpdateDTO; readers and writers match its fields by member number, so renumbering one
 * misreads data written under the old number.
 */
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Inventory.Metadata;
using ProtoBuf;

namespace Nimbral.Common.Inventory.DTO;

/// <summary>One item a player owns, with its absolute count and level.</summary>
[ProtoContract]
public sealed class InventoryEntityDTO
{
    [ProtoMember(1)] public int EntityId { get; set; }
    [ProtoMember(2)] public DateTime CreateDate { get; set; }
    [ProtoMember(3)] public DateTime UpdateDate { get; set; }
    [ProtoMember(4)] public ResourceRef<ItemResource> ResourceRef { get; set; }
    [ProtoMember(5)] public int Quantity { get; set; }
    [ProtoMember(6)] public int Level { get; set; }
    [ProtoMember(7)] public InventoryEntityMetadata? Metadata { get; set; }
}
