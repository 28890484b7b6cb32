namespace Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;

/// <summary>Loads what one area of the game needs and disposes it when the player leaves.</summary>
public interface IGameAreaContext : IDisposable
{
    /// <summary>Completes when the area is ready; cancelled when it is disposed first.</summary>
    Task Initialize();
}
