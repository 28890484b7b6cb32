using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Vantor.Global.Challenge.Data;

namespace Korvex.Vantor.Global.RoutingData.Services;

/// <summary>Passes navigation parameters from one screen to the next.</summary>
public interface IRoutingService : IService
{
    void SetInspectUserId(string? userId);

    void SetPlayerProfileTab(string? tab);

    void ClearInspectUserId();

    /// <summary>Publishes a notification, even when the value is unchanged.</summary>
    void SetLevelUpFinishedState(bool value);

    /// <inheritdoc cref="SetLevelUpFinishedState"/>
    void ClearLevelUpFinishedState();

    /// <inheritdoc cref="SetLevelUpFinishedState"/>
    void SetChallengePopupTarget(ChallengeData? challenge);

    /// <summary>The state opens on this substate the next time it is populated.</summary>
    void SetAutoNavigation<TState>(int substate)
        where TState : IUiState;

    void ClearAutoNavigation<TState>()
        where TState : IUiState;

    void SetTicketsEarnedReturnToChallenge(ChallengeData? challenge);

    void ClearTicketsEarnedReturnToChallenge();
}
