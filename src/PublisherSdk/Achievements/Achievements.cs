namespace ZRQ;

public static partial class SDK
{
    /// <summary>Lists the game's achievements and registers the player's progress.</summary>
    public sealed class Achievements(InternalContext context) : Service
    {
        public InternalAchievements InternalAchievements { get; } = new(context);

        /// <summary>Needs no login. Progress that cannot be fetched is left out, and the call still succeeds.</summary>
        public Task<Result.List> List() => InternalAchievements.List(null);

        /// <summary>The platform stores the entries that it accepts; the error of a failure names the others.</summary>
        public Task<SDK.Result> Register(IReadOnlyDictionary<string, Progress> achievements) => InternalAchievements.Register(achievements, null);

        public Task<SDK.Result> Register(string id, Progress progress) => Register(new Dictionary<string, Progress> { [id] = progress });

        /// <summary>The definition of one achievement. Titles and descriptions are keyed by language code.</summary>
        public sealed class Metadata
        {
            public string? Name { get; set; }
            public Dictionary<string, string>? Titles { get; set; }
            public Dictionary<string, string>? Descriptions { get; set; }
            public int? ProgressMax { get; set; }
            public int? ProgressMin { get; set; }
            public bool Hidden { get; set; }
            public byte[]? AchievedImage { get; set; }
            public byte[]? UnachievedImage { get; set; }
        }

        /// <summary>The player's progress on one achievement. The platform sets the dates, in UTC.</summary>
        public sealed class Progress
        {
            public bool IsAchieved { get; set; }
            public DateTime? AchievedDate { get; set; }
            public DateTime? UpdatedDate { get; set; }
            public int? Value { get; set; }
        }

        /// <summary>The results of the achievement operations.</summary>
        public static class Result
        {
            /// <summary>One achievement. The metadata is the cache's own object; the progress is null when none is known.</summary>
            public sealed record Achievement(Metadata Metadata, Progress? Progress);

            /// <summary>All achievements of the game.</summary>
            public sealed class List : SDK.Result
            {
                /// <summary>By id. Null after a failure.</summary>
                public Dictionary<string, Achievement>? Achievements { get; set; }
            }
        }
    }
}
