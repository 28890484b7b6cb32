/*
 * Adds the creation value to a player row: the base class calls Initialize on each binding, and
 * ShowPlayer fills the shared parts.
 */
using Korvex.Quendel.UI.TextTools;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Meta.Leaderboards.Data;
using Korvex.Vantor.Meta.Leaderboards.Data.EntryData;

namespace Korvex.Vantor.Meta.Leaderboards.DisplayElements.Entries;

/// <summary>A row of the ranking by creation value.</summary>
public sealed class LeaderboardTotalSubmissionsValueListItem : LeaderboardEntryListItem
{
    [Authored] private TextFormatHandler _totalSubmissionsValueLabel = null!;

    protected override void Initialize(LeaderboardEntryConfig config)
    {
        var entry = DataReaders.Cache.Require<LeaderboardsDataReader>().GetEntry<TotalCreationValueLeaderboardEntryData>(config.LeaderboardEntryId);
        // Null for other players, and also for the player's own row when the profile has no
        // statistics; the fetched value is shown then.
        var own = ShowPlayer(entry, entry.UserLevel, entry.Rank);
        var loca = DataReaders.Cache.Require<LocaDataReader>();
        _totalSubmissionsValueLabel.SetFormattedText(loca.ThousandSeparator(own?.PlacementValue ?? entry.CreationValue));
        // All content is set synchronously, so the row counts as loaded right away.
        MarkAsContentLoaded();
    }
}
