/*
 * Adds the star rating to a player row: the base class calls Initialize on each binding, and
 * ShowPlayer fills the shared parts.
 */
using Korvex.Quendel.UI.TextTools;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Meta.Leaderboards.Data;
using Korvex.Vantor.Meta.Leaderboards.Data.EntryData;
using Korvex.Vantor.Meta.PlayerProfile;

namespace Korvex.Vantor.Meta.Leaderboards.DisplayElements.Entries;

/// <summary>A row of the ranking by star rating.</summary>
public sealed class LeaderboardPlayerRatingListItem : LeaderboardEntryListItem
{
    [Authored] private TextFormatHandler _ratingLabel = null!;

    protected override void Initialize(LeaderboardEntryConfig config)
    {
        var entry = DataReaders.Cache.Require<LeaderboardsDataReader>().GetEntry<PlayerStarRatingLeaderboardEntryData>(config.LeaderboardEntryId);
        var own = ShowPlayer(entry, entry.UserLevel, entry.Rank);
        var loca = DataReaders.Cache.Require<LocaDataReader>();
        // The player's own statistics take precedence over the fetched rating, while the rank
        // stays as fetched.
        var stars = own?.GetStarRating() ?? entry.Rating;

        // A rated player has at least one star.
        _ratingLabel.SetFormattedText(stars > 0 ? loca.FixedPoint(stars, Precision.OneDecimalDigit) : UserMetaDataController.NoValue);
        // Nothing here loads later, so the loaded flag that OnUiUpdate cleared can be set at once.
        MarkAsContentLoaded();
    }
}
