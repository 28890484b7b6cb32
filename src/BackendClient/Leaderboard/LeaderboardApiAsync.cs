/*
 * Sends requests for leaderboards that the caller picks by name. Every argument, even the score to
 * record, travels in the path built by Routes.Leaderboard, so no request has a body. All calls
 * share one response type, whichever kind of query was made.
 */
using Nimbral.ClientAPI.Http;
using Nimbral.Common;
using Nimbral.Common.Leaderboard;

namespace Nimbral.ClientAPI.Leaderboard;

/// <inheritdoc cref="ILeaderboardApiAsync"/>
public sealed class LeaderboardApiAsync(IRestServiceAsync restService) : AbstractApiAsync(restService), ILeaderboardApiAsync
{
    /// <summary>
    /// A PUT without a body: the score is part of the route.
    /// </summary>
    public async Task<LeaderboardResponse> Rank(string leaderboardName, int score) =>
        await RestService.Send<LeaderboardResponse>(HttpMethod.Put, Routes.Leaderboard.BuildRank(leaderboardName, score));

    public async Task<LeaderboardResponse> GetRank(string leaderboardName) =>
        await RestService.Send<LeaderboardResponse>(HttpMethod.Get, Routes.Leaderboard.BuildGetRank(leaderboardName));

    /// <summary>
    /// The rank and page size go to the route builder unchecked.
    /// </summary>
    public async Task<LeaderboardResponse> GetPage(string leaderboardName, int startRank, int pageSize) =>
        await RestService.Send<LeaderboardResponse>(
            HttpMethod.Get, Routes.Leaderboard.BuildGet(leaderboardName, startRank, pageSize));

    public async Task<LeaderboardResponse> GetAround(string leaderboardName, int pageSize) =>
        await RestService.Send<LeaderboardResponse>(HttpMethod.Get, Routes.Leaderboard.BuildGetAround(leaderboardName, pageSize));
}
