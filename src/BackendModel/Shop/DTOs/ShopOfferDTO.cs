using Nimbral.Common.Shop.PricePoints;
using ProtoBuf;

namespace Nimbral.Common.Shop.DTOs;

/// <summary>Something for sale: a price and what the player gets for it.</summary>
[ProtoContract]
public sealed class ShopOfferDTO
{
    /// <summary>Unique only together with the shop's and the section's id.</summary>
    [ProtoMember(1)] public int OfferId { get; set; }

    [ProtoMember(2)] public string? LocaId { get; set; }
    [ProtoMember(3)] public ISchedule? Schedule { get; set; }
    [ProtoMember(4)] public int PurchaseLimit { get; set; }
    [ProtoMember(5)] public PricePoint? PricePoint { get; set; }
    [ProtoMember(6)] public int Order { get; set; }
    [ProtoMember(7)] public byte[]? Metadata { get; set; }
    [ProtoMember(8)] public DebitDTO? Debit { get; set; }
}
