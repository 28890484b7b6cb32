using System.Collections;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.BuildTools.Services;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Notifications;
using Korvex.Vantor.Core.Cameras.Services;
using Korvex.Vantor.Core.PlacementFeedback.Services;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Submissions.Controllers;
using Korvex.Vantor.Core.Submissions.Data;
using Korvex.Vantor.Core.Submissions.Notifications;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.System.Startup.ScenarioSteps;
using Korvex.Vantor.Utilities;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The top bar: back button, view mode toggle and location name.</summary>
public sealed class Scenario_TopPanel : UiElement, IController
{
    /// <summary>On while the player builds.</summary>
    [Authored] private AnimatedToggle _scenarioDioramaToggleButton = null!;

    [Authored] private Label _challengeName = null!;
    [Authored] private ExitScenarioConfirmationPopup _exitPopup = null!;

    [Inject] private ICameraService? _cameraService;
    [Inject] private IRoadService _roadService = null!;
    [Inject] private IBuildToolsService _buildToolsService = null!;
    [Inject] private IPlacementService _placementService = null!;
    [Inject] private CameraDataReader _cameraDataReader = null!;
    [Inject] private SubmissionDataReader _submissionDataReader = null!;
    [Inject] private ITutorialDataReader _tutorialDataReader = null!;
    [Inject] private LocaDataReader _texts = null!;
    [Inject] private IRoutineRunner _routineRunner = null!;

    private ScenarioExit? _exit;
    private Action? _unregisterNotifications;

    public void InitializeController(ServiceLocator services)
    {
        _exit = new ScenarioExit(services);
        NotificationBuses.Core.Subscribe<SubmissionStateChangedNotification>(OnSubmissionStateChanged, ref _unregisterNotifications);
        NotificationBuses.Core.Subscribe<CameraViewModeChangedNotification>(OnViewModeChanged, ref _unregisterNotifications);
        NotificationBuses.Application.Subscribe<TutorialFlagsUpdateNotification>(OnTutorialFlagsChanged, ref _unregisterNotifications);
        _routineRunner.InvokeWhenActive(this, UpdateAnimator);
        if (CurrentChallenge.Resource is not { Name: { } name } challenge) return;
        _challengeName.Text = challenge.LocaId is { } id ? _texts.Tr($"{id}_Name", name) : name;
    }

    public override void PreShow()
    {
        if (QuendelContainer.Get<IUiDirector>().TryGetState<ScenarioState>(out var scenario)) ShowViewMode(scenario.IsBuilding);
    }

    public void ShowViewMode(bool isBuilding) => _scenarioDioramaToggleButton.IsOn = isBuilding;

    /// <summary>Called by the back button. While the player builds it asks first.</summary>
    public void BackClicked()
    {
        if (_exit is null) return;
        if (_cameraDataReader.GetCameraViewMode() == CameraViewMode.Build) _exitPopup.Open();
        else SwapToMainMenu();
    }

    public void SwapToMainMenu() => _exit?.SaveAndLeave();

    /// <summary>Called by the toggle. In scenes without a camera controller only the UI changes.</summary>
    public void SwitchViewMode()
    {
        if (_cameraService is not null)
        {
            _roadService.CancelPlacement();
            _buildToolsService.SetActiveBuildTool(BuildToolType.None);
            _placementService.SetInputInactive();
            _cameraService.SwitchViewMode();
            return;
        }

        var isBuilding = _scenarioDioramaToggleButton.IsOn;
        TaskRunner.Start(QuendelContainer.Get<IUiDirector>().ChangeSubstate<ScenarioState>(
            isBuilding ? ScenarioState.Substates.Diorama : ScenarioState.Substates.Build));
    }

    public void Dispose()
    {
        _unregisterNotifications?.Invoke();
        _unregisterNotifications = null;
        _cameraService = null;
        _exit = null;
    }

    private void OnTutorialFlagsChanged(TutorialFlagsUpdateNotification update) => UpdateAnimator();

    private void UpdateAnimator() =>
        Animator?.SetBool(AnimatorHashUtils.PracticeChallenge, _tutorialDataReader.IsFlagSet(TutorialBoolFlags.PracticeChallengeTopPanel));

    private void OnSubmissionStateChanged()
    {
        switch (_submissionDataReader.GetSubmissionState())
        {
            case SubmissionState.Started:
                // Otherwise a second attempt in the frame of a failure would show the bar during the submission.
                Animator?.ResetTrigger(AnimatorHashUtils.TopPanelSubmissionError);
                Animator?.SetTrigger(AnimatorHashUtils.TopPanelSubmissionStart);
                break;
            case SubmissionState.StartedInventoryShown: Animator?.SetTrigger(AnimatorHashUtils.TopPanelSubmissionEnd); break;
            case SubmissionState.Failed: Animator?.SetTrigger(AnimatorHashUtils.TopPanelSubmissionError); break;
        }
    }

    private void OnViewModeChanged(CameraViewModeChangedNotification change) =>
        _routineRunner.StartRoutine(ShowViewModeNextFrame(_cameraDataReader.GetCameraViewMode() == CameraViewMode.Build));

    // The click that changed the view also flips the toggle, so the camera's mode is applied a frame later.
    private IEnumerator ShowViewModeNextFrame(bool isBuilding)
    {
        yield return null;
        if (!IsDestroyed) ShowViewMode(isBuilding);
    }
}
