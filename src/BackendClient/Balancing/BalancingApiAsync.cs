/*
 * Sends each balancing query as a GET without a body through the inherited REST service, naming
 * the response type it expects.
 */
using Nimbral.ClientAPI.Http;
using Nimbral.Common;
using Nimbral.Common.Balancing;

namespace Nimbral.ClientAPI.Balancing;

/// <inheritdoc/>
public sealed class BalancingApiAsync(IRestServiceAsync restService) : AbstractApiAsync(restService), IBalancingApiAsync
{
    public async Task<BalancingResponse> GetBalancing() =>
        await RestService.Send<BalancingResponse>(HttpMethod.Get, Routes.Balancing.Get);

    public async Task<BalancingListResponse> DebugListVersions() =>
        await RestService.Send<BalancingListResponse>(HttpMethod.Get, Routes.Balancing.DebugList);

    /// <summary>
    /// Without async, a version that the route builder rejects would throw at the call instead of
    /// faulting the task.
    /// </summary>
    public async Task<BalancingResponse> DebugGetBalancing(string version) =>
        await RestService.Send<BalancingResponse>(HttpMethod.Get, Routes.Balancing.BuildDebugGet(version));
}
