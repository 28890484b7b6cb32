using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Services;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The texts and buttons over the finished design, with the way back to building.</summary>
public sealed class Scenario_DioramaView : UiElement, IController
{
    [Inject(Optional = true)] private ICameraService? _cameraService;

    /// <summary>Called by the button. In scenes without a camera controller only the UI changes.</summary>
    public void SwitchToBuildView()
    {
        if (_cameraService is not null) _cameraService.SetViewMode(CameraViewMode.Build, isChangeSmooth: true);
        else TaskRunner.Start(QuendelContainer.Get<IUiDirector>().ChangeSubstate<ScenarioState>(ScenarioState.Substates.Build));
    }

    public void Dispose() => _cameraService = null;
}
