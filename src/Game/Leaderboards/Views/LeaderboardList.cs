using Korvex.Vantor.Meta.Leaderboards.Data.EntryData;

namespace Korvex.Vantor.Meta.Leaderboards.DisplayElements.Leaderboards;

/// <summary>A ranking of players, with the player's own row highlighted.</summary>
public abstract class LeaderboardList<T> : LeaderboardListBase<LeaderboardEntryConfig>
    where T : ILeaderboardEntryData
{
    public override string SelectTemplate(LeaderboardEntryConfig item) => SelectTemplateFor(Leaderboards.GetEntry<T>(item.LeaderboardEntryId).UserId);

    /// <summary>Starts at the player's own row.</summary>
    public override void Populate()
    {
        base.Populate();
        var own = Leaderboards.GetEntryIds<T>().ToList().FindIndex(id => Leaderboards.GetEntry<T>(id).UserId == Users.GetLoggedInUserId());
        ScrollTo(own, offsetFromViewportStart: 0.5f, itemPivot: 0.5f);
    }

    protected override List<LeaderboardEntryConfig> CreateRows() =>
        [.. Leaderboards.GetEntryIds<T>().Select(id => new LeaderboardEntryConfig { LeaderboardEntryId = id, OnEntrySelected = OnEntrySelected })];
}

/// <summary>The players by their all-time rating.</summary>
public sealed class PlayerStarRatingList : LeaderboardList<PlayerStarRatingLeaderboardEntryData>;

/// <summary>The players by the value of their designs.</summary>
public sealed class TotalCreationValueList : LeaderboardList<TotalCreationValueLeaderboardEntryData>;
