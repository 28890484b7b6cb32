/*
 * Answers balancing requests from memory with already completed tasks, so startup can run without
 * a backend.
 */
using Nimbral.ClientAPI.Balancing;
using Nimbral.Common.Balancing;

namespace Korvex.Nimbral.Libs.Rest.Balancing;

/// <summary>Offline replacement for the balancing API: serves a single, empty version.</summary>
public sealed class MockBalancingApi : IBalancingApiAsync
{
    public const string OFFLINE_BALANCING_VERSION = "OfflineBalancingVersion";

    private static BalancingVersionDTO Version => new() { Name = OFFLINE_BALANCING_VERSION };

    public Task<BalancingResponse> GetBalancing() => Task.FromResult(new BalancingResponse { Version = Version, Resources = [] });

    public Task<BalancingListResponse> DebugListVersions() => Task.FromResult(new BalancingListResponse { Versions = [Version] });

    /// <summary>
    /// The requested version is ignored: an unknown name gets the same empty response as the
    /// offline one, not an error.
    /// </summary>
    public Task<BalancingResponse> DebugGetBalancing(string version) => GetBalancing();
}
