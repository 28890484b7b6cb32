namespace Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;

/// <summary>The program's entry, for code that wants everything to start anew.</summary>
public interface IBootstrapRunner
{
    /// <summary>
    /// Takes everything down, loads the first scene and starts again as at the first time. Does nothing while one is under
    /// way.
    /// </summary>
    Task SoftReset();
}
