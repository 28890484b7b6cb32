using Nimbral.Common.Balancing;

namespace Nimbral.ClientAPI.Balancing;

/// <summary>The balancing operations for callers that live by frames and callbacks.</summary>
public interface IBalancingAPI
{
    void GetBalancing(Action<BalancingResponse>? responseHandler, Action<Error>? errorHandler);

    void DebugListVersions(Action<BalancingListResponse>? responseHandler, Action<Error>? errorHandler);

    void DebugGetBalancing(string version, Action<BalancingResponse>? responseHandler, Action<Error>? errorHandler);
}
