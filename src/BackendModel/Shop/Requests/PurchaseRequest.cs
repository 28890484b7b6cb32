using ProtoBuf;

namespace Nimbral.Common.Shop.Requests;

/// <summary>Buys one offer. The backend knows its price; the request never names one.</summary>
[ProtoContract]
public sealed class PurchaseRequest
{
    [ProtoMember(1)] public int ShopId { get; set; }
    [ProtoMember(2)] public int SectionId { get; set; }
    [ProtoMember(3)] public int OfferId { get; set; }

    /// <summary>The proof of payment; needed for offers that cost real money.</summary>
    [ProtoMember(4)] public StoreReceipt? Receipt { get; set; }
}

/// <summary>The phone store's signed word that a purchase was paid.</summary>
[ProtoContract]
public sealed class StoreReceipt
{
    /// <summary>The purchase exactly as the store signed it.</summary>
    [ProtoMember(1)] public string? PurchaseData { get; set; }

    [ProtoMember(2)] public string? Signature { get; set; }
}
