using System.Collections;
using System.Net;
using Korvex.Engine.Animation;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Notifications;
using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.Core.ChallengeRequirements.Notifications;
using Korvex.Vantor.Core.Submissions.Data;
using Korvex.Vantor.Core.Submissions.Notifications;
using Korvex.Vantor.Core.Submissions.Services;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Global.UI.Displays.ItemDisplays;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.LocalNotification;
using Korvex.Vantor.Utilities;
using Nimbral.ClientAPI;
using Substates = Korvex.Quendel.UI.UiSystem.UiStatesGenerated.ScenarioState.Substates;

namespace Korvex.Vantor.Core.Submissions.Controllers;

/// <summary>
/// Runs the diorama view: shows the challenge over a still picture of the design, and submits the design. The animator on the
/// same object leads from the submit button to the result panel.
/// </summary>
public sealed partial class DioramaViewController : Component, IDioramaViewController, IController
{
    private const float FailureToastSeconds = 5;

    /// <summary>Long enough for the controls to fade out before the screenshot stalls the frame.</summary>
    private const float PosingSeconds = 0.25f;

    private static readonly ILogger _logger = LoggerProvider.Get<DioramaViewController>();

    [Authored] private Animator _animator = null!;
    [Authored] private Label _challengeNameText = null!;
    [Authored] private Label _challengeDescriptionText = null!;
    [Authored] private Label _challengeLocationText = null!;
    [Authored] private TextItemDisplay _submissionFee = null!;
    [Authored] private TextItemDisplay _submissionReward = null!;
    [Authored] private SubmissionValidationFeedbackController _submissionValidationFeedbackController = null!;
    [Authored] private AnimatedButton _submitButton = null!;

    /// <summary>Explains why the submit button is disabled.</summary>
    [Authored] private SceneObject _unmetRequirementsHint = null!;

    /// <summary>Says before the submission that the town cannot be opened afterwards.</summary>
    [Authored] private SceneObject _finalHint = null!;

    /// <summary>All lines above the submit button; <see cref="_closedHint"/> replaces them once the run accepts no more designs.</summary>
    [Authored] private SceneObject _hints = null!;

    [Authored] private SceneObject _closedHint = null!;

    /// <summary>Show the submitted picture.</summary>
    [Authored] private RawImage[] _screenshotImages = [];

    /// <summary>Fee, reward and submit button; hidden for a challenge without a run, such as the sandbox.</summary>
    [Authored] private SceneObject[] _submissionObjects = [];

    /// <summary>Hidden in the practice challenge, which uploads nothing and pays no reward of its own.</summary>
    [Authored] private SceneObject[] _uploadObjects = [];

    [Inject] private ISubmissionService _submissionService = null!;
    [Inject] private IGameAreaService _gameAreaService = null!;
    [Inject] private IViewReferenceContainer _viewReferenceContainer = null!;
    [Inject] private IErrorsService _errorsService = null!;
    [Inject] private IUserService _userService = null!;
    [Inject] private IUiDirector _uiDirector = null!;
    [Inject] private ITutorialService _tutorialService = null!;
    [Inject] private IRoutineRunner _routineRunner = null!;
    [Inject] private ILocalNotificationService _localNotificationService = null!;
    [Inject] private ITutorialDataReader _tutorialDataReader = null!;
    [Inject] private CameraDataReader _cameraDataReader = null!;
    [Inject] private ChallengesDataReader _challengesDataReader = null!;
    [Inject] private ChallengeProgressDataReader _challengeProgressDataReader = null!;
    [Inject] private SubmissionDataReader _submissionDataReader = null!;
    [Inject] private UserDataReader _userDataReader = null!;
    [Inject] private LocaDataReader _locaDataReader = null!;

    private Action? _unregisterNotifications;
    private bool _isClosing;
    private bool _showsClosed;

    private bool IsPracticeChallenge => _tutorialDataReader.IsFlagSet(TutorialBoolFlags.PracticeChallenge);

    private bool IsRunClosed =>
        _challengesDataReader.GetCurrentChallenge() is { ScheduleEventId.Id: > 0 } challenge && Time.UtcNow >= challenge.LastSubmissionTimeUtc;

    public void InitializeController(ServiceLocator services)
    {
        _isClosing = false;

        NotificationBuses.Application.Subscribe<ContextFinishedLoadingNotification>(RefreshPreview, ref _unregisterNotifications);
        NotificationBuses.Core.Subscribe<CameraViewModeChangedNotification>(OnViewModeChanged, ref _unregisterNotifications);
        NotificationBuses.Core.Subscribe<ChallengeRequirementsUpdatedNotification>(UpdateSubmitButton, ref _unregisterNotifications);
        NotificationBuses.Core.Subscribe<SubmissionCompletedNotification>(OnSubmissionCompleted, ref _unregisterNotifications);

        ShowChallenge();
        UpdateSubmitButton();
        SetUpPreview();
        _submissionService.SetSubmissionState(SubmissionState.Ready);
    }

