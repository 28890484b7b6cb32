using ProtoBuf;

namespace Nimbral.Common.Shop.PricePoints;

/// <summary>A price. Subtype field numbers start well above the base's own field, because they share one message.</summary>
[ProtoContract]
[ProtoInclude(101, typeof(InAppPurchasePricePoint))]
[ProtoInclude(102, typeof(InGamePurchasePricePoint))]
public abstract class PricePoint
{
    [ProtoMember(1)] public string? PricePointId { get; set; }
}

/// <summary>A price in real money, charged by the app store.</summary>
[ProtoContract]
public sealed class InAppPurchasePricePoint : PricePoint
{
    /// <summary>The store's product id.</summary>
    [ProtoMember(1)] public string? PlatformPriceId { get; set; }
}

/// <summary>A price that is paid with an item of the inventory, such as coins or gems.</summary>
[ProtoContract]
public sealed class InGamePurchasePricePoint : PricePoint
{
    /// <summary>The currency item's GUID as a string.</summary>
    [ProtoMember(1)] public string? CommodityId { get; set; }

    [ProtoMember(2)] public int Amount { get; set; }
}
