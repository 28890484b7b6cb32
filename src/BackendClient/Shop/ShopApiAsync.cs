/*
 * Reads shops and sends purchases. The queries are GETs, so shop and section ids are written into
 * the route; only a purchase is a POST with a body. Three of the queries share a response type,
 * while the shop list has its own.
 */
using Nimbral.ClientAPI.Http;
using Nimbral.Common;
using Nimbral.Common.Shop.Requests;
using Nimbral.Common.Shop.Responses;

namespace Nimbral.ClientAPI.Shop;

/// <inheritdoc/>
public sealed class ShopApiAsync(IRestServiceAsync restService) : AbstractApiAsync(restService), IShopApiAsync
{
    public async Task<GetShopsResponse> GetAllShops() =>
        await RestService.Send<GetShopsResponse>(HttpMethod.Get, Routes.Shop.GetAllShops);

    public async Task<GetShopListResponse> GetShopList() =>
        await RestService.Send<GetShopListResponse>(HttpMethod.Get, Routes.Shop.GetShopList);

    /// <summary>
    /// Because the method is async, an exception from building the route surfaces when the task is
    /// awaited, not at the call.
    /// </summary>
    public async Task<GetShopsResponse> GetShopsById(int[] shopIds) =>
        await RestService.Send<GetShopsResponse>(HttpMethod.Get, Routes.Shop.BuildGetShopsById(shopIds));

    public async Task<GetShopsResponse> GetSections(int shopId, int[] sectionIds) =>
        await RestService.Send<GetShopsResponse>(HttpMethod.Get, Routes.Shop.BuildGetSections(shopId, sectionIds));

    public async Task<PurchaseResponse> Purchase(PurchaseRequest purchaseRequest) =>
        await RestService.Send<PurchaseResponse>(HttpMethod.Post, Routes.Shop.PurchaseOffer, purchaseRequest);
}
