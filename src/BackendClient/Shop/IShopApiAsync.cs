using Nimbral.Common.Shop.Requests;
using Nimbral.Common.Shop.Responses;

namespace Nimbral.ClientAPI.Shop;

/// <summary>Lists the shops of the catalogue and buys their offers.</summary>
public interface IShopApiAsync
{
    Task<GetShopsResponse> GetAllShops();

    Task<GetShopListResponse> GetShopList();

    Task<GetShopsResponse> GetShopsById(int[] shopIds);

    Task<GetShopsResponse> GetSections(int shopId, int[] sectionIds);

    Task<PurchaseResponse> Purchase(PurchaseRequest purchaseRequest);
}
