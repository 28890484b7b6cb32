namespace Korvex.Vantor.Startup;

/// <summary>The start-up screen's interface for the areas.</summary>
public interface IStartupController
{
    /// <summary>Called when the area has loaded and the screen can be hidden.</summary>
    void OnStartupFinished();
}
