using Korvex.Quendel.BootstrapSystem.Runtime;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>
/// Boots the game from the start-up scene and reboots it on a soft reset. It needs its own object, because the duplicate
/// that each reset loads is destroyed together with its object.
/// </summary>
public sealed class VantorBootstrapRunner : BootstrapRunner<GameArea, VantorBootstrap>
{
    [Authored] private GameArea _gameArea;

    /// <summary>The first area of the maker program.</summary>
    [Authored] private GameArea _makerGameArea;

    /// <summary>Scenes that the first area will open. They are preloaded while the first steps wait for the backend.</summary>
    [Authored] private string[] _scenesToPrepare = [];

    protected override GameArea StartGameArea => StartSettings.Area ?? (StartSettings.Challenge is null ? AuthoredArea : GameArea.Core);

    private GameArea AuthoredArea => Environment.IsMakerBuild ? _makerGameArea : _gameArea;

    /// <summary>Triggers a soft reset; does nothing when there is no bootstrap.</summary>
    public static void Restart()
    {
        if (Instance is { } runner) TaskRunner.Start(runner.SoftReset());
    }

    /// <summary>For UI controls to call.</summary>
    public void ManualSoftReset() => TaskRunner.Start(SoftReset());

    protected override void SingletonAwake()
    {
        foreach (var scene in _scenesToPrepare) Engine.Scenes.Prepare(scene);
        base.SingletonAwake();
    }
}
