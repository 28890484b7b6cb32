namespace Korvex.Vantor.Startup;

/// <summary>The start-up screen as the areas see it.</summary>
public interface IStartupController
{
    /// <summary>The area stands: the screen may go.</summary>
    void OnStartupFinished();
}
