/*
 * Requests the assets of one client version with a single GET; the version travels in the route,
 * not in a body.
 */
using Nimbral.ClientAPI.Http;
using Nimbral.Common;
using Nimbral.Common.Cdn;

namespace Nimbral.ClientAPI.Cdn;

/// <inheritdoc cref="ICdnApiAsync"/>
public sealed class CdnApiAsync(IRestServiceAsync restService) : AbstractApiAsync(restService), ICdnApiAsync
{
    public async Task<AssetGetResponse> GetAssets(string clientVersion) =>
        await RestService.Send<AssetGetResponse>(HttpMethod.Get, Routes.Cdn.BuildVersionGet(clientVersion));
}
