using Korvex.Engine.Animation;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Global.RoutingData.Services;
using Korvex.Vantor.Meta.Challenges.Notifications;
using Korvex.Vantor.Meta.Leaderboards.Data;
using Korvex.Vantor.Meta.Leaderboards.DisplayElements.Leaderboards;
using Korvex.Vantor.Meta.Leaderboards.Notifications;
using Korvex.Vantor.Meta.Leaderboards.Services;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Meta.Leaderboards.Controllers;

/// <summary>
/// The leaderboards tab. Fetches the leaderboards on each visit to the menu and again when a design of the player was rated, and fills
/// its lists while it is shown.
/// </summary>
public sealed class LeaderboardsController : Component, IController
{
    private const string LEADERBOARDS_SUBSTATE_NAME = "Leaderboards";

    [Authored] private Animator _animator = null!;
    [Authored] private SceneObject _leaderboardsContainer = null!;

    [Inject] private ILeaderboardsService _leaderboardsService = null!;
    [Inject] private LeaderboardsDataReader _reader = null!;
    [Inject] private IRoutingService _routingService = null!;
    [Inject] private IUiDirector _uiDirector = null!;

    private ILeaderboardList[] _lists = [];
    private Action? _unregisterNotifications;
    private int _substateIndex = -1;

    /// <summary>True when a design was rated after the latest fetch started.</summary>
    private bool _isOutdated;

    /// <summary>Set before the substate changes, so that an update that ends during the switch is not missed.</summary>
    private bool _isSwitchTarget;

    /// <summary>-1 while the main menu is not open.</summary>
    public int LeaderboardSubstateIndex
    {
        get
        {
            if (_substateIndex == -1 && _uiDirector.TryGetState<MainMenuState>(out var menu))
                _substateIndex = menu.Definition.Substates.FindIndex(static substate => substate.Name == LEADERBOARDS_SUBSTATE_NAME);
            return _substateIndex;
        }
    }

    public void InitializeController(ServiceLocator services)
    {
        var bus = NotificationBuses.Meta;
        bus.Subscribe<MainSubstateWillChangeNotification>(OnSubstateWillChange, ref _unregisterNotifications);
        bus.Subscribe<LeaderboardsUpdatedNotification>(OnUpdateEnded, ref _unregisterNotifications);
        bus.Subscribe<LeaderboardsUpdateFailedNotification>(OnUpdateEnded, ref _unregisterNotifications);
        bus.Subscribe<SubmissionRatedNotification>(() => _isOutdated = true, ref _unregisterNotifications);

        _lists = [.. _leaderboardsContainer.GetComponentsInChildren<ILeaderboardList>(includeInactive: true)];
        foreach (var list in _lists) list.Initialize(_routingService);
        UpdateLeaderboards();
    }

    /// <summary>Also called by the retry buttons.</summary>
    public void UpdateLeaderboards()
    {
        if (!_reader.IsUpdatingLeaderboards)
        {
            _isOutdated = false;
            _leaderboardsService.UpdateLeaderboards();
        }

        // The update has emptied the model, so existing rows must go at once.
        PopulateLeaderboards();
    }

    public void PopulateLeaderboards()
    {
        foreach (var list in _lists)
            if (list.IsInitialized) list.Populate();
    }

    public void Dispose()
    {
        _unregisterNotifications?.Invoke();
        _unregisterNotifications = null;
    }

    // The player's own row shows the current rating, which would otherwise appear at the old rank.
    protected override void OnUpdate()
    {
        if (_isOutdated && !_reader.IsUpdatingLeaderboards) UpdateLeaderboards();
    }

    private void OnUpdateEnded()
    {
        var isCurrent = _uiDirector.TryGetState<MainMenuState>(out var menu) && menu.CurrentSubstateIndex == LeaderboardSubstateIndex;
        if (isCurrent || _isSwitchTarget) PopulateLeaderboards();
    }

    private void OnSubstateWillChange(MainSubstateWillChangeNotification change)
    {
        _isSwitchTarget = change.SubstateIndexToChangeTo == LeaderboardSubstateIndex;
        if (!_isSwitchTarget)
        {
            TaskRunner.Start(_uiDirector.RemoveStateIfOpen<PlayerProfileState>());
            return;
        }

        _animator.SetBool(AnimatorHashUtils.Out, false);
        if (change.ScrolledUp is { } isUp)
        {
            _animator.SetBool(AnimatorHashUtils.Up, isUp);
            _animator.SetBool(AnimatorHashUtils.Down, !isUp);
        }

        if (!_reader.IsUpdatingLeaderboards) PopulateLeaderboards();
    }
}
