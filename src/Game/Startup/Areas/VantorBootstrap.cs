using Korvex.Quendel.BootstrapSystem.Runtime;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>The game's boot sequence, from the first service to the first area.</summary>
public sealed class VantorBootstrap : Bootstrap<GameArea>
{
    /// <summary>Null before the start.</summary>
    public VantorGameAreaManager? VantorGameAreaManager => GameAreaManager as VantorGameAreaManager;

    protected override GameAreaManager CreateGameAreaManager() => new VantorGameAreaManager();

    protected override void OnStartFailed(Exception exception) => LoadingFailure.Show(exception);

    protected override Task LoadGameArea(GameArea gameArea, string sceneName) =>
        VantorGameAreaManager!.LoadContext(gameArea, false, StartSettings.Scene ?? sceneName);
}
