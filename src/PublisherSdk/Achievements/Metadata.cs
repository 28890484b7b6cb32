namespace ZRQ;

public static partial class SDK
{
    /// <summary>Groups the types that describe achievements.</summary>
    public sealed partial class Achievements
    {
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
    }
}
