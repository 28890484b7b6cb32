namespace Korvex.Vantor.Global.Inventory.Services;

/// <summary>Fetches all content and tuning values of the game.</summary>
public interface IBalancingService : IService
{
    /// <summary>Completes when the store is initialized.</summary>
    Task LoadBalancingAsync(ILogger logger);
}
