using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Vantor.Global.Challenge.Data;

namespace Korvex.Vantor.Global.RoutingData.Data;

/// <summary>Changes the navigation targets for the routing service.</summary>
public sealed class RoutingDataWriter(RoutingTransientData model) : IDataWriter
{
    public void SetInspectUserId(string? playerId) => model.InspectUserId = playerId;

    public void SetPlayerProfileTab(string? tab) => model.PlayerProfileTab = tab;

    public void SetLevelUpFinishedState(bool isFinished) => model.LevelUpFinishedState = isFinished;

    public void SetChallengePopupTarget(ChallengeData? challenge) => model.ChallengePopupTarget = challenge;

    public void SetTicketsEarnedReturnToChallenge(ChallengeData? challenge) => model.TicketsEarnedReturnToChallenge = challenge;

    public void SetAutoNavigation<TState>(int subStateIndex)
        where TState : IUiState => model.AutoNavigationRegistry[typeof(TState)] = subStateIndex;

    public void ClearAutoNavigation<TState>()
        where TState : IUiState => model.AutoNavigationRegistry.Remove(typeof(TState));
}
