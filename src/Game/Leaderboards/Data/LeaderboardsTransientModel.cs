using Korvex.Vantor.Data;
using Korvex.Vantor.Meta.Leaderboards.Data.EntryData;

namespace Korvex.Vantor.Meta.Leaderboards.Data;

/// <summary>The fetched leaderboards. It lives for one visit to the main menu.</summary>
public sealed class LeaderboardsTransientModel : IDataModel
{
    public int LastId { get; set; } = LeaderboardEntryId.INVALID.Index;

    /// <summary>By entry type, in the backend's order.</summary>
    public Dictionary<Type, OrderedDictionary<LeaderboardEntryId, ILeaderboardEntryData>> EntriesPerLeaderboard { get; } = [];

    public bool IsUpdatingLeaderboards { get; set; }

    /// <summary>True when at least one request of the last update failed.</summary>
    public bool HasUpdateFailed { get; set; }
}
