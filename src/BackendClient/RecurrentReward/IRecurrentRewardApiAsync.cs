using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Singleton.RecurrentReward;
using Nimbral.Common.RecurrentReward;

namespace Nimbral.ClientAPI.RecurrentReward;

/// <summary>Recurring rewards, such as the daily reward.</summary>
public interface IRecurrentRewardApiAsync
{
    Task ResetTimer(ResourceRef<RecurrentRewardResource> resourceRef);

    /// <summary>Grants what fell due since the last check, each as an inbox message.</summary>
    Task<RecurrentRewardCheckResponse> CheckRewards();
}
