namespace Korvex.Vantor.System.Bootstraps;

/// <summary>Lets a UI control load another area. Not used by the game.</summary>
public sealed class GameAreaLoader : Component, IController
{
    [Authored] private GameArea _gameArea;
    [Authored] private string _sceneName = "";

    [Inject] private IGameAreaService? _gameAreaService;

    /// <summary>Called by the control. Does nothing until its own area has loaded.</summary>
    public void LoadScene()
    {
        if (_gameAreaService is not null) TaskRunner.Start(_gameAreaService.LoadContext(_gameArea, _sceneName));
    }
}
