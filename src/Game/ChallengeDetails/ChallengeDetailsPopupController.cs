using Korvex.Engine.Devices;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Challenge.Services;
using Korvex.Vantor.Global.RoutingData.Data;
using Korvex.Vantor.Global.RoutingData.Notifications;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.Footer;
using Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.Header;
using Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.RewardDisplay;
using Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.TasksDisplay;
using Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.TopSubmissionDisplay;
using Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.UserSubmissionDisplay;
using Korvex.Vantor.Meta.Challenges.Notifications;
using Korvex.Vantor.Meta.Voting.Services;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.TextureCaching;
using Nimbral.Common.Scheduling.Model;
using InboxScreen = Korvex.Quendel.UI.UiSystem.UiElements.MessageInbox;

namespace Korvex.Vantor.Meta.Challenges.DetailsPopup.Controllers;

/// <summary>
/// Shows the challenge selected in the routing data, with the parts that suit its phase, and lets the player enter it.
/// </summary>
public sealed class ChallengeDetailsPopupController : Component, IController
{
    /// <summary>The popup's animation, with some time to spare.</summary>
    private const float SecondsToOpen = 0.6f;

    private static readonly ILogger _logger = LoggerProvider.Get<ChallengeDetailsPopupController>();

    [Authored] private ChallengeDetailsPopupHeader _header = null!;
    [Authored] private ChallengeTaskDisplay _taskDisplay = null!;
    [Authored] private ChallengeRewardDisplay _rewardDisplay = null!;
    [Authored] private ChallengeDetailsPopupFooter _footer = null!;
    [Authored] private SubmissionDisplay _submissionDisplay = null!;
    [Authored] private TopSubmissionDisplay _topSubmissionDisplay = null!;
    [Authored] private ScrollView _archivedChallengeScrollRect = null!;

    [Inject] private IChallengesService _challengesService = null!;
    [Inject] private IGameAreaService _gameAreaService = null!;
    [Inject] private ITutorialService _tutorialService = null!;
    [Inject] private IVotingService _votingService = null!;
    [Inject] private ITextureCache _textureCache = null!;
    [Inject] private ChallengesDataReader _challengesDataReader = null!;
    [Inject] private RoutingDataReader _routingDataReader = null!;
    [Inject] private IUiDirector _uiDirector = null!;

    private ChallengeData? _challengeData;
    private ChallengePhase _shownPhase;
    private Action? _unsubscribe;

    public void InitializeController(ServiceLocator services)
    {
        _rewardDisplay.Init();
        DisplayTarget();
        NotificationBuses.Application.Subscribe<ChallengePopupTargetChangedNotification>(DisplayTarget, ref _unsubscribe);
        NotificationBuses.Meta.Subscribe<ViewableChallengesUpdatedNotification>(OnScheduleFetched, ref _unsubscribe);
        TaskRunner.Start(SaveStartupProfile());
    }

    public void DisplayChallenge(ChallengeData? challenge)
    {
        if (challenge is null)
        {
            _logger.Error("Could not display challenge, did not find data data");
            return;
        }

        _challengeData = challenge;
        _shownPhase = challenge.ChallengePhase;
        var resource = challenge.ResourceRef.Get();
        _header.ShowChallengeHeader(resource, challenge);
        _footer.ShowChallengeFooter(challenge);
        if (_shownPhase is not (ChallengePhase.Submission or ChallengePhase.Voting or ChallengePhase.Finished)) return;

        if (_shownPhase == ChallengePhase.Submission)
        {
            _taskDisplay.ShowChallengeTasks(resource);
            _submissionDisplay.Hide();
        }
        else
        {
            _taskDisplay.Hide();
            _submissionDisplay.ShowSubmission(challenge, _textureCache);
        }

        _archivedChallengeScrollRect.Enabled = _shownPhase == ChallengePhase.Finished;
        if (_shownPhase == ChallengePhase.Finished)
        {
            _rewardDisplay.Hide();
            RequestTopSubmissions();
        }
        else
        {
            _rewardDisplay.ShowChallengeRewards(resource);
            _topSubmissionDisplay.Hide();
        }
    }

    /// <summary>Also called by the button that a failed request shows.</summary>
    public void RequestTopSubmissions()
    {
        if (_challengeData is not { } challenge) return;
        _topSubmissionDisplay.ShowEmpty();
        TaskRunner.Start(
            _challengesService.GetTopSubmissionsForChallenge(challenge.ScheduleEventId, challenge.ResourceRef),
            () =>
            {
                if (IsShowing(challenge))
                    _topSubmissionDisplay.ShowTopSubmissions(_challengesDataReader.GetTopSubmissionsForChallenge(challenge.ScheduleEventId) ?? [], _textureCache);
            },
            _ =>
            {
                if (IsShowing(challenge)) _topSubmissionDisplay.ShowFailure();
            });
    }

    /// <summary>Called by the footer's button.</summary>
    public void EnterChallenge()
    {
        if (_challengeData is null) return;
        _tutorialService.FireTutorialEvent(TutorialEvent.EnterChallenge);
        _challengesService.SetCurrentChallenge(_challengeData);
        TaskRunner.Start(_gameAreaService.LoadContext(GameArea.Core, ""));
    }

    /// <summary>Called by the footer's button while the challenge is voted on.</summary>
    public void OpenVotingTab()
    {
        if (_challengeData is { ChallengePhase: ChallengePhase.Voting } run) _votingService.SelectRunToVoteOn(run);
        if (_uiDirector.TryGetState<ChallengeDetailsState>(out var popup)) popup.OpenVotingTab();
    }

    /// <summary>Called by the footer's button.</summary>
    public void OpenResult()
    {
        if (_challengeData is { } challenge) TaskRunner.Start(OpenResult(challenge.ScheduleEventId));
    }

    /// <summary>Called by the close button and by a click outside the card.</summary>
    public void OnClose() => TaskRunner.Start(_uiDirector.RemoveActiveState(), () =>
    {
        _tutorialService.FireTutorialEvent(TutorialEvent.WillCancelChallengeSelect);
        _tutorialService.FireTutorialEvent(TutorialEvent.CanceledChallengeSelect);
    });

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    // The home screen advances phases in place; an open popup would go on offering a challenge that has closed.
    protected override void OnUpdate()
    {
        if (_challengeData is not null && _challengeData.ChallengePhase != _shownPhase) DisplayChallenge(_challengeData);
    }

    protected override void OnDestroyed() => Dispose();

    /// <summary>The next click may enter the challenge.</summary>
    private static async Task SaveStartupProfile()
    {
        await SecondsToOpen;
        StartupProfile.Save();
    }

    /// <summary>The popup closes first, because it would keep the inbox above the counters that the prizes raise.</summary>
    private async Task OpenResult(ScheduleEventId run)
    {
        await _uiDirector.RemoveActiveState();
        if (_uiDirector.TryGetState<MainMenuState>(out var menu)) menu.Inbox?.ResultToOpen = run;
        await _uiDirector.ShowElement<InboxScreen>();
    }

    private bool IsShowing(ChallengeData challenge) =>
        !IsDestroyed && _challengeData?.ScheduleEventId == challenge.ScheduleEventId && _challengeData.ResourceRef == challenge.ResourceRef;

    // A fetch replaces all records, and only the new ones follow the clock.
    private void OnScheduleFetched() => _challengeData = _challengesDataReader.GetViewableChallenges().FirstOrDefault(IsShowing) ?? _challengeData;

    private void DisplayTarget() => DisplayChallenge(_routingDataReader.GetChallengePopupTarget());
}
