namespace Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;

/// <summary>The program's entry point, for code that needs to restart the game.</summary>
public interface IBootstrapRunner
{
    /// <summary>
    /// Raised before teardown, on a soft reset or on quit: the last chance to save. Services and data are still available.
    /// </summary>
    event Action ShuttingDown;

    /// <summary>Awaited before a soft reset; false cancels it.</summary>
    Func<Task<bool>>? CanReset { get; set; }

    /// <summary>
    /// Tears everything down, loads the first scene and boots again. Does nothing while a reset is in progress.
    /// </summary>
    Task SoftReset();
}
