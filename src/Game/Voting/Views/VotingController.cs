/*
 * Keeps a challenge ready on the tab and leads into the session screen. Initialization subscribes
 * to notifications and starts the first request; a received challenge fills the texts at once and
 * the picture when it has loaded. When the menu opens or the viewable challenges change, a run
 * that has closed or has no pairs is replaced, unless a session is open. The button switches the
 * screen first and requests the designs after the switch, but repeats a failed request for designs
 * beforehand.
 */
using Korvex.Engine.Animation;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Quendel.UI.UiSystem.Visual;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Meta.Challenges.Notifications;
using Korvex.Vantor.Meta.Challenges.Utils;
using Korvex.Vantor.Meta.MainSidePanel;
using Korvex.Vantor.Meta.Voting.Data;
using Korvex.Vantor.Meta.Voting.Notifications;
using Korvex.Vantor.Meta.Voting.Services;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Meta.Voting.Controllers;

/// <summary>The voting tab: keeps a challenge ready to vote on, presents it and opens the session screen.</summary>
public sealed class VotingController : SidePanelEntryController
{
    private static readonly ILogger _logger = LoggerProvider.Get<VotingController>();
    private static readonly UiAnimation _uiAnimationOut = new("Out");

    [Authored] private Label _challengeNameText = null!;
    [Authored] private Label _challengeDescriptionText = null!;
    [Authored] private Label _challengeLocationText = null!;
    [Authored] private Label _rewardText = null!;
    [Authored] private Animator? _challengeViewAnimator = null;
    [Authored] private RawImage _challengeImage = null!;

    [Inject] private IVotingService _votingService = null!;
    [Inject] private ITutorialService _tutorialService = null!;
    [Inject] private IUiDirector _uiDirector = null!;
    [Inject] private IRoutineRunner _routineRunner = null!;
    [Inject] private ITutorialDataReader _tutorialDataReader = null!;
    [Inject] private VotingDataReader _reader = null!;
    [Inject] private ChallengesDataReader _challenges = null!;
    [Inject] private IErrorsService _errorsService = null!;
    [Inject] private LocaDataReader _loca = null!;

    private VotingTexts _texts = null!;
    private VotingChoicesRequest _choicesRequest = null!;
    private Action? _unregisterNotifications;
    private VotingChallengeRequest? _challengeRequest;
    /// <summary>
    /// True between initialization and disposal. Callbacks that arrive outside that time check it
    /// and do nothing.
    /// </summary>
    private bool _initialized;
    /// <summary>
    /// Raised by the button and lowered when the main menu opens, so that the challenge is not
    /// replaced under a running session.
    /// </summary>
    private bool _isInSession;

    private ChallengeResource? CurrentChallenge => _reader.GetCurrentChallengeResourceRef()?.GetNull();

    private bool HasChoicesRequestFailed => _reader.GetVotingState() == VotingState.ChoicesRequestError;

    /// <summary>Called each time the main menu opens.</summary>
    public void InitializeUi()
    {
        // Lowered before the check below, which returns early during a session.
        _isInSession = false;
        // While the list is empty, a picked run would look closed and be replaced without need.
        if (_initialized && _challenges.GetViewableChallenges().Count > 0) ReplaceUselessRun();
        RefreshLoadedState();
    }

    /// <summary>Called by the tab's button.</summary>
    public void SwitchToVotingUiState()
    {
        _isInSession = true;
        _votingService.StartVoting();
        ClearScrollDirection();

        // Retries before the switch: the screen closes at once when it opens in an error state.
        if (HasChoicesRequestFailed) _choicesRequest.Start();

        var substate = _tutorialDataReader.IsFlagSet(TutorialBoolFlags.InVotingTutorialSession)
            ? VotingSessionState.Substates.Tutorial
            : VotingSessionState.Substates.Default;
        TaskRunner.Start(
            _uiDirector.SwitchAllStates<VotingSessionState>(
                new VotingSessionStatePopulationParams(), UiTransitionTiming.Simultaneously, UiTransitionSorting.Below, substate, _uiAnimationOut),
            _ => OnSessionOpened());
    }

