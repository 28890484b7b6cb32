namespace Korvex.Vantor.Meta.Leaderboards.Services;

/// <summary>Refreshes all leaderboards when the leaderboards tab asks for it.</summary>
public interface ILeaderboardsService : IService
{
    /// <summary>Empties all leaderboards and fetches them again. Does nothing while an update is running.</summary>
    void UpdateLeaderboards();
}
