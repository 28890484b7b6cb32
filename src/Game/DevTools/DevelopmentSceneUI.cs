using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Vantor.Core.Cameras.Services;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>Buttons over the developers' test scenes.</summary>
public sealed class DevelopmentSceneUI : UiElement, IController
{
    /// <summary>Shown when the scene has two view modes.</summary>
    [Authored] private SceneObject _viewToggle = null!;

    [Inject] private IGameAreaService? _gameAreaService;
    [Inject(Optional = true)] private ICameraService? _cameraService;

    public void InitializeController(ServiceLocator services)
    {
        _viewToggle.SetActive(_cameraService is not null);
    }

    /// <summary>Called by the button.</summary>
    public void LoadMeta()
    {
        if (_gameAreaService is not null) TaskRunner.Start(_gameAreaService.LoadContext(GameArea.Meta, ""));
    }

    /// <summary>Called by the toggle.</summary>
    public void SwitchCameraMode() => _cameraService?.SwitchViewMode();

    public void Dispose() => _cameraService = null;
}
