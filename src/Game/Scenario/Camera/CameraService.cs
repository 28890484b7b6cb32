/*
 * Switches a scenario between its diorama and build views and keeps what depends on the view in
 * step. Both switching methods and the constructor go through SetViewMode, which stores the mode,
 * shows or hides the buildable area, notifies listeners and, once the scenario's screen exists,
 * starts a task for the quality level and the UI substate. The constructor makes that call itself,
 * so the fields it uses must be assigned before it.
 */
using Korvex.Quendel.DevCon;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Notifications;
using Korvex.Vantor.Core.Scenario.Services;
using Korvex.Vantor.Core.Submissions.Data;
using Korvex.Vantor.Global.Quality.Services;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Utilities.Constants;
using Substates = Korvex.Quendel.UI.UiSystem.UiStatesGenerated.ScenarioState.Substates;

namespace Korvex.Vantor.Core.Cameras.Services;

/// <inheritdoc/>
public sealed class CameraService : ICameraService
{
    private readonly CameraDataWriter _cameraDataWriter;
    private readonly CameraDataReader _cameraDataReader;
    private readonly IAreaBoundsService _areaBoundsService;
    private readonly IQualitySettingsService? _qualitySettingsService;
    /// <summary>
    /// Looked up once, at construction. If there is none, the substates are those of an ordinary
    /// challenge.
    /// </summary>
    private readonly ITutorialDataReader? _tutorialDataReader = DataReaders.Cache.Find<ITutorialDataReader>();
    private readonly IUiDirector _uiDirector = QuendelContainer.Get<IUiDirector>();
    private readonly Action<CameraViewModeChangedNotification> _publishViewModeChanged;

    /// <summary>Starts in the diorama view.</summary>
    public CameraService(CameraDataWriter cameraDataWriter, CameraDataReader cameraDataReader, ServiceLocator serviceLocator)
    {
        (_cameraDataWriter, _cameraDataReader) = (cameraDataWriter, cameraDataReader);
        _areaBoundsService = serviceLocator.Require<IAreaBoundsService>();
        _qualitySettingsService = serviceLocator.Get<IQualitySettingsService>();
        _publishViewModeChanged = NotificationBuses.Core
            .GetPublishDataAction<CameraViewModeChangedNotification>();
        SetViewMode(CameraViewMode.Diorama, isChangeSmooth: false);
        GlobalServices.Get<IDevConsoleService>()?.RegisterObject(this);
    }

    /// <summary>
    /// Ignored from the start of a submission on: its pictures and its result belong to the diorama view, and in the other one the
    /// player would be without them and without the top bar.
    /// </summary>
    public void SetViewMode(CameraViewMode mode, bool isChangeSmooth)
    {
        if (IsSubmitting) return;
        // Stored before the notification goes out, because the notification carries only the
        // smoothness and its receivers read the mode from the reader.
        _cameraDataWriter.SetCameraViewMode(mode);
        _areaBoundsService.SetBuildableAreaVisible(mode == CameraViewMode.Build);
        var substate = GetSubstate(mode);
        _publishViewModeChanged(new CameraViewModeChangedNotification(isChangeSmooth));
        // While the area is still loading there is no ScenarioState, so neither the substate nor
        // the quality level is touched. The caller does not get the task and cannot wait for the
        // substate change.
        if (_uiDirector.TryGetState<ScenarioState>(out _)) TaskRunner.Start(ChangeSceneState(mode, substate));
    }

    public void SwitchViewMode()
    {
        // The old mode decides both the target and the smoothness: from Diorama the change to
        // Build is smooth, from Build the change back is immediate.
        var isBuilding = _cameraDataReader.GetCameraViewMode() == CameraViewMode.Build;
        SetViewMode(isBuilding ? CameraViewMode.Diorama : CameraViewMode.Build, isChangeSmooth: !isBuilding);
    }

    public void SetForward(Vector3 forward) => _cameraDataWriter.SetForward(forward);

    [CheatCommand("toggleCameraMode", "Toggle between challenge view and build view", CheatCategories.SCENARIO, GameArea.Global)]
    public void ToggleCameraMode()
    {
        var isBuilding = _cameraDataReader.GetCameraViewMode() == CameraViewMode.Build;
        SetViewMode(isBuilding ? CameraViewMode.Diorama : CameraViewMode.Build, isChangeSmooth: false);
    }

    public void Dispose() => GlobalServices.Get<IDevConsoleService>()?.UnregisterObject<CameraService>();

    /// <summary>Looked up each time, because the area adds the submission's data after this service. The editor has none.</summary>
    private static bool IsSubmitting =>
        DataReaders.Cache.Find<SubmissionDataReader>()?.GetSubmissionState() is SubmissionState.Started or SubmissionState.StartedInventoryShown;

    /// <summary>
    /// Combines the mode with the practice flag: Build with the flag set gives
    /// Build_PracticeChallenge, Diorama without it gives Diorama.
    /// </summary>
    private int GetSubstate(CameraViewMode mode)
    {
        var isPractice = _tutorialDataReader?.IsFlagSet(TutorialBoolFlags.PracticeChallenge) ?? false;
        if (mode == CameraViewMode.Build) return isPractice ? Substates.Build_PracticeChallenge : Substates.Build;
        return isPractice ? Substates.Diorama_PracticeChallenge : Substates.Diorama;
    }

    /// <summary>
    /// Building uses the level chosen for the device, the diorama the highest one. The level is set
    /// before the substate change begins, and without a quality service only the substate changes.
    /// </summary>
    private Task ChangeSceneState(CameraViewMode mode, int substate)
    {
        if (mode == CameraViewMode.Build) _qualitySettingsService?.SetDeviceSpecificQualityLevel();
        else _qualitySettingsService?.SetHighestQualityLevel();
        return _uiDirector.ChangeSubstate<ScenarioState>(substate);
    }
}
