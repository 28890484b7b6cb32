using Nimbral.Common.Shop.Requests;
using ProtoBuf;

namespace Vantor.Common.Store;

/// <summary>The test store's routes, relative to its base address, and the header that names the buyer.</summary>
public static class StoreRoutes
{
    public const string AccountHeader = "StoreAccount";
    public const string Products = "products";
    public const string Purchases = "purchases";
    public const string Purchase = "purchases/{orderId}";

    public static string BuildPurchase(string orderId) => $"{Purchases}/{Uri.EscapeDataString(orderId)}";
}

/// <summary>A product of the test store.</summary>
[ProtoContract]
public sealed class StoreProductDto
{
    [ProtoMember(1)] public string? ProductId { get; set; }
    [ProtoMember(2)] public string? Title { get; set; }
    [ProtoMember(3)] public string? Description { get; set; }

    /// <summary>The amount as it is shown, such as "1.99".</summary>
    [ProtoMember(4)] public string? Price { get; set; }

    [ProtoMember(5)] public string? CurrencyCode { get; set; }
    [ProtoMember(6)] public string? CurrencySymbol { get; set; }
}

/// <summary>Everything that the test store sells.</summary>
[ProtoContract]
public sealed class StoreProductsResponse
{
    [ProtoMember(1)] public List<StoreProductDto>? Products { get; set; }
}

/// <summary>Buys one product from the test store.</summary>
[ProtoContract]
public sealed class StorePurchaseRequest
{
    [ProtoMember(1)] public string? ProductId { get; set; }
}

/// <summary>A paid order. It stays open until it is consumed.</summary>
[ProtoContract]
public sealed class StorePurchaseDto
{
    [ProtoMember(1)] public string? OrderId { get; set; }
    [ProtoMember(2)] public string? ProductId { get; set; }
    [ProtoMember(3)] public StoreReceipt? Receipt { get; set; }
}

/// <summary>The buyer's open orders.</summary>
[ProtoContract]
public sealed class StorePurchasesResponse
{
    [ProtoMember(1)] public List<StorePurchaseDto>? Purchases { get; set; }
}
