using ProtoBuf;

namespace Nimbral.Common.Shop.Requests;

/// <summary>Buys one offer. The price comes from the backend, never from the request.</summary>
[ProtoContract]
public sealed class PurchaseRequest
{
    [ProtoMember(1)] public int ShopId { get; set; }
    [ProtoMember(2)] public int SectionId { get; set; }
    [ProtoMember(3)] public int OfferId { get; set; }

    /// <summary>The proof of payment; needed for offers that cost real money.</summary>
    [ProtoMember(4)] public StoreReceipt? Receipt { get; set; }
}

/// <summary>The app store's signed proof of payment.</summary>
[ProtoContract]
public sealed class StoreReceipt
{
    /// <summary>The purchase exactly as the store signed it.</summary>
    [ProtoMember(1)] public string? PurchaseData { get; set; }

    [ProtoMember(2)] public string? Signature { get; set; }
}
