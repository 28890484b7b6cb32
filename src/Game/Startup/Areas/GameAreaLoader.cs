namespace Korvex.Vantor.System.Bootstraps;

/// <summary>Lets a UI control load another area.</summary>
public sealed class GameAreaLoader : Component, IController
{
    [Authored] private GameArea _gameArea;
    [Authored] private string _sceneName = "";

    private IGameAreaService? _gameAreaService;

    public void InitializeController(ServiceLocator services) => _gameAreaService = services.Get<IGameAreaService>();

    /// <summary>Called by the control. Does nothing until its own area has loaded.</summary>
    public void LoadScene()
    {
        if (_gameAreaService is not null) TaskRunner.Start(_gameAreaService.LoadContext(_gameArea, _sceneName));
    }

    public void Dispose()
    {
    }
}
