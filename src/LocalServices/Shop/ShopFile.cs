using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.LocalServices.Shop;

/// <summary>The authored catalogue. The first shop is the tab of structures, the second that of currencies.</summary>
internal sealed class ShopFile
{
    public List<AuthoredShop> Shops { get; set; } = [];
}

/// <summary>One shop of the catalogue.</summary>
internal sealed class AuthoredShop
{
    public int ShopId { get; set; }

    public List<AuthoredSection> Sections { get; set; } = [];
}

/// <summary>Offers that stand together.</summary>
internal sealed class AuthoredSection
{
    public int SectionId { get; set; }

    public List<AuthoredOffer> Offers { get; set; } = [];
}

/// <summary>Something for sale, either for an item or for a product of the phone's store.</summary>
internal sealed class AuthoredOffer
{
    public int OfferId { get; set; }

    public ResourceQuantity? Price { get; set; }

    public string? Product { get; set; }

    /// <summary>The first must be a currency or tickets: it gives the offer its picture.</summary>
    public List<ResourceQuantity> Goods { get; set; } = [];
}
