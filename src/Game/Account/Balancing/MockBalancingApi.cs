using Korvex.Engine;
using Nimbral.ClientAPI.Balancing;
using Nimbral.Common.Balancing;

namespace Korvex.Nimbral.Libs.Rest.Balancing;

/// <summary>Stands in for a backend's balancing where the game runs without one: there is one version, and it is empty.</summary>
public sealed class MockBalancingApi : IBalancingApiAsync
{
    public const string OFFLINE_BALANCING_VERSION = "OfflineBalancingVersion";

    private static BalancingVersionDTO Version => new() { Name = OFFLINE_BALANCING_VERSION };

    public Task<BalancingResponse> GetBalancing() => Task.FromResult(new BalancingResponse { Version = Version, Resources = [] });

    public Task<BalancingListResponse> DebugListVersions() => Task.FromResult(new BalancingListResponse { Versions = [Version] });

    public Task<BalancingResponse> DebugGetBalancing(string version) => GetBalancing();
}
