using System.Globalization;
using Korvex.Engine.Animation;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Meta.Leaderboards.Data.EntryData;
using Korvex.Vantor.Meta.Voting.DisplayElements;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Meta.Leaderboards.DisplayElements.Entries;

/// <summary>A row of a player ranking: rank, player card and name. Subclasses add the score.</summary>
public abstract class LeaderboardEntryListItem : MultiTemplateListItem<LeaderboardEntryConfig>
{
    [Authored] private PlayerDisplay _playerDisplay = null!;
    [Authored] private PlainLabel _playerNameLabel = null!;
    [Authored] private Animator _animator = null!;
    [Authored] private Label _rankingLabel = null!;
    [Authored] private Label? _councilNameLabel = null;

    private LeaderboardEntryConfig? _config;
    private string _userId = "";

    public override void OnUiUpdate(LeaderboardEntryConfig item)
    {
        _animator.SetBool(AnimatorHashUtils.ContentLoaded, false);
        _config = item;
        Initialize(item);
    }

    public void MarkAsContentLoaded() => _animator.SetBool(AnimatorHashUtils.ContentLoaded, true);

    /// <summary>Called by the row's button.</summary>
    public void OpenPlayerProfile() => _config?.OnEntrySelected?.Invoke(_userId);

    protected abstract void Initialize(LeaderboardEntryConfig config);

    /// <summary>The player's own row is filled from their profile, which may be newer than the leaderboard.</summary>
    /// <returns>The player's statistics for their own row; otherwise null.</returns>
    protected UsersWithSubmissionsMetaData? ShowPlayer(ILeaderboardEntryData entry, int level, int rank)
    {
        var users = DataReaders.Cache.Require<UserDataReader>();
        var own = entry.UserId == users.GetLoggedInUserId() ? users.GetCurrentUserMetaData() : null;
        _userId = entry.UserId;
        _playerDisplay.SetLevel(own?.Level ?? level);
        _playerDisplay.SetAvatar(own?.WithSubmissionsMetaData?.Avatar ?? entry.UserAvatar);
        _playerNameLabel.Text = own?.UserName ?? entry.UserName ?? "";
        _playerDisplay.SetMonogram(_playerNameLabel.Text);
        _councilNameLabel?.Text = "";
        _rankingLabel.Text = rank.ToString(CultureInfo.InvariantCulture);
        return own?.WithSubmissionsMetaData;
    }
}
