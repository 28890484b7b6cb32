using Nimbral.Common.Balancing;

namespace Nimbral.ClientAPI.Balancing;

/// <summary>Fetches the balancing data of the session's version; the debug operations can access any version.</summary>
public interface IBalancingApiAsync
{
    Task<BalancingResponse> GetBalancing();

    Task<BalancingListResponse> DebugListVersions();

    Task<BalancingResponse> DebugGetBalancing(string version);
}
