using Korvex.Vantor.Global.RoutingData.Services;

namespace Korvex.Vantor.Meta.Leaderboards.DisplayElements.Leaderboards;

/// <summary>Lets <c>LeaderboardsController</c> fill its three lists alike.</summary>
public interface ILeaderboardList
{
    /// <summary>True once the list has been on screen.</summary>
    bool IsInitialized { get; }

    void Initialize(IRoutingService routingService);

    /// <summary>Rebuilds the rows from the model. There are none while an update is running.</summary>
    void Populate();
}
