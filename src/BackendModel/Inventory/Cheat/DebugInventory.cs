using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Inventory.DTO;
using ProtoBuf;

namespace Nimbral.Common.Inventory.Cheat;

/// <summary>Request to change item counts; a negative quantity removes items.</summary>
[ProtoContract]
public sealed class ChangeQuantityRequest
{
    [ProtoMember(1)] public List<ResourceQuantity>? ResourceChange { get; set; }
}

/// <summary>Request to change item levels; the quantities are numbers of levels.</summary>
[ProtoContract]
public sealed class ChangeLevelRequest
{
    [ProtoMember(1)] public List<ResourceQuantity>? ResourceChange { get; set; }
}

/// <summary>The inventory update caused by either request.</summary>
[ProtoContract]
public sealed class DebugInventoryResponse : IInventoryUpdateResponse
{
    [ProtoMember(1)] public InventoryUpdateDTO? InventoryUpdateDTO { get; set; }
}
