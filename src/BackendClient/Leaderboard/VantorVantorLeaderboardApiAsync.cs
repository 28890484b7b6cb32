/*
 * Maps the game's leaderboard calls to backend routes. Pages are read with GET and removals use
 * DELETE, both with their arguments in the path; setting a score is a PUT with the user and score
 * in the body. Send is an extension method in Nimbral.ClientAPI, which must be imported here
 * because this namespace lies outside it.
 */
using Nimbral.ClientAPI;
using Nimbral.ClientAPI.Http;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Scheduling.Model;
using Nimbral.Common.User;
using Vantor.Common;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Leaderboard.Cheats;
using Vantor.Common.Leaderboard.Page;

namespace Vantor.ClientAPI.Leaderboard;

/// <inheritdoc/>
public sealed class VantorVantorLeaderboardApiAsync(IRestServiceAsync restService)
    : AbstractApiAsync(restService), IVantorLeaderboardApiAsync
{
    public async Task<RankedUserLeaderboardPage> UserAllstar(int startRank) =>
        await RestService.Send<RankedUserLeaderboardPage>(
            HttpMethod.Get, Routes.VantorLeaderboard.BuildUserAllstar(startRank));

    public async Task<RankedUserLeaderboardPage> UserValue(int startRank) =>
        await RestService.Send<RankedUserLeaderboardPage>(
            HttpMethod.Get, Routes.VantorLeaderboard.BuildUserValue(startRank));

    /// <summary>
    /// The event and the challenge together select the leaderboard, so both go into the route.
    /// </summary>
    public async Task<RankedChallengeLeaderboardPage> Challenge(
        ScheduleEventId eventId, ResourceRef<ChallengeResource> challengeId, int startRank) =>
        await RestService.Send<RankedChallengeLeaderboardPage>(
            HttpMethod.Get, Routes.VantorLeaderboard.BuildChallenge(eventId, challengeId, startRank));

    public async Task<RankedChallengeLeaderboardPage> RecentChallenges(int startRank) =>
        await RestService.Send<RankedChallengeLeaderboardPage>(
            HttpMethod.Get, Routes.VantorLeaderboard.BuildRecentChallenges(startRank));

    /// <summary>
    /// Shares its request type with SetValueScore, so only the route decides which score is set.
    /// The int is converted implicitly, as Score also has to take a long.
    /// </summary>
    public async Task SetRatingScore(UserId userId, int score) =>
        await RestService.Send(
            HttpMethod.Put,
            Routes.VantorLeaderboard.DebugSetRatingScore,
            new VantorSetScoreRequest { UserId = userId, Score = score });

    /// <summary>
    /// Passes the long on without narrowing it, so large values survive.
    /// </summary>
    public async Task SetValueScore(UserId userId, long score) =>
        await RestService.Send(
            HttpMethod.Put,
            Routes.VantorLeaderboard.DebugSetValueScore,
            new VantorSetScoreRequest { UserId = userId, Score = score });

    public async Task UnrankUser(UserId userId) =>
        await RestService.Send(HttpMethod.Delete, Routes.VantorLeaderboard.BuildUnrankUser(userId));

    /// <summary>
    /// Needs all three ids, since it removes one user from one challenge of one event; UnrankUser
    /// takes only the user.
    /// </summary>
    public async Task UnrankChallenge(
        ScheduleEventId eventId, ResourceRef<ChallengeResource> challengeResourceRef, UserId userId) =>
        await RestService.Send(
            HttpMethod.Delete, Routes.VantorLeaderboard.BuildUnrankChallenge(eventId, challengeResourceRef, userId));

    public async Task<RankedUserLeaderboardPage> DebugUserLeaderboard(string leaderboardId, int startRank) =>
        await RestService.Send<RankedUserLeaderboardPage>(
            HttpMethod.Get, Routes.VantorLeaderboard.BuildDebugUserLeaderboard(leaderboardId, startRank));
}
