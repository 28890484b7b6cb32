namespace Korvex.Vantor.Meta.Leaderboards.Services;

/// <summary>Fetches the leaderboards.</summary>
public interface ILeaderboardsService : IService
{
    /// <summary>Empties all leaderboards and fetches them again. Does nothing while an update is running.</summary>
    void UpdateLeaderboards();
}
