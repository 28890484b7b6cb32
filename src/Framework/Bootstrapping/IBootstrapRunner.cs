namespace Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;

/// <summary>The program's entry, for code that wants everything to start anew.</summary>
public interface IBootstrapRunner
{
    /// <summary>
    /// Everything is about to be taken down, because of a soft reset or because the program closes: the last moment for what
    /// the player has not saved. Services and data still stand.
    /// </summary>
    event Action Ending;

    /// <summary>
    /// Takes everything down, loads the first scene and starts again as at the first time. Does nothing while one is under
    /// way.
    /// </summary>
    Task SoftReset();
}
