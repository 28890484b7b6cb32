namespace Korvex.Vantor.Core.PlacementSources.Data;

/// <summary>The layer of content that an item belongs to. Stored with every id, so the numbers must not change.</summary>
[Flags]
public enum PlacementSource
{
    None = 0,

    /// <summary>Built by the player.</summary>
    UserSpace = 1,

    /// <summary>Part of the map.</summary>
    MapSpace = 2,

    /// <summary>Part of the challenge.</summary>
    ChallengeSpace = 4,

    All = -1,
}
