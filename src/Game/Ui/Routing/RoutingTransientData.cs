using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Global.RoutingData.Data;

/// <summary>Navigation parameters that one screen passes to the next. Survives area changes, but not a restart.</summary>
public sealed class RoutingTransientData : ISimpleTransientModel
{
    public string? InspectUserId { get; set; }

    public string? PlayerProfileTab { get; set; }

    public bool LevelUpFinishedState { get; set; }

    public ChallengeData? ChallengePopupTarget { get; set; }

    /// <summary>The substate that each UI state opens on the next time it is populated.</summary>
    public Dictionary<Type, int> AutoNavigationRegistry { get; } = [];

    /// <summary>The challenge that the player left to earn tickets by voting.</summary>
    public ChallengeData? TicketsEarnedReturnToChallenge { get; set; }

    public void Initialize()
    {
    }
}
