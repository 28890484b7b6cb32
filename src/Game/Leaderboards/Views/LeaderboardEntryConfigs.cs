using Korvex.Vantor.Meta.Leaderboards.Data;
using Korvex.Vantor.Meta.Leaderboards.Data.EntryData;

namespace Korvex.Vantor.Meta.Leaderboards.DisplayElements;

/// <summary>A row of one of the two player rankings.</summary>
public sealed class LeaderboardEntryConfig
{
    public LeaderboardEntryId LeaderboardEntryId { get; set; }

    /// <summary>Takes the user id of the row's player.</summary>
    public Action<string>? OnEntrySelected { get; set; }
}

/// <summary>A row of the top designs.</summary>
/// <param name="OverrideLoggedInUserData">The player's own design, shown in place of the entry.</param>
/// <param name="OnEntrySelected">Takes the user id of the design's author.</param>
public record struct TopDesignsEntryConfig(
    TopDesignsLeaderboardEntryData? OverrideLoggedInUserData, LeaderboardEntryId LeaderboardEntryId, Action<string>? OnEntrySelected)
{
    /// <summary>True for the best design of a challenge, whose row carries the heading.</summary>
    public bool StartsGroup { get; set; }
}