    /// <summary>Called by the submit button.</summary>
    public void SubmitChallenge()
    {
        if (_submissionDataReader.GetSubmissionState() is SubmissionState.Started or SubmissionState.StartedInventoryShown) return;
        _submissionValidationFeedbackController.UseCopiesInStock();
        if (!_submissionValidationFeedbackController.AreSubmissionRequirementsMet)
        {
            _submissionValidationFeedbackController.Show(true);
            return;
        }

        if (_challengesDataReader.GetCurrentChallenge() is not { } challenge)
        {
            _logger.Error("Current Challenge necessary for Submission");
            return;
        }

        _dioramaCamera?.Enabled = false;
        _animator.ResetTrigger(AnimatorHashUtils.SubmissionError);
        _animator.SetBool(AnimatorHashUtils.SubmissionSuccessful, false);
        _animator.SetTrigger(AnimatorHashUtils.Submit);
        _submissionService.SetSubmissionState(SubmissionState.Started);
        ChangeSubstate(Substates.Submission);
        StartRoutine(SubmitAfterPosing(challenge));
    }

    public byte[] TakeScreenshot() => DesignScreenshot.Take(_viewReferenceContainer);

    /// <summary>Animation event.</summary>
    public void ShowInventoryAfterSubmissionStarted() => _submissionService.SetSubmissionState(SubmissionState.StartedInventoryShown);

    /// <summary>Animation event.</summary>
    public void ChangeToSubmissionResultSubstate() =>
        ChangeSubstate(IsPracticeChallenge ? Substates.SubmissionResult_PracticeChallenge : Substates.SubmissionResult);

    /// <summary>Leaves for the main menu after a submission, without saving. Called by the result panel's button.</summary>
    public void CloseDiorama()
    {
        if (_isClosing) return;
        _isClosing = true;
        _dioramaCamera?.Enabled = true;
        _tutorialService.FireTutorialEvent(TutorialEvent.ExitChallenge);
        TaskRunner.Start(_gameAreaService.LoadContext(GameArea.Meta, ""));
    }

    public void Dispose()
    {
        _unregisterNotifications?.Invoke();
        _unregisterNotifications = null;
        ReleasePreview();
    }

    protected override void OnUpdate()
    {
        if (_dioramaCamera is null) return;
        if (IsRunClosed != _showsClosed) UpdateSubmitButton();
        if (_fittedSize == ScreenSize) return;
        FitPreview();
        RefreshPreview();
    }

    private void ShowChallenge()
    {
        if (SubmissionChallengeInfo.Find(_logger, "Submission") is not { Challenge: var challenge, Resource: var resource } info) return;
        _challengeNameText.Text = info.Name;
        _challengeDescriptionText.Text = info.Description;
        _challengeLocationText.Text = info.Location;

        var canSubmit = IsPracticeChallenge || challenge.ScheduleEventId.Id > 0;
        foreach (var part in _submissionObjects) part.SetActive(canSubmit);
        foreach (var part in _uploadObjects) part.SetActive(canSubmit && !IsPracticeChallenge);
        if (!canSubmit) return;
        if (resource.EntryCost is { } fee) _submissionFee.SetValue(fee.Quantity);
        else _logger.Warn("Missing EntryCost for challenge {0}", resource.Name);
        _submissionFee.Owner.SetActive(resource.EntryCost?.Quantity > 0);
        if (resource.SubmissionReward is { } reward) _submissionReward.SetValue(reward.Quantity);
        else _logger.Warn("Missing SubmissionReward for challenge {0}", resource.Name);
    }

    /// <summary>The backend refuses a design that misses a requirement or comes too late.</summary>
    private void UpdateSubmitButton()
    {
        var areRequirementsMet = _challengeProgressDataReader.AllRequirementsMet();
        _showsClosed = IsRunClosed;
        _submitButton.Interactable = areRequirementsMet && !_showsClosed;
        _closedHint.SetActive(_showsClosed);
        _hints.SetActive(!_showsClosed);
        _unmetRequirementsHint.SetActive(!areRequirementsMet);
        _finalHint.SetActive(areRequirementsMet && !IsPracticeChallenge);
    }

    private void OnViewModeChanged(CameraViewModeChangedNotification change)
    {
        _submissionValidationFeedbackController.Show(false);
        UpdateSubmitButton();
        RefreshPreview();
    }

    private void ChangeSubstate(int substate) => TaskRunner.Start(_uiDirector.ChangeSubstate<ScenarioState>(substate));

