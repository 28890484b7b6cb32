using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.DTO;
using Nimbral.Common.Shop.DTOs;
using ProtoBuf;

namespace Nimbral.Common.Shop.Responses;

/// <summary>The requested shops, including sections and offers.</summary>
[ProtoContract]
public sealed class GetShopsResponse
{
    [ProtoMember(1)] public List<ShopDTO>? Shops { get; set; }
}

/// <summary>The ids of all shops, for fetching them one by one.</summary>
[ProtoContract]
public sealed class GetShopListResponse
{
    [ProtoMember(1)] public List<int>? ShopIds { get; set; }
}

/// <summary>A list of sections. Not used by the game.</summary>
[ProtoContract]
public sealed class GetSectionsResponse
{
    [ProtoMember(1)] public List<ShopSectionDTO>? Sections { get; set; }
}

/// <summary>What a purchase changed: the price taken, the goods given.</summary>
[ProtoContract]
public sealed class PurchaseResponse : IInventoryUpdateResponse
{
    [ProtoMember(1)] public InventoryUpdateDTO? InventoryUpdateDTO { get; set; }
}
