using Nimbral.Common.Balancing;

namespace Nimbral.ClientAPI.Balancing;

/// <summary>The balancing data of the session's version; the debug operations know all versions.</summary>
public interface IBalancingApiAsync
{
    Task<BalancingResponse> GetBalancing();

    Task<BalancingListResponse> DebugListVersions();

    Task<BalancingResponse> DebugGetBalancing(string version);
}
