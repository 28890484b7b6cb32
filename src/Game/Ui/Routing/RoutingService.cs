using Korvex.Quendel.DevCon;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.RoutingData.Data;
using Korvex.Vantor.Global.RoutingData.Notifications;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.Global.RoutingData.Services;

/// <inheritdoc/>
public sealed class RoutingService : IRoutingService
{
    private readonly RoutingDataWriter _writer;
    private readonly Action _publishLevelUpFinished = NotificationBuses.Application.GetPublishAction<LevelUpFinishedStateUpdatedNotification>();
    private readonly Action _publishPopupTarget = NotificationBuses.Application.GetPublishAction<ChallengePopupTargetChangedNotification>();

    public RoutingService(RoutingDataWriter writer)
    {
        _writer = writer;
        GlobalServices.Get<IDevConsoleService>()?.RegisterObject(this);
    }

    public void SetInspectUserId(string? userId) => _writer.SetInspectUserId(userId);

    public void SetPlayerProfileTab(string? tab) => _writer.SetPlayerProfileTab(tab);

    public void ClearInspectUserId() => _writer.SetInspectUserId(null);

    public void SetLevelUpFinishedState(bool value)
    {
        _writer.SetLevelUpFinishedState(value);
        _publishLevelUpFinished();
    }

    public void ClearLevelUpFinishedState() => SetLevelUpFinishedState(false);

    public void SetChallengePopupTarget(ChallengeData? challenge)
    {
        _writer.SetChallengePopupTarget(challenge);
        _publishPopupTarget();
    }

    public void SetAutoNavigation<TState>(int substate)
        where TState : IUiState => _writer.SetAutoNavigation<TState>(substate);

    public void ClearAutoNavigation<TState>()
        where TState : IUiState => _writer.ClearAutoNavigation<TState>();

    public void SetTicketsEarnedReturnToChallenge(ChallengeData? challenge) => _writer.SetTicketsEarnedReturnToChallenge(challenge);

    public void ClearTicketsEarnedReturnToChallenge() => _writer.SetTicketsEarnedReturnToChallenge(null);

    [CheatCommand("InspectPlayer", "Open inspect player popup", CheatCategories.ACCOUNT, GameArea.Global)]
    public void InspectPlayerCheat(string userId)
    {
        SetInspectUserId(userId);
        TaskRunner.Start(QuendelContainer.Get<IUiDirector>().AddState<PlayerProfileState>(new PlayerProfileStatePopulationParams()));
    }
}
