using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using Korvex.LocalServices.Store;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.LocalServices.Challenges;

/// <summary>
/// Rates the designs of a run once it has ended. Simulated votes, which follow the quality, are added to the real ones, so that a run
/// without voters has a result too.
/// </summary>
internal static class Judge
{
    private const double VoteShareForMaxRating = 0.8;
    private const double KindsForMaxQuality = 8;
    private const double StructuresForMaxQuality = 30;

    /// <summary>How far the share of simulated votes may differ from the expected one, so that the same design gets about 0.1 stars more or less.</summary>
    private const double TasteOfVoters = 0.03;

    /// <summary>Quality of a player's design from 0 to 1: half for its picture, the rest for variety and size.</summary>
    /// <param name="kinds">Different structures.</param>
    /// <param name="structures">All structures.</param>
    /// <param name="pictureScore">As returned by <see cref="PictureScale.ScoreOf"/>.</param>
    public static double QualityOf(int kinds, long structures, double pictureScore) =>
        0.5 * pictureScore + 0.25 * Math.Min(1, kinds / KindsForMaxQuality) + 0.25 * Math.Min(1, structures / StructuresForMaxQuality);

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
            var share = design.For / Math.Max(1, design.For + design.Against);
            var above = (rules.MaximumRating - rules.MinimumRating) * Math.Min(1, share / VoteShareForMaxRating);
            var rating = rules.MinimumRating + (int)Math.Round(above, MidpointRounding.AwayFromZero);
            var isFirstRating = database.Execute(
                """
                UPDATE designs SET rating = $2, rating_before = (SELECT rating FROM players WHERE players.number = player)
                WHERE number = $1 AND message IS NULL
                """,
                design.Number, rating) > 0;
            if (!isFirstRating) continue;

            database.Execute(
                """
                UPDATE players SET rating = MAX(rating, $2)
                WHERE number = (SELECT player FROM designs WHERE number = $1)
                """,
                design.Number, rating);
        }

        database.Execute("UPDATE runs SET rated = 1 WHERE id = $1", run.Id);
    }

    /// <summary>
    /// Adds the votes that the design gets on average against the others. Were each vote drawn at random, a plain design would beat a
    /// rich one in every sixth run.
    /// </summary>
    private static void SimulateVotes(Run run, int comparisons, Entry design, List<Entry> designs)
    {
        if (designs.Count < 2) return;

        var share = designs.Where(other => other != design).Average(other => design.Strength / (design.Strength + other.Strength));
        var taste = TasteOfVoters * (2 * new Random(Seed(run, design)).NextDouble() - 1);
        var votes = comparisons * Math.Clamp(share + taste, 0, 1);
        design.For += votes;
        design.Against += comparisons - votes;
    }

    /// <summary>Depends only on run and author, so the result is the same after a restart.</summary>
    private static int Seed(Run run, Entry design) =>
        BinaryPrimitives.ReadInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes($"{run.Id} {design.Author}")));

    private sealed class Entry(long number, string author, double quality)
    {
        public long Number { get; } = number;

        public string Author { get; } = author;

        /// <summary>Weight in a comparison. Cubed, so that the best designs come close to five stars.</summary>
        public double Strength { get; } = Math.Pow(0.2 + quality, 3);

        public double For { get; set; }

        public double Against { get; set; }
    }
}
