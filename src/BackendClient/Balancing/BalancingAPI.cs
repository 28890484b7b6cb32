/*
 * Turns each balancing call into a GET request on the callback-based REST service. The methods
 * differ only in route and response type and share one private helper for the sending.
 */
using Nimbral.Common;
using Nimbral.Common.Balancing;

namespace Nimbral.ClientAPI.Balancing;

/// <inheritdoc/>
public sealed class BalancingAPI(IRestService restService) : IBalancingAPI
{
    public void GetBalancing(Action<BalancingResponse>? responseHandler, Action<Error>? errorHandler) =>
        Get(Routes.Balancing.Get, responseHandler, errorHandler);

    public void DebugListVersions(Action<BalancingListResponse>? responseHandler, Action<Error>? errorHandler) =>
        Get(Routes.Balancing.DebugList, responseHandler, errorHandler);

    public void DebugGetBalancing(
        string version, Action<BalancingResponse>? responseHandler, Action<Error>? errorHandler) =>
        Get(Routes.Balancing.BuildDebugGet(version), responseHandler, errorHandler);

    /// <summary>
    /// Null handlers are passed on as they are; T follows from the type of the response handler.
    /// </summary>
    private void Get<T>(string route, Action<T>? responseHandler, Action<Error>? errorHandler) =>
        restService.Send(HttpMethod.Get, route, data: null, responseHandler, errorHandler);
}
