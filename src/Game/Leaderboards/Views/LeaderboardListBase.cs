using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Global.RoutingData.Services;
using Korvex.Vantor.Global.UI;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Meta.Leaderboards.Data;

namespace Korvex.Vantor.Meta.Leaderboards.DisplayElements.Leaderboards;

/// <summary>
/// Base class of the three lists: the row templates, the loading, empty and failed states, and opening a profile.
/// </summary>
public abstract class LeaderboardListBase<TRow> : MultiTemplateOptimizedView<TRow>, ILeaderboardList
{
    public const string USER_TEMPLATE = "User";
    public const string OTHER_USER_TEMPLATE = "OtherUser";

    [Authored] private ListStatusView _status = null!;

    private IRoutingService? _routingService;

    protected UserDataReader Users { get; private set; } = null!;

    protected LeaderboardsDataReader Leaderboards { get; private set; } = null!;

    public virtual void Initialize(IRoutingService routingService)
    {
        _routingService = routingService;
        Users = DataReaders.Cache.Require<UserDataReader>();
        Leaderboards = DataReaders.Cache.Require<LeaderboardsDataReader>();
        // The view can outlive a visit to the menu; its rows refer to the model of that visit.
        if (IsInitialized) Populate();
    }

    public virtual void Populate()
    {
        SetItems(Leaderboards.IsUpdatingLeaderboards ? [] : CreateRows());
        if (Count > 0) _status.Show(ListStatus.None);
        else if (Leaderboards.IsUpdatingLeaderboards) _status.Show(ListStatus.Loading);
        else _status.Show(Leaderboards.HasUpdateFailed ? ListStatus.Failed : ListStatus.Empty);
    }

    public void OnEntrySelected(string userId)
    {
        _routingService?.SetInspectUserId(userId);
        TaskRunner.Start(QuendelContainer.Get<IUiDirector>().AddState<PlayerProfileState>(new PlayerProfileStatePopulationParams()));
    }

    protected abstract List<TRow> CreateRows();

    protected string SelectTemplateFor(string userId) => userId == Users.GetLoggedInUserId() ? USER_TEMPLATE : OTHER_USER_TEMPLATE;

    // The tab's first switch is published before the list has started, so the controller skips it then.
    protected override void OnStarted()
    {
        base.OnStarted();
        if (_routingService is not null) Populate();
    }
}