    protected override void InitializeSidePanelController(ServiceLocator services)
    {
        _texts = new VotingTexts(_reader, _loca, _challengeNameText, _challengeDescriptionText, _challengeLocationText);
        _choicesRequest = new VotingChoicesRequest(_votingService, _errorsService, _loca);
        // No failure callback is passed, so the tab repeats failed requests without a toast.
        _challengeRequest = new VotingChallengeRequest(_votingService, _reader, _routineRunner);

        NotificationBuses.Meta.Subscribe<VotingChallengeRequestedNotification>(RefreshLoadedState, ref _unregisterNotifications);
        NotificationBuses.Meta.Subscribe<VotingChallengeReceivedNotification>(OnChallengeReceived, ref _unregisterNotifications);
        NotificationBuses.Meta.Subscribe<ViewableChallengesUpdatedNotification>(ReplaceUselessRun, ref _unregisterNotifications);
        // Has to precede ShowPicture, because RefreshLoadedState does nothing until the flag is
        // up.
        _initialized = true;
        _rewardText.Text = "+" + VotingTexts.TicketReward;
        ShowPicture(null);
        // Started last, when the subscriptions can already receive its notifications.
        _challengeRequest.Start();
    }

    protected override void DisposeSidePanelController()
    {
        // A picture or a screen switch that finishes later then finds the tab closed.
        _initialized = false;
        _unregisterNotifications?.Invoke();
        _unregisterNotifications = null;
        _challengeRequest?.Dispose();
    }

    // Hiding the tab resets its animators.
    protected override void OnEnabled() => RefreshLoadedState();

    /// <summary>
    /// Votes on a run that has ended would not count, not even those of an interrupted session, and a session without pairs earns no tickets.
    /// </summary>
    private void ReplaceUselessRun()
    {
        if (_isInSession) return;
        if (_reader.GetCurrentScheduleEventId() is not { } picked) return;
        // Relies on the order of the enum: from ChoicesReceived (6) on, a count of 0 means that no
        // pairs could be built. Before that, as in ChoicesRequested (4), it only means that they
        // have not arrived.
        var hasNoPairs = _reader.GetVotingState() >= VotingState.ChoicesReceived && _reader.GetNeededChoiceCount() == 0;
        var isOpen = _challenges.GetViewableChallengesForPhase(ChallengePhase.Voting).Any(run => run.ScheduleEventId == picked);
        if (hasNoPairs || !isOpen) _challengeRequest?.Start();
    }

    private void OnSessionOpened()
    {
        // A request that failed during the switch has been reported, and the screen is closing again.
        if (!_initialized || HasChoicesRequestFailed) return;
        // The tutorial event waits for the designs, so a failed request does not start the
        // tutorial's voting part.
        _choicesRequest.Start(() => _tutorialService.FireTutorialEvent(TutorialEvent.StartVoting));
    }

    private void OnChallengeReceived()
    {
        if (_texts.ShowChallenge() is not { } challenge) return;
        _logger.Debug("Voting Challenge Received: {0}", challenge.Name);
        // Removes the previous challenge's picture, which would otherwise stand beside the new
        // name until the load ends.
        ShowPicture(null);
        TaskRunner.Start(ChallengeImageUtils.LoadChallengeSpriteAsync(challenge), picture =>
        {
            // The load may outlast the tab or the challenge; a late picture for another challenge
            // is dropped.
            if (_initialized && challenge == CurrentChallenge) ShowPicture(picture);
        });
    }

    private void ShowPicture(Sprite? picture)
    {
        // The texture is set first, because RefreshLoadedState derives the loaded state from it.
        _challengeImage.Texture = picture?.Texture;
        RefreshLoadedState();
    }

    private void RefreshLoadedState()
    {
        if (!_initialized || _challengeViewAnimator is null) return;
        var hasChallenge = CurrentChallenge is not null;
        _challengeViewAnimator.SetBool(AnimatorHashUtils.VotingMainChallengeLoaded, hasChallenge);
        // The texts can be shown before the picture, so the content counts as loaded only when
        // both are there.
        _challengeViewAnimator.SetBool(AnimatorHashUtils.ContentLoaded, hasChallenge && _challengeImage.Texture is not null);
    }
}
