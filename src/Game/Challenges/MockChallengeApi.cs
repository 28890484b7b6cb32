using Korvex.Nimbral.Libs.Rest.Voting;
using Nimbral.ClientAPI;
using Vantor.Common.Voting;

namespace Korvex.Nimbral.Libs.Rest.Challenge;

/// <summary>The callback-based challenge API in offline mode: it reports no submissions, before the call returns.</summary>
public sealed class MockChallengeApi : IChallengeApi
{
    public void ListUserSubmissions(Action<ListSubmissionsResponse>? responseHandler, Action<Error>? errorHandler) =>
        responseHandler?.Invoke(new ListSubmissionsResponse());

    public void ListTopEventSubmissions(
        EventId eventId, ChallengeId challengeId, Action<ListSubmissionsResponse>? responseHandler, Action<Error>? errorHandler) =>
        responseHandler?.Invoke(new ListSubmissionsResponse());
}
