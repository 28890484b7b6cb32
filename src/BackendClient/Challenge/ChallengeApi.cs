/*
 * Reads lists of challenge submissions through the callback-based REST service: the user's own
 * from a fixed route, the top ones from a route built from event and challenge. Null handlers are
 * passed on unchanged.
 */
using Korvex.Nimbral.Libs.Rest.Voting;
using Nimbral.ClientAPI;
using Vantor.Common;
using Vantor.Common.Voting;

namespace Korvex.Nimbral.Libs.Rest.Challenge;

/// <inheritdoc/>
public sealed class ChallengeApi(IRestService restService) : IChallengeApi
{
    public void ListUserSubmissions(Action<ListSubmissionsResponse>? responseHandler, Action<Error>? errorHandler) =>
        restService.Send(HttpMethod.Get, Routes.Challenge.UserSubmissions, data: null, responseHandler, errorHandler);

    public void ListTopEventSubmissions(
        EventId eventId, ChallengeId challengeId, Action<ListSubmissionsResponse>? responseHandler, Action<Error>? errorHandler) =>
        restService.Send(HttpMethod.Get, Routes.Challenge.BuildTop(eventId, challengeId), data: null, responseHandler, errorHandler);
}
