using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using Korvex.LocalServices.Store;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.LocalServices.Challenges;

/// <summary>
/// Rates the designs of a run once it has ended. Simulated votes, weighted by quality and drawn from a fixed seed, are added to the
/// real ones, so that a run without voters has a result too.
/// </summary>
internal static class Judge
{
    private const double VoteShareForMaxRating = 0.8;
    private const double KindsForMaxQuality = 8;
    private const double StructuresForMaxQuality = 30;

    /// <summary>Quality of a player's design from 0 to 1: half for variety, half for size.</summary>
    public static double QualityOf(int kinds, long structures) =>
        0.5 * Math.Min(1, kinds / KindsForMaxQuality) + 0.5 * Math.Min(1, structures / StructuresForMaxQuality);

    public static void Rate(Connection database, ChallengeSingleton rules, Run run)
    {
        var designs = database.Query(
            """
            SELECT designs.number, id, quality, votes_for, votes_against FROM designs JOIN players ON players.number = player
            WHERE run = $1 ORDER BY id
            """,
            row => new Entry(row.GetInt64(0), row.GetString(1), row.GetDouble(2)) { For = row.GetInt64(3), Against = row.GetInt64(4) }, run.Id);
        foreach (var design in designs)
            SimulateVotes(run, rules.MinimumVotes, design, designs);

        foreach (var design in designs)
        {
            var share = design.For / (double)Math.Max(1, design.For + design.Against);
            var above = (rules.MaximumRating - rules.MinimumRating) * Math.Min(1, share / VoteShareForMaxRating);
            var rating = rules.MinimumRating + (int)Math.Round(above, MidpointRounding.AwayFromZero);
            var isUnrevealed = database.Execute(
                """
                UPDATE designs SET rating = $2, rating_before = (SELECT rating FROM players WHERE players.number = player)
                WHERE number = $1 AND message IS NULL
                """,
                design.Number, rating) > 0;
            if (!isUnrevealed) continue;

            // House players (no password hash) keep their authored rating.
            database.Execute(
                """
                UPDATE players SET rating = MAX(rating, $2)
                WHERE number = (SELECT player FROM designs WHERE number = $1) AND hash IS NOT NULL
                """,
                design.Number, rating);
        }

        database.Execute("UPDATE runs SET rated = 1 WHERE id = $1", run.Id);
    }

    private static void SimulateVotes(Run run, int comparisons, Entry design, List<Entry> designs)
    {
        if (designs.Count < 2) return;

        var random = new Random(Seed(run, design));
        for (var i = 0; i < comparisons; i++)
        {
            Entry other;
            do
                other = designs[random.Next(designs.Count)];
            while (other == design);

            if (random.NextDouble() < design.Strength / (design.Strength + other.Strength))
                design.For++;
            else
                design.Against++;
        }
    }

    /// <summary>Depends only on run and author, so the result is the same after a restart.</summary>
    private static int Seed(Run run, Entry design) =>
        BinaryPrimitives.ReadInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes($"{run.Id} {design.Author}")));

    private sealed class Entry(long number, string author, double quality)
    {
        public long Number { get; } = number;

        public string Author { get; } = author;

        /// <summary>Weight in a comparison. Squared, so that the best designs can reach five stars without luck.</summary>
        public double Strength { get; } = Math.Pow(0.2 + quality, 2);

        public long For { get; set; }

        public long Against { get; set; }
    }
}
