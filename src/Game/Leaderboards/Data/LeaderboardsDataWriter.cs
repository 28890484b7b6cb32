/*
 * Changes the model that LeaderboardsDataReader reads: an update sets the flags, flushes the old
 * entries and then adds new ones under newly issued ids.
 */
using Korvex.Vantor.Meta.Leaderboards.Data.EntryData;

namespace Korvex.Vantor.Meta.Leaderboards.Data;

/// <summary>Fills the leaderboards. Shared by the service and its fetch strategies.</summary>
public sealed class LeaderboardsDataWriter(LeaderboardsTransientModel model) : IDataWriter
{
    public void SetIsUpdatingLeaderboards(bool isUpdating) => model.IsUpdatingLeaderboards = isUpdating;

    public void SetHasUpdateFailed(bool hasFailed) => model.HasUpdateFailed = hasFailed;

    /// <summary>
    /// LastId is the last id issued, so the first one after a flush is INVALID.Index + 1.
    /// </summary>
    public int CommitAndGetNextEntryId() => ++model.LastId;

    public void AddEntry<T>(T entry)
        where T : ILeaderboardEntryData
    {
        // GetEntry looks up the same typeof(T), so T must be the concrete entry type.
        if (!model.EntriesPerLeaderboard.TryGetValue(typeof(T), out var entries)) model.EntriesPerLeaderboard[typeof(T)] = entries = [];
        entries[entry.Id] = entry;
    }

    /// <summary>Removes all entries and restarts the ids.</summary>
    public void FlushLeaderboards()
    {
        model.LastId = LeaderboardEntryId.INVALID.Index;
        // The inner dictionaries stay in place, which keeps the key views from GetEntryIds live.
        foreach (var entries in model.EntriesPerLeaderboard.Values) entries.Clear();
    }
}
