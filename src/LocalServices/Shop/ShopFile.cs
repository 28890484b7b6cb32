using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.LocalServices.Shop;

/// <summary>The authored catalogue. The first shop is the structures tab, the second the currencies tab.</summary>
internal sealed class ShopFile
{
    public List<AuthoredShop> Shops { get; set; } = [];
}

/// <summary>A tab of the shop screen, as authored in Shops.yaml.</summary>
internal sealed class AuthoredShop
{
    public int ShopId { get; set; }

    public List<AuthoredSection> Sections { get; set; } = [];
}

/// <summary>Offers that the shop shows side by side, as authored in Shops.yaml.</summary>
internal sealed class AuthoredSection
{
    public int SectionId { get; set; }

    public List<AuthoredOffer> Offers { get; set; } = [];
}

/// <summary>An offer, paid for either with an item or as an in-app purchase.</summary>
internal sealed class AuthoredOffer
{
    public int OfferId { get; set; }

    public ResourceQuantity? Price { get; set; }

    public string? Product { get; set; }

    /// <summary>The first must be a currency or tickets: it determines the offer's icon.</summary>
    public List<ResourceQuantity> Goods { get; set; } = [];
}
