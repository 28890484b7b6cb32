using Nimbral.Common.Balancing;

namespace Nimbral.ClientAPI.Balancing;

/// <summary>Callback-based variant of the balancing API. Not used by the game.</summary>
public interface IBalancingAPI
{
    void GetBalancing(Action<BalancingResponse>? responseHandler, Action<Error>? errorHandler);

    void DebugListVersions(Action<BalancingListResponse>? responseHandler, Action<Error>? errorHandler);

    void DebugGetBalancing(string version, Action<BalancingResponse>? responseHandler, Action<Error>? errorHandler);
}
