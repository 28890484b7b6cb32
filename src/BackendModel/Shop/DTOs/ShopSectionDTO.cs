using ProtoBuf;

namespace Nimbral.Common.Shop.DTOs;

/// <summary>A section of a shop, with its offers.</summary>
[ProtoContract]
public sealed class ShopSectionDTO
{
    [ProtoMember(1)] public int SectionId { get; set; }
    [ProtoMember(2)] public string? LocaId { get; set; }
    [ProtoMember(3)] public ISchedule? Schedule { get; set; }
    [ProtoMember(4)] public int Order { get; set; }
    [ProtoMember(5)] public byte[]? Metadata { get; set; }
    [ProtoMember(6)] public List<ShopOfferDTO>? Offers { get; set; }
}
