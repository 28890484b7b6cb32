namespace Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;

/// <summary>Brings up one area of the game and takes it down again.</summary>
public interface IGameAreaContext : IDisposable
{
    /// <summary>Completes when the area is ready; cancelled when it is disposed before.</summary>
    Task Initialize();
}