    /// <summary>The screenshot takes seconds on a software driver, so a notice is drawn before it starts.</summary>
    private IEnumerator SubmitAfterPosing(ChallengeData challenge)
    {
        yield return Wait.Seconds(PosingSeconds);
        TaskRunner.Start(Submit(challenge), onException: exception => OnSubmissionFailed(challenge, exception));
    }

    /// <summary>Asynchronous, so that a failed screenshot is handled like a failed request.</summary>
    private async Task Submit(ChallengeData challenge)
    {
        var screenshot = TakeScreenshot();
        _animator.SetTrigger("PictureTaken");

        // The result panel needs the player's level. The main menu fetches it, but a start option may have skipped the menu.
        if (!IsPracticeChallenge && _userDataReader.GetCurrentUserMetaData() is null) await _userService.UpdateCurrentUserMetaDataAsync(force: true);
        await _submissionService.SubmitChallenge(challenge, screenshot);
    }

    private void OnSubmissionFailed(ChallengeData challenge, Exception exception)
    {
        _logger.Error(exception, "Submission failed");

        // A soft reset may have ended the area while the request ran.
        if (_unregisterNotifications is null) return;

        // The screen comes first: whatever fails below, the player needs a way on. The trigger is applied at once, because a second
        // attempt in the next frame would reset it and leave the screen in the first one.
        _animator.SetBool(AnimatorHashUtils.SubmissionSuccessful, false);
        _animator.SetTrigger(AnimatorHashUtils.SubmissionError);
        _animator.Update(0);
        ChangeSubstate(Substates.Diorama);
        _submissionService.SetSubmissionState(SubmissionState.Failed);
        RefreshPreview();
        ShowFailureToast(challenge, exception);
    }

    private void ShowFailureToast(ChallengeData challenge, Exception exception)
    {
        var message = _locaDataReader.Tr("Submission_Failed", "Submission failed");

        // The backend grants a grace period, so the clock alone cannot determine whether a design is too late.
        var isRefused = exception is Error { StatusCode: (long)HttpStatusCode.BadRequest };
        var hasResult = _challengesDataReader.GetUserSubmissionForChallenge(challenge.ScheduleEventId) is { Rated: true };
        if (isRefused && (hasResult || Time.UtcNow >= challenge.VotingTimeUtc))
            _errorsService.ShowToast(message, _locaDataReader.Tr("Submission_TooLate"), showDuration: FailureToastSeconds);
        else if (FailureAdvice.IsDiskFull(exception))
            _errorsService.ShowToast(message, FailureAdvice.For(exception, _locaDataReader), showDuration: FailureToastSeconds);
        else if (_submissionDataReader.IsUnconfirmed())
            _errorsService.ShowToast(message, _locaDataReader.Tr("Submission_Unconfirmed"), exception, showDuration: FailureToastSeconds);
        else
            _errorsService.ShowToast(message, exception: exception, showDuration: FailureToastSeconds);
    }

    private void OnSubmissionCompleted(SubmissionCompletedNotification completion)
    {
        if (IsPracticeChallenge)
        {
            NotificationBuses.Application.Subscribe<TutorialFlagsUpdateNotification>(OnTutorialFlagsChanged, ref _unregisterNotifications);
            _tutorialService.FireTutorialEvent(TutorialEvent.TutorialSubmit);
            return;
        }

        _animator.SetBool(AnimatorHashUtils.SubmissionSuccessful, true);
        ScheduleResultNotification(_challengesDataReader.GetCurrentChallenge());
    }

    private void OnTutorialFlagsChanged(TutorialFlagsUpdateNotification update)
    {
        if (_tutorialDataReader.IsFlagSet(TutorialBoolFlags.SubmissionNameFinished)) _animator.SetBool(AnimatorHashUtils.SubmissionSuccessful, true);
        if (_tutorialDataReader.IsFlagSet(TutorialBoolFlags.SubmissionRewardsAccepted)) CloseDiorama();
    }

    private void ScheduleResultNotification(ChallengeData? challenge)
    {
        if (challenge is null)
        {
            _logger.Error("No challenge to schedule local notification");
            return;
        }

        var resource = challenge.ResourceRef.Get();
        if (_localNotificationService.CreateNotification() is not { } notification) return;
        var name = resource.LocaId is { } id ? _locaDataReader.Tr($"{id}_Name") : resource.Name ?? "";
        notification.Id = new LocalNotificationId(challenge.ScheduleEventId.Id);
        notification.Title = _locaDataReader.Tr("LocalNotification_ChallengeResult_Title");
        notification.Body = _locaDataReader.Tr("LocalNotification_ChallengeResult_Text", new Dictionary<string, object> { ["ChallengeName"] = name });
        notification.DeliveryTime = TimeZoneInfo.ConvertTimeFromUtc(challenge.EndVotingTimeUtc, Time.Provider.LocalTimeZone);
        _localNotificationService.ScheduleNotification(notification);
    }
}
