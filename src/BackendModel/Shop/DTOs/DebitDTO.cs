using ProtoBuf;

namespace Nimbral.Common.Shop.DTOs;

/// <summary>What the player receives for a purchase.</summary>
[ProtoContract]
[ProtoInclude(1, typeof(CommodityDebitDTO))]
[ProtoInclude(2, typeof(BundleDebitDTO))]
public abstract class DebitDTO;

/// <summary>A quantity of one item.</summary>
[ProtoContract]
public sealed class CommodityDebitDTO : DebitDTO
{
    /// <summary>The item resource's GUID as a string.</summary>
    [ProtoMember(1)] public string? CommodityId { get; set; }

    [ProtoMember(2)] public int Amount { get; set; }
    [ProtoMember(3)] public int Order { get; set; }
    [ProtoMember(4)] public byte[]? Metadata { get; set; }
}

/// <summary>Several items at once.</summary>
[ProtoContract]
public sealed class BundleDebitDTO : DebitDTO
{
    [ProtoMember(1)] public List<CommodityDebitDTO>? Commodities { get; set; }
}
