using ProtoBuf;

namespace Nimbral.Common.Inventory.DTO;

/// <summary>The level an entry shall reach.</summary>
[ProtoContract]
public sealed class InventoryLevelUpDTO
{
    [ProtoMember(1)] public int TargetLevel { get; set; }
}
