using Korvex.LocalServices.Balancing;
using Korvex.LocalServices.Store;
using Nimbral.Common.Balancing.Model.Item.Levelable;
using Vantor.Common.Balancing.Model.Fake;

namespace Korvex.LocalServices.Challenges;

/// <summary>
/// Brings runs up to the present before a request reads them: enters the missing ones, lets the house take part, and rates
/// what has ended. Nothing happens between requests, so hours of being switched off change no result.
/// </summary>
internal sealed class Calendar(ScheduleFile schedule, HouseFile house, BalancingLibrary library)
{
    private static readonly TimeSpan _entersAhead = TimeSpan.FromDays(7);

    private readonly DateTimeOffset _anchor = new(DateTime.SpecifyKind(schedule.Anchor, DateTimeKind.Utc));
    private long _due;

    /// <summary>Makes the next request look again, after somebody moved a run.</summary>
    public void Invalidate() => Interlocked.Exchange(ref _due, 0);

    public async ValueTask BringUpToDate(Database database, DateTimeOffset now)
    {
        if (now.ToUnixTimeMilliseconds() < Interlocked.Read(ref _due)) return;

        var next = await database.Write(connection => BringUpToDate(connection, now)).ConfigureAwait(false);
        Interlocked.Exchange(ref _due, next);
    }

    /// <returns>When something changes again.</returns>
    private long BringUpToDate(Connection database, DateTimeOffset now)
    {
        EnterHousePlayers(database, now);
        foreach (var track in schedule.Tracks)
        {
            var last = track.Current(_anchor, now + _entersAhead) + 1;
            for (var number = track.FirstVisible(_anchor, now); number <= last; number++)
                Enter(database, track, number);
        }

        foreach (var run in database.All($"SELECT {Run.Columns} FROM runs WHERE voting <= $1 AND has_house = 0", Run.Read, now))
            EnterHouseDesigns(database, run);
        foreach (var run in database.All($"SELECT {Run.Columns} FROM runs WHERE finish <= $1 AND rated = 0 ORDER BY finish", Run.Read, now))
            Judge.Rate(database, library.Standard.Challenges, run);
        return database.Number("SELECT MIN(CASE WHEN voting > $1 THEN voting ELSE finish END) FROM runs WHERE finish > $1", now);
    }

    private void Enter(Connection database, Track track, long number)
    {
        var run = track.RunOf(_anchor, number);
        database.Run(
            """
            INSERT INTO runs (track, number, name, challenge, preview, submission, voting, finish, postview)
            VALUES ($1, $2, $3, $4, $5, $6, $7, $8, $9) ON CONFLICT DO NOTHING
            """,
            track.Name, number, run.Name, run.Challenge, run.Preview, run.Submission, run.Voting, run.End, run.Postview);
    }

    private void EnterHousePlayers(Connection database, DateTimeOffset now)
    {
        var balancing = library.Standard;
        foreach (var player in balancing.All<FakeUserResource>())
        {
            // Their level was earned like anybody's: the value is what the levels up to it cost.
            var value = balancing.Levels.ProgressionTable!.Where(entry => entry.Level <= player.Level).Sum(Cost) + player.Rating;
            var number = database.Number(
                """
                INSERT INTO players (id, name, created, value, rating) VALUES ($1, $2, $3, $4, $5)
                ON CONFLICT (id) DO UPDATE SET name = $2, value = $4, rating = $5 RETURNING number
                """,
                player.Id.Guid, player.Name, now, value, player.Rating);
            database.Run(
                """
                INSERT INTO items (player, item, quantity, level, version, created, updated) VALUES ($1, $2, $3, $4, 0, $5, $5)
                ON CONFLICT (player, item) DO UPDATE SET quantity = $3, level = $4
                """,
                number, balancing.Progression.Id.Guid, player.Rating, player.Level, now);
        }

        static long Cost(ProgressionEntry entry) => entry.Costs?.Sum(cost => (long)cost.Quantity) ?? 0;
    }

    /// <summary>The run's number chooses who takes part, so that neighbouring runs differ.</summary>
    private void EnterHouseDesigns(Connection database, Run run)
    {
        var designs = house.Challenges.Find(entry => entry.Challenge.Guid == run.Challenge)?.Designs ?? [];
        for (var i = 0; i < Math.Min(house.DesignsPerRun, designs.Count); i++)
        {
            var design = designs[(run.Id + i) % designs.Count];
            database.Run(
                """
                INSERT INTO designs (run, player, picture, quality, submitted)
                SELECT $1, number, $3, $4, $5 FROM players WHERE id = $2
                ON CONFLICT DO NOTHING
                """,
                run.Id, design.Author.Guid, design.Picture, design.Quality, run.Voting);
        }

        database.Run("UPDATE runs SET has_house = 1 WHERE id = $1", run.Id);
    }
}
