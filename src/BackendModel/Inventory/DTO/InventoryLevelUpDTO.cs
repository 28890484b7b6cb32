using ProtoBuf;

namespace Nimbral.Common.Inventory.DTO;

/// <summary>The target level of an inventory entry.</summary>
[ProtoContract]
public sealed class InventoryLevelUpDTO
{
    [ProtoMember(1)] public int TargetLevel { get; set; }
}
