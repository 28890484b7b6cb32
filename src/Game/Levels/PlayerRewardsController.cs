using Korvex.Vantor.Global.UI;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Notifications;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Meta.PlayerRewards.RewardLists;
using Korvex.Vantor.Meta.PlayerRewards.RewardLists.Data;

namespace Korvex.Vantor.Meta.PlayerRewards;

/// <summary>Fills the level track and scrolls it to the player's level. Used by the progression and level-up screens.</summary>
public sealed class PlayerRewardsController : Component, IController
{
    private static readonly ILogger _logger = LoggerProvider.Get<PlayerRewardsController>();

    [Authored] private RewardCardList _rewardCardList = null!;
    [Authored] private ListStatusView _status = null!;

    [Inject] private IUserService _userService = null!;
    [Inject] private UserDataReader _userDataReader = null!;

    private Action? _unsubscribe;
    private bool _isUpdateQueued;
    private bool _isInitialized;

    public void InitializeController(ServiceLocator services)
    {
        if (_isInitialized) return;
        _isInitialized = true;
        _userService.UpdatePlayerProgressionTable();
        UpdateLevelRewardList();
        NotificationBuses.Application.Subscribe<UserMetaDataUpdated>(OnUserMetaDataUpdated, ref _unsubscribe);
    }

    public void UpdateLevelRewardList()
    {
        if (_rewardCardList.IsInitialized)
        {
            UpdateLevelRewardListData();
        }
        else if (!_isUpdateQueued)
        {
            // The list cannot scroll before it has initialized.
            _isUpdateQueued = true;
            _rewardCardList.Initialized += UpdateLevelRewardListData;
        }
    }

    /// <summary>Also called by the button that a failed request shows.</summary>
    public void RequestLevel()
    {
        _status.Show(ListStatus.Loading);
        TaskRunner.Start(_userService.UpdateCurrentUserMetaDataAsync(), onException: _ =>
        {
            if (!IsDestroyed) _status.Show(ListStatus.Failed);
        });
    }

    /// <summary>A cached screen is initialized again by the next area.</summary>
    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
        _isInitialized = false;
    }

    protected override void OnDestroyed() => Dispose();

    private void OnUserMetaDataUpdated(UserMetaDataUpdated update)
    {
        if (update.UserId == _userDataReader.GetLoggedInUserId()) UpdateLevelRewardList();
    }

    private void UpdateLevelRewardListData()
    {
        _isUpdateQueued = false;
        if (_userDataReader.GetCurrentUserMetaData() is not { Level: var level })
        {
            _logger.Error("no userdata present");
            RequestLevel();
            return;
        }

        var cards = (_userDataReader.GetLevelProgressionData() ?? [])
            .Select(row => new RewardEntryData(row.Level, row.FromAccountValue, level == row.Level, level < row.Level, level >= row.Level, row.Rewards))
            .ToList();
        _rewardCardList.SetItems(cards);
        _status.Show(cards.Count == 0 ? ListStatus.Empty : ListStatus.None);
        var current = cards.FindLastIndex(static card => card.IsCurrentLevel);
        if (current >= 0) _rewardCardList.ScrollTo(Math.Max(0, current - 1));
    }
}
