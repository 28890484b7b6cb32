using Nimbral.Common.Inventory.DTO;
using ProtoBuf;

namespace Nimbral.Common.Inventory;

/// <summary>Request to raise several entries to given levels.</summary>
[ProtoContract]
public sealed class LevelUpRequest
{
    [ProtoMember(1)] public Dictionary<int, InventoryLevelUpDTO>? LevelUps { get; set; }
}

/// <summary>The change that the raised levels caused.</summary>
[ProtoContract]
public sealed class LevelUpResponse : IInventoryUpdateResponse
{
    [ProtoMember(1)] public InventoryUpdateDTO? InventoryUpdateDTO { get; set; }
}
