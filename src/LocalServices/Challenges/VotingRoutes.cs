using Korvex.LocalServices.Http;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Scheduling.Model;
using Nimbral.Common.User;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge;
using Paths = Vantor.Common.Routes.Challenge;

namespace Korvex.LocalServices.Challenges;

/// <summary>Lets players vote on other players' designs. Each voting session pays its reward once.</summary>
internal sealed class VotingRoutes : IRoutes
{
    private const int OptionsPerSession = 10;
    private const int SessionsKept = 3;

    private static readonly TimeSpan _minVotingTime = TimeSpan.FromMinutes(5);

    public IEnumerable<Route> Routes =>
    [
        new("GET", Paths.PickEventToVote, Pick) { Writes = true },
        new("GET", Paths.VoteOptions, ListOptions) { Writes = true },
        new("POST", Paths.Vote, Vote) { Writes = true },
    ];

    /// <summary>
    /// Picks the run with the fewest votes, preferring a different challenge from the previous one. Runs that are about to end come
    /// late: the client picks when the menu opens, and votes after the end do not count. Runs without a pair of designs come last.
    /// </summary>
    private static object Pick(Call call)
    {
        Guid.TryParse(call.Query(Paths.PreviousChallengeParam), out var previous);
        var run = call.Database.QueryFirst(
            $"""
            SELECT {Run.Columns} FROM runs WHERE voting <= $1 AND finish > $1 AND archived = 0
            ORDER BY (SELECT COUNT(*) < 2 FROM designs WHERE run = runs.id AND player <> $4), finish < $3, challenge = $2,
                (SELECT SUM(votes_for + votes_against) FROM designs WHERE run = runs.id), id LIMIT 1
            """,
            Run.Read, call.Now, previous, call.Now + _minVotingTime, call.Player);

        // Without a run the client shows the challenge's fallback images.
        var challenge = run?.Challenge ?? call.Balancing.All<ChallengeResource>().OrderBy(entry => entry.Id.Guid == previous).First().Id.Guid;
        OpenSession(call, challenge, run);
        return new ChallengePickEventResponse { EventId = ScheduleEventId.Of(run?.Id), ChallengeId = ResourceRef<ChallengeResource>.Of(challenge) };
    }

    private static object ListOptions(Call call)
    {
        var run = Run.Find(call.Database, call.Number("eventId"), call.Id("challengeId"));
        var session = FindUnpaidSession(call, run);
        if (session == 0 && call.Now.ToUnixTimeMilliseconds() >= run.Voting)
        {
            // The player chose this run instead of the picked one. It may have ended since, which must not cost them the reward.
            OpenSession(call, run.Challenge, run);
            session = FindUnpaidSession(call, run);
        }

        call.Database.Execute("UPDATE voting_sessions SET options_fetched = 1 WHERE number = $1", session);
        if (!IsVotingOpen(run, call.Now)) return new ChallengeVoteOptionsResponse { Entries = [] };

        // The client pairs neighbours. Multiplying modulo a prime gives each session its own order among designs that were shown
        // equally often.
        var stride = 1 + session * 37 % 100;
        var entries = call.Database.Query(
            $"{OthersDesigns.Query} WHERE run = $1 AND player <> $3 ORDER BY hash IS NULL, shown, designs.number * $5 % 101 LIMIT $4",
            row => OthersDesigns.Read(row, run, call.BaseAddress),
            run.Id, call.Balancing.Progression.Id.Guid, call.Player, OptionsPerSession, stride);
        foreach (var entry in entries)
        {
            var author = entry.UserId.Id;
            call.Database.Execute("INSERT INTO voting_options (session, author) VALUES ($1, $2) ON CONFLICT DO NOTHING", session, author);
            call.Database.Execute(
                "UPDATE designs SET shown = shown + 1 WHERE run = $1 AND player = (SELECT number FROM players WHERE id = $2)", run.Id, author);
        }

        return new ChallengeVoteOptionsResponse { Entries = entries };
    }

    private static object Vote(Call call)
    {
        var request = call.Body<ChallengeVoteRequest>();
        var run = call.Query("eventId") is { } text
            ? Run.Find(call.Database, int.TryParse(text, out var id) ? id : 0, call.Id("challengeId"))
            : null;

        var (session, isPaid) = FindSession(call, run, [.. request.VotesFor ?? [], .. request.VotesAgainst ?? []]);
        var change = call.ChangeInventory();
        if (!isPaid)
        {
            if (run is not null && IsVotingOpen(run, call.Now))
            {
                AddVotes(call, "votes_for", run, request.VotesFor);
                AddVotes(call, "votes_against", run, request.VotesAgainst);
            }

            change.Add(call.Balancing.Challenges.VoteReward);
            call.Database.Execute("UPDATE voting_sessions SET paid = 1 WHERE number = $1", session);
        }

        return new ChallengeVoteResponse { InventoryUpdateDTO = change.Save(call.Session.InventorySeen) };
    }

    private static void OpenSession(Call call, Guid challenge, Run? run)
    {
        call.Database.Execute("INSERT INTO voting_sessions (player, challenge, run) VALUES ($1, $2, $3)", call.Player, challenge, run?.Id);
        call.Database.Execute(
            """
            DELETE FROM voting_sessions WHERE player = $1
                AND number NOT IN (SELECT number FROM voting_sessions WHERE player = $1 ORDER BY number DESC LIMIT $2)
            """,
            call.Player, SessionsKept);
    }

    /// <summary>Returns the number of the latest one, or 0.</summary>
    private static long FindUnpaidSession(Call call, Run run) => call.Database.QueryLong(
        "SELECT number FROM voting_sessions WHERE player = $1 AND run = $2 AND paid = 0 ORDER BY number DESC LIMIT 1", call.Player, run.Id);

    /// <summary>
    /// Finds the session that offered all of these authors. Unpaid sessions come first, because the next pick may have arrived
    /// before this vote.
    /// </summary>
    private static (long Number, bool IsPaid) FindSession(Call call, Run? run, List<UserId> authors)
    {
        var sessions = call.Database.Query(
            """
            SELECT number, paid FROM voting_sessions
            WHERE player = $1 AND challenge = $2 AND run IS $3 AND (run IS NULL OR options_fetched = 1) ORDER BY paid, number
            """,
            row => (Number: row.GetInt64(0), IsPaid: row.GetBoolean(1)), call.Player, call.Id("challengeId"), run?.Id);
        foreach (var session in sessions)
        {
            var offered = call.Database.Query(
                "SELECT author FROM voting_options WHERE session = $1", row => row.GetString(0), session.Number).ToHashSet();
            if (authors.TrueForAll(author => author.Id is not null && offered.Remove(author.Id))) return session;
        }

        throw KnownErrors.General.InvalidInput("There is no voting session in which these designs were offered");
    }

    private static void AddVotes(Call call, string column, Run run, List<UserId>? authors)
    {
        foreach (var author in authors ?? [])
        {
            call.Database.Execute(
                $"UPDATE designs SET {column} = {column} + 1 WHERE run = $1 AND player = (SELECT number FROM players WHERE id = $2)",
                run.Id, author.Id);
        }
    }

    private static bool IsVotingOpen(Run run, DateTimeOffset now) =>
        now.ToUnixTimeMilliseconds() is var time && time >= run.Voting && time < run.End;
}
