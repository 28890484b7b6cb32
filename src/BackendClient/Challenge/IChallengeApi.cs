using Korvex.Nimbral.Libs.Rest.Voting;
using Nimbral.ClientAPI;
using Vantor.Common.Voting;

namespace Korvex.Nimbral.Libs.Rest.Challenge;

/// <summary>Lists submissions over the frame-driven transport. Exactly one handler is called, on the main thread.</summary>
public interface IChallengeApi
{
    void ListUserSubmissions(Action<ListSubmissionsResponse>? responseHandler, Action<Error>? errorHandler);

    void ListTopEventSubmissions(
        EventId eventId, ChallengeId challengeId, Action<ListSubmissionsResponse>? responseHandler, Action<Error>? errorHandler);
}
