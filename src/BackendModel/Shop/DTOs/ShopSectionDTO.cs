using ProtoBuf;

namespace Nimbral.Common.Shop.DTOs;

/// <summary>Offers that the shop screen shows side by side, with a gap to the next section.</summary>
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
