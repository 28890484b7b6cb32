/*
 * Reads ranked pages of users or challenges from a start rank, and sets or removes entries of a
 * given user. The reading methods return a page; the others return a bare Task, so a caller learns
 * only of completion or failure.
 */
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Scheduling.Model;
using Nimbral.Common.User;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Leaderboard.Page;

namespace Vantor.ClientAPI.Leaderboard;

/// <summary>The game's leaderboards. A start rank of 0 asks for the first page.</summary>
public interface IVantorLeaderboardApiAsync
{
    Task<RankedUserLeaderboardPage> UserAllstar(int startRank);

    Task<RankedUserLeaderboardPage> UserValue(int startRank);

    Task<RankedChallengeLeaderboardPage> Challenge(
        ScheduleEventId eventId, ResourceRef<ChallengeResource> challengeId, int startRank);

    Task<RankedChallengeLeaderboardPage> RecentChallenges(int startRank);

    Task SetRatingScore(UserId userId, int score);

    /// <summary>
    /// Takes a long, while the rating score is an int.
    /// </summary>
    Task SetValueScore(UserId userId, long score);

    Task UnrankUser(UserId userId);

    Task UnrankChallenge(ScheduleEventId eventId, ResourceRef<ChallengeResource> challengeResourceRef, UserId userId);

    Task<RankedUserLeaderboardPage> DebugUserLeaderboard(string leaderboardId, int startRank);
}
