using Nimbral.Common.Leaderboard;

namespace Nimbral.ClientAPI.Leaderboard;

/// <summary>The platform's generic named leaderboards. The game's own leaderboards have a separate API. Not used by the game.</summary>
public interface ILeaderboardApiAsync
{
    /// <summary>Records a score for the logged-in user.</summary>
    Task<LeaderboardResponse> Rank(string leaderboardName, int score);

    /// <summary>Returns the logged-in user's standing.</summary>
    Task<LeaderboardResponse> GetRank(string leaderboardName);

    Task<LeaderboardResponse> GetPage(string leaderboardName, int startRank, int pageSize);

    /// <summary>Returns the entries around the logged-in user.</summary>
    Task<LeaderboardResponse> GetAround(string leaderboardName, int pageSize);
}
