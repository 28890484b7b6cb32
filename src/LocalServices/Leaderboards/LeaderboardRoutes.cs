/*
 * Builds leaderboard pages that begin at the optional startRank of the query. RankPlayers lets the
 * database sort and page the players by one column, and numbers the rows as they are read.
 * RankDesigns picks one recent run for each challenge, has BestOf turn its designs into entries,
 * and pages over the joined list. Expiry times are the current time plus a duration from the
 * balancing.
 */
using Korvex.LocalServices.Challenges;
using Korvex.LocalServices.Http;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.Leaderboard;
using Vantor.Common.Leaderboard;
using Vantor.Common.Leaderboard.Entities;
using Vantor.Common.Leaderboard.Page;
using Paths = Vantor.Common.Routes.VantorLeaderboard;

namespace Korvex.LocalServices.Leaderboards;

/// <summary>The best players by rating and by value, and the best designs of the latest runs.</summary>
internal sealed class LeaderboardRoutes : IRoutes
{
    /// <summary>
    /// The second argument becomes part of the SQL text, since a column name cannot be a parameter.
    /// It must stay a fixed column name and never come from the request.
    /// </summary>
    public IEnumerable<Route> Routes =>
    [
        new("GET", Paths.UserAllstar, call => RankPlayers(call, "rating")),
        new("GET", Paths.UserValue, call => RankPlayers(call, "value")),
        new("GET", Paths.RecentChallenges, RankDesigns),
    ];

    /// <summary>Ties go to the older account.</summary>
    private static RankedUserLeaderboardPage RankPlayers(Call call, string score)
    {
        var rules = call.Balancing.Single<LeaderboardSingleton>();
        // Serves as the row offset and then as the counter: a startRank of 20 skips 20 players,
        // and the first one listed gets rank 21.
        var rank = StartRank(call);
        // The left join keeps players who have no row for the progression item; they show level 0.
        return new RankedUserLeaderboardPage
        {
            Entries = call.Database.Query(
                $"""
                SELECT id, {score}, name, rating, IFNULL(level, 0) FROM players
                LEFT JOIN (SELECT player, level FROM items WHERE item = $1) ON player = number
                ORDER BY {score} DESC, number LIMIT $2 OFFSET $3
                """,
                row => new RankedUserLeaderboardEntry
                {
                    Rank = ++rank,
                    EntityId = row.GetString(0),
                    Score = row.GetInt64(1),
                    LeaderboardEntry = new UserLeaderboardEntry
                    {
                        ExpireDate = (call.Now + rules.PlayerLeaderboardExpireTime).ToUnixTimeMilliseconds(),
                        UserName = row.GetString(2),
                        UserRating = row.GetInt32(3),
                        UserLevel = row.GetInt32(4),
                    },
                },
                call.Balancing.Progression.Id.Guid, rules.UserLeaderboardPageSize, rank),
        };
    }

    /// <summary>
    /// Grouped by run, best first; the client splits the list where the run changes. Each challenge is listed once, or the fastest
    /// track would fill the list: with the latest run that the player took part in, otherwise with its latest. Challenges whose record
    /// was removed are left out.
    /// </summary>
    private static RankedChallengeLeaderboardPage RankDesigns(Call call)
    {
        var rules = call.Balancing.Single<LeaderboardSingleton>();
        // Only finished runs that are still before their postview time and not archived count. The
        // IN test yields 1 or 0, so sorting it downwards puts runs with a design of this player
        // first; position 1 is then the one run kept for each challenge.
        var runs = call.Database.Query(
            $"""
            SELECT {Run.Columns} FROM (
                SELECT *, ROW_NUMBER() OVER (
                    PARTITION BY challenge ORDER BY id IN (SELECT run FROM designs WHERE player = $2) DESC, finish DESC, id DESC) AS position
                FROM runs WHERE finish <= $1 AND postview > $1 AND archived = 0) AS runs
            WHERE position = 1 ORDER BY finish DESC, id DESC
            """,
            Run.Read, call.Now, call.Player);
        // Unknown challenges are dropped before Take, so they use up none of the RecentChallenges
        // places.
        var listed = runs.Where(run => call.Balancing.Find<ChallengeResource>(run.Challenge) is not null).Take(rules.RecentChallenges);
        // The skip counts entries across all runs, not runs: with 3 entries in each, a startRank
        // of 4 begins at the second entry of the second run, which keeps its rank of 2.
        return new RankedChallengeLeaderboardPage
        {
            Entries = [.. listed.SelectMany(run => BestOf(call, rules, run)).Skip(StartRank(call))],
        };
    }

    private static IEnumerable<RankedChallengeLeaderboardEntry> BestOf(Call call, LeaderboardSingleton rules, Run run)
    {
        var expiry = (call.Now + rules.ChallengeLeaderboardExpireTime).ToUnixTimeMilliseconds();
        // Ranks restart at 1 for each run and follow the order in which OthersDesigns.BestOf
        // returns the designs.
        return OthersDesigns.BestOf(call, run, rules.RecentEntriesPerChallenge).Select((design, index) => new RankedChallengeLeaderboardEntry
        {
            Rank = index + 1,
            EntityId = design.UserId.Id!,
            Score = design.FinalRating,
            LeaderboardEntry = new ChallengeLeaderboardEntry
            {
                ExpireDate = expiry,
                Diorama = design.Screenshot,
                EventId = run.Id,
                ChallengeId = run.Challenge.ToString(),
                UserLeaderboardEntry = new UserLeaderboardEntry
                {
                    ExpireDate = expiry,
                    UserName = design.UserName,
                    UserLevel = design.UserLevel,
                    UserRating = design.UserRating,
                },
            },
        });
    }

    /// <summary>
    /// Counts the entries to skip; a missing, unreadable or negative value starts at the top.
    /// </summary>
    private static int StartRank(Call call) => int.TryParse(call.Query("startRank"), out var rank) ? Math.Max(0, rank) : 0;
}
