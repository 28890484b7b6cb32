namespace Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;

/// <summary>Initializes and disposes one game area.</summary>
public interface IGameAreaContext : IDisposable
{
    /// <summary>Completes when the area is ready; cancelled when it is disposed first.</summary>
    Task Initialize();
}
