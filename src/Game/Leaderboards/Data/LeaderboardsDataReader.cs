using Korvex.Vantor.Meta.Leaderboards.Data.EntryData;

namespace Korvex.Vantor.Meta.Leaderboards.Data;

/// <summary>Reads the leaderboards. The type of the entry selects the leaderboard.</summary>
public sealed class LeaderboardsDataReader(LeaderboardsTransientModel model) : IDataReader
{
    private readonly List<LeaderboardEntryId> _noIds = [];

    public bool IsUpdatingLeaderboards => model.IsUpdatingLeaderboards;

    public bool HasUpdateFailed => model.HasUpdateFailed;

    /// <summary>Throws for an id that is not from the last update.</summary>
    public T GetEntry<T>(LeaderboardEntryId id)
        where T : ILeaderboardEntryData =>
        (T)model.EntriesPerLeaderboard[typeof(T)][id];

    /// <summary>A live view.</summary>
    public IReadOnlyCollection<LeaderboardEntryId> GetEntryIds<T>()
        where T : ILeaderboardEntryData =>
        model.EntriesPerLeaderboard.TryGetValue(typeof(T), out var entries) ? entries.Keys : _noIds;

    public List<T> GetEntries<T>()
        where T : ILeaderboardEntryData =>
        model.EntriesPerLeaderboard.TryGetValue(typeof(T), out var entries) ? [.. entries.Values.Cast<T>()] : [];
}
