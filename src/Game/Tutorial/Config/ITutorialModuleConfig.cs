namespace Korvex.Vantor.Global.Tutorial.Config.Interfaces;

/// <summary>A group of steps. The backend records progress by module, so an unfinished one starts over after a restart.</summary>
public interface ITutorialModuleConfig
{
    string Id { get; }

    IReadOnlyList<ITutorialStep> Steps { get; }

    /// <summary>The name for logs and the console.</summary>
    string ShortName { get; }
}
