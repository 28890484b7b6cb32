using System.Diagnostics.CodeAnalysis;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Vantor.Global.Challenge.Data;

namespace Korvex.Vantor.Global.RoutingData.Data;

/// <summary>Reads the navigation targets.</summary>
public sealed class RoutingDataReader(RoutingTransientData model) : IDataReader
{
    public bool TryGetUserIdToInspect([NotNullWhen(true)] out string? userId) => (userId = model.InspectUserId) is not null;

    public bool TryGetPlayerProfileTab([NotNullWhen(true)] out string? tab) => (tab = model.PlayerProfileTab) is not null;

    public bool IsLevelUpFinished() => model.LevelUpFinishedState;

    public ChallengeData? GetChallengePopupTarget() => model.ChallengePopupTarget;

    public ChallengeData? GetTicketsEarnedReturnToChallenge() => model.TicketsEarnedReturnToChallenge;

    public bool TryGetPendingAutoNavigation<TState>(out int subStateIndex)
        where TState : IUiState => model.AutoNavigationRegistry.TryGetValue(typeof(TState), out subStateIndex);
}
