using Korvex.Engine;
using Korvex.Quendel.BootstrapSystem.Runtime;
using Korvex.Quendel.Core;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>
/// Starts the game from the start-up scene, and starts it anew on a soft reset. It sits on an object of its own, because the
/// copy that every reset brings along is destroyed with its object.
/// </summary>
public sealed class VantorBootstrapRunner : BootstrapRunner<GameArea, VantorBootstrap>
{
    [Authored] private GameArea _gameArea;

    /// <summary>The scene that the first area opens; empty for the start-up scene itself.</summary>
    [Authored] private string _areaScene = "";

    /// <summary>What the first area will open. The game reads it while its first steps wait for the backend.</summary>
    [Authored] private string[] _scenesToPrepare = [];

    protected override GameArea StartGameArea => StartSettings.Area ?? _gameArea;

    /// <summary>Null for the start-up scene itself.</summary>
    internal static string? AreaScene =>
        StartSettings.Scene ?? ((Instance as VantorBootstrapRunner)?._areaScene is { Length: > 0 } scene ? scene : null);

    /// <summary>Starts the game anew; does nothing where it runs without a bootstrap.</summary>
    public static void Restart()
    {
        if (Instance is { } runner) TaskRunner.Start(runner.SoftReset());
    }

    /// <summary>For controls of a scene.</summary>
    public void ManualSoftReset() => TaskRunner.Start(SoftReset());

    protected override void SingletonAwake()
    {
        foreach (var scene in _scenesToPrepare) Engine.Scenes.Prepare(scene);
        base.SingletonAwake();
    }
}
