using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Singleton.RecurrentReward;
using Nimbral.Common.RecurrentReward;

namespace Nimbral.ClientAPI.RecurrentReward;

/// <summary>Asks the backend for recurring rewards that have fallen due, such as the daily one. They arrive as inbox messages.</summary>
public interface IRecurrentRewardApiAsync
{
    Task ResetTimer(ResourceRef<RecurrentRewardResource> resourceRef);

    /// <summary>Grants what fell due since the last check, each as an inbox message.</summary>
    Task<RecurrentRewardCheckResponse> CheckRewards();
}
