/*
 * Sends the two recurring reward calls as POSTs without a body.
 */
using Nimbral.ClientAPI.Http;
using Nimbral.Common;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Singleton.RecurrentReward;
using Nimbral.Common.RecurrentReward;

namespace Nimbral.ClientAPI.RecurrentReward;

/// <inheritdoc/>
public sealed class RecurrentRewardApiAsync(IRestServiceAsync restService)
    : AbstractApiAsync(restService), IRecurrentRewardApiAsync
{
    /// <summary>
    /// Uses the Send overload without a response type, so the caller gets no data back, only the
    /// end of the task.
    /// </summary>
    public async Task ResetTimer(ResourceRef<RecurrentRewardResource> resourceRef) =>
        await RestService.Send(HttpMethod.Post, Routes.RecurrentReward.BuildResetTimer(resourceRef));

    /// <summary>
    /// A POST although it takes no arguments, because checking also grants rewards.
    /// </summary>
    public async Task<RecurrentRewardCheckResponse> CheckRewards() =>
        await RestService.Send<RecurrentRewardCheckResponse>(HttpMethod.Post, Routes.RecurrentReward.CheckRewards);
}
