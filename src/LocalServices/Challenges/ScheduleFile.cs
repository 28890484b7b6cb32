using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.LocalServices.Challenges;

/// <summary>When each challenge runs, from Schedule.yaml. <see cref="Calendar"/> turns it into runs.</summary>
internal sealed class ScheduleFile
{
    /// <summary>When run 0 of every track opens for submissions.</summary>
    public DateTime Anchor { get; set; }

    public List<Track> Tracks { get; set; } = [];
}

/// <summary>
/// An endless series of runs, one starting each period. All runs change phase at the same moment, so at any time one is announced,
/// one accepts designs, one is voted on, and three have ended.
/// </summary>
internal sealed class Track
{
    private const int PeriodsOfPostview = 5;

    public string Name { get; set; } = "";

    public int PeriodInMinutes { get; set; }

    /// <summary>Used in rotation.</summary>
    public List<ResourceRef<ChallengeResource>> Challenges { get; set; } = [];

    public long Period => PeriodInMinutes * 60_000L;

    /// <summary>Number of the oldest run that is still visible to players.</summary>
    public long FirstVisible(DateTimeOffset anchor, DateTimeOffset now) => Current(anchor, now) - PeriodsOfPostview + 1;

    /// <summary>Number of the run that accepts designs now.</summary>
    public long Current(DateTimeOffset anchor, DateTimeOffset now) =>
        (long)Math.Floor((now - anchor).TotalMilliseconds / Period);

    public Run RunOf(DateTimeOffset anchor, long number)
    {
        var submission = anchor.ToUnixTimeMilliseconds() + number * Period;
        var challenge = Challenges[(int)(((number % Challenges.Count) + Challenges.Count) % Challenges.Count)];

        // Without blanks, because the developer console takes none.
        return new Run(0, $"{Name.Replace(' ', '-')}-{number}", challenge.Guid, submission - Period, submission, submission + Period, submission + 2 * Period,
            submission + PeriodsOfPostview * Period, IsArchived: false);
    }
}
