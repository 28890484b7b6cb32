/*
 * Drives the voting screen, while the service and its model hold the session itself. InitializeUi
 * picks up the session in whatever state it finds it, and notifications carry it on from there.
 * Choose starts the clips of both displays, records the vote and, on the last pair, sends the
 * votes. When both clips have ended, VotingChoiceDisplayAnimationFinished advances, and the
 * resulting notification redraws the screen. The service's animation flag blocks choices and
 * leaving in the meantime. A failed request for a challenge or for designs leads back to the main
 * menu.
 */
using Korvex.Engine.Animation;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Quendel.UI.UiSystem.Visual;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Challenge.Services;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.RoutingData.Data;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Meta.Voting.Data;
using Korvex.Vantor.Meta.Voting.DisplayElements;
using Korvex.Vantor.Meta.Voting.Notifications;
using Korvex.Vantor.Meta.Voting.Services;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Meta.Voting.Controllers;

/// <summary>The voting screen: shows one pair after another, takes the player's choices and sends them after the last.</summary>
public sealed class VotingSessionController : Component, IController
{
    private const string NoChoicesParameter = "NoChoices";
    private const string VotesFailedParameter = "VotesFailed";

    private static readonly ILogger _logger = LoggerProvider.Get<VotingSessionController>();
    private static readonly UiAnimation _uiAnimationOut = new("Out");

    [Authored] private Animator _animator = null!;
    [Authored] private Label _challengeNameText = null!;
    [Authored] private Label _challengeDescriptionText = null!;
    [Authored] private Label _challengeLocationText = null!;
    [Authored] private Label _headerText = null!;
    [Authored] private VotingChoiceDisplay _leftChoiceDisplay = null!;
    [Authored] private VotingChoiceDisplay _rightChoiceDisplay = null!;
    [Authored] private AnimatedButton _continueChallengeButton = null!;
    [Authored] private Label? _rewardText = null;
    [Authored] private RectTransform _stage = null!;
    [Authored] private float _hintHeight = 0;

    [Inject] private IVotingService _votingService = null!;
    [Inject] private IErrorsService _errorsService = null!;
    [Inject] private IGameAreaService _gameAreaService = null!;
    [Inject] private IChallengesService _challengesService = null!;
    [Inject] private ITutorialService _tutorialService = null!;
    [Inject] private ITutorialDataReader _tutorialDataReader = null!;
    [Inject] private IUiDirector _uiDirector = null!;
    [Inject] private IRoutineRunner _routineRunner = null!;
    [Inject] private VotingDataReader _reader = null!;
    [Inject] private ChallengesDataReader _challengesDataReader = null!;
    [Inject] private RoutingDataReader _routingDataReader = null!;
    [Inject] private LocaDataReader _loca = null!;

    private VotingTexts _texts = null!;
    private VotingChoicesRequest _choicesRequest = null!;
    private Action? _unregisterNotifications;
    private VotingChallengeRequest? _nextChallengeRequest;
    /// <summary>
    /// True when the screen opened before its challenge had arrived. It tells that challenge from
    /// the one requested for the next session, which must not start a request for designs here.
    /// </summary>
    private bool _isWaitingForChallenge;
    private bool _isLeaving;
    private bool _hasHintRoom;
    /// <summary>
    /// Lets a late failure of sending notice that the screen has been opened again since.
    /// </summary>
    private int _timesOpened;

    /// <summary>
    /// The subscriptions double as the sign of life: the delegate is null before
    /// InitializeController and after Dispose.
    /// </summary>
    private bool IsDisposed => _unregisterNotifications is null;

    private bool IsActiveState => _uiDirector.TryGetCurrentActiveState(out var state) && state is VotingSessionState;

    /// <summary>
    /// Also false when there is no current pair or one side is missing.
    /// </summary>
    private bool IsCurrentPairLoaded => _reader.GetCurrentChoice() is { LeftSubmissionData.Image: not null, RightSubmissionData.Image: not null };

    public void InitializeController(ServiceLocator services)
    {
        _texts = new VotingTexts(_reader, _loca, _challengeNameText, _challengeDescriptionText, _challengeLocationText);
        _choicesRequest = new VotingChoicesRequest(_votingService, _errorsService, _loca);
        _nextChallengeRequest = new VotingChallengeRequest(_votingService, _reader, _routineRunner, ReportFailedRequest);

        var bus = NotificationBuses.Meta;
        bus.Subscribe<VotingChallengeReceivedNotification>(OnChallengeReceived, ref _unregisterNotifications);
        bus.Subscribe<VotingChoicesReceivedNotification>(ShowSession, ref _unregisterNotifications);
        bus.Subscribe<VotingChoiceImagesLoadedNotification>(OnChoiceLoaded, ref _unregisterNotifications);
        bus.Subscribe<VotingCurrentChoiceChangedNotification>(OnCurrentChoiceChanged, ref _unregisterNotifications);
        bus.Subscribe<VotingCompletedNotification>(OnCompleted, ref _unregisterNotifications);
        bus.Subscribe<VotingStateChangedNotification>(OnStateChanged, ref _unregisterNotifications);
    }

    /// <summary>Called each time the screen opens.</summary>
    public void InitializeUi()
    {
        _timesOpened++;
        // The component outlives a visit; with the flag still up, SwitchToMainMenu would return
        // without switching.
        _isLeaving = false;
        ResetAnimator();
        ReserveHintRoom(_tutorialDataReader.IsFlagSet(TutorialBoolFlags.InVotingTutorialSession));
        _leftChoiceDisplay.Reset();
        _rightChoiceDisplay.Reset();
        _texts.Clear();
        _headerText.Text = "...";

        var state = _reader.GetVotingState();
        _logger.Debug("Initializing Voting Session, started in Voting State {0}", state);
        // In these states nothing can be shown yet, and OnStateChanged goes on when the challenge
        // arrives or fails.
        _isWaitingForChallenge = state is VotingState.None or VotingState.ChallengeRequested;
        switch (state)
        {
            case VotingState.None or VotingState.ChallengeRequested:
                break;
            case VotingState.ChallengeRequestError:
                _logger.Error("Challenge could not been received! Jumping back to main menu.");
                // Has no effect while the opening transition still runs; the wait at the end of
                // this method covers that case.
                ForceLeave();
                break;
            case VotingState.ChallengeReceived:
                _texts.ShowChallenge();
                _choicesRequest.Start();
                break;
            // The request is already running, and its notification calls ShowSession.
            case VotingState.ChoicesRequested:
                _texts.ShowChallenge();
                break;
            case VotingState.ChoicesRequestError:
                _logger.Error("Choices could not been received. Jumping back to main menu.");
                ForceLeave();
                break;
            // Relies on the order of the enum, from 6 to 12. A session left halfway continues at
            // its current pair.
            case >= VotingState.ChoicesReceived and <= VotingState.VotesSubmissionError:
                ShowSession();
                break;
            default:
                _logger.Error("Handling for VotingState {0} unknown!", state);
                break;
        }

        // Leaving the screen raises this flag and does not lower it. Without this call the next
        // visit would refuse choices and could not be left.
        _votingService.SetVotingAnimationPlaying(false);
        // Offered only while the run that the player came from is still open.
        _continueChallengeButton.Owner.SetActive(FindRunToReturnTo() is not null);
        // The check for disposal ends the wait when the screen goes away before it becomes active.
        _routineRunner.InvokeWhen(() => IsDisposed || IsActiveState, LeaveIfFailed);
    }

    public void SelectLeft() => Choose(VotingChoice.Left);

    public void SelectEqual() => Choose(VotingChoice.Equal);

    public void SelectRight() => Choose(VotingChoice.Right);

    /// <summary>Raised by each of the two displays.</summary>
    public void VotingChoiceDisplayAnimationFinished()
    {
        // A clip can still report its end after the screen has been disposed.
        if (IsDisposed) return;
        _votingService.SetVotingAnimationPlaying(false);
        // When the left clip ends first, the right flag is still up and the method returns. The
        // end of the right clip then finds both flags down, so the pair advances once.
        if (_leftChoiceDisplay.SelectionAnimationIsPlaying || _rightChoiceDisplay.SelectionAnimationIsPlaying)
        {
            _logger.Debug("Voting animation is finished. Waiting for other animation.");
            return;
        }

        _logger.Debug("Both Voting animations are finished. Advancing to next Choice.");
        _votingService.AdvanceToNextChoice();
    }

    /// <summary>False while a selection animation is playing.</summary>
    public bool CanLeave()
    {
        // The flag is also up while the screen is closing, so a second press is refused too.
        if (!_reader.IsVotingAnimationPlaying()) return true;
        _logger.Warn("Voting Animation is currently playing. Ignoring switch to mainmenu.");
        return false;
    }

    public void BackToMainMenu()
    {
        if (CanLeave()) SwitchToMainMenu();
    }

    public void FinishVotingBackToMainMenu()
    {
        if (!CanLeave()) return;
        _tutorialService.FireTutorialEvent(TutorialEvent.ExitVoting);
        SwitchToMainMenu();
    }

    /// <summary>Returns to the challenge for which the player lacked tickets.</summary>
    public void FinishVotingBackToChallenge()
    {
        if (!CanLeave()) return;
        // The run may have closed since the button was shown; the player then goes to the main
        // menu instead.
        if (FindRunToReturnTo() is not { } challenge)
        {
            FinishVotingBackToMainMenu();
            return;
        }

        // Set before the load starts, so that the choice is in place when the context comes up.
        _challengesService.SetCurrentChallenge(challenge);
        TaskRunner.Start(_gameAreaService.LoadContext(GameArea.Core, ""));
    }

    public void Dispose()
    {
        _unregisterNotifications?.Invoke();
        // Marks the screen as disposed, and keeps a second call, as from OnDestroyed, from
        // unregistering again.
        _unregisterNotifications = null;
        _nextChallengeRequest?.Dispose();
    }

    protected override void OnDestroyed() => Dispose();

    private ChallengeData? FindRunToReturnTo() =>
        _routingDataReader.GetTicketsEarnedReturnToChallenge() is { } left ? _challengesDataReader.FindOpenRun(left) : null;

    /// <summary>Keeps the pictures below the tutorial's hint.</summary>
    private void ReserveHintRoom(bool isReserved)
    {
        // The change is relative to the current layout, so applying it twice would shift the stage
        // twice.
        if (isReserved == _hasHintRoom) return;
        _hasHintRoom = isReserved;
        // With a hint height of 100, the stage becomes 100 lower in height and moves down by 50.
        // With a centred pivot its bottom edge stays and its top edge drops by 100. Releasing the
        // room applies the same change with the opposite sign.
        var change = new Vector2(0, isReserved ? _hintHeight : -_hintHeight);
        _stage.SizeDelta -= change;
        _stage.AnchoredPosition -= change / 2;
    }

    private void OnStateChanged()
    {
        switch (_reader.GetVotingState())
        {
            // Must stand before the next case, which matches the same state. The awaited request
            // may be the tab's, which shows no toast of its own, so the toast is shown here.
            case VotingState.ChallengeRequestError when _isWaitingForChallenge:
                _isWaitingForChallenge = false;
                _choicesRequest.ShowOfflineToast();
                ForceLeave();
                break;
            // No toast here: the failed request for designs or for the next challenge reports
            // itself.
            case VotingState.ChallengeRequestError or VotingState.ChoicesRequestError:
                ForceLeave();
                break;
            case VotingState.ChallengeReceived when _isWaitingForChallenge:
                _isWaitingForChallenge = false;
                _choicesRequest.Start();
                break;
            case VotingState.VotingComplete:
                _tutorialService.FireTutorialEvent(TutorialEvent.VoteComplete);
                break;
        }
    }

    private void OnChallengeReceived()
    {
        ResetAnimator();
        _texts.ShowChallenge();
    }

    private void OnChoiceLoaded(VotingChoiceImagesLoadedNotification loaded)
    {
        // Pairs load one after another. A later pair needs no redraw now, because it is drawn when
        // its turn comes.
        if (loaded.LoadedChoiceIndex == _reader.GetCurrentChoiceIndex()) ShowCurrentPair();
    }

    private void OnCurrentChoiceChanged()
    {
        ShowHeader();
        // The new pair may still be loading; it is then drawn without pictures and again by
        // OnChoiceLoaded.
        ShowCurrentPair();
    }

    private void OnCompleted()
    {
        ShowHeader();
        // Comes after the header, because the request discards the session whose counts the header
        // shows.
        _nextChallengeRequest?.Start();
    }

    private void ResetAnimator()
    {
        _animator.SetBool(AnimatorHashUtils.VotingSubmissionsLoaded, false);
        _animator.SetBool(AnimatorHashUtils.VotingSessionCompleted, false);
        _animator.SetBool(NoChoicesParameter, false);
        // A trigger that no transition has consumed stays set and would fire at the next opening.
        _animator.ResetTrigger(AnimatorHashUtils.VotingSubmissionSelected);
    }

    private void ShowSession()
    {
        _texts.ShowChallenge();
        ShowHeader();
        // Without pairs the header reads 0/0 and the animator gets its own parameter; drawing a
        // pair would only log an error.
        var hasPairs = _reader.GetNeededChoiceCount() > 0;
        if (hasPairs) ShowCurrentPair();
        _animator.SetBool(NoChoicesParameter, !hasPairs);
    }

    /// <summary>
    /// The index starts at 0 and moves on after a vote, so it equals the votes cast: 2/5 on the
    /// third of five pairs and 5/5 after the last.
    /// </summary>
    private void ShowHeader() => _headerText.Text = _loca.Tr("Voting_Header", "{cast}/{total} votes", new Dictionary<string, object>
    {
        ["cast"] = _reader.GetCurrentChoiceIndex(),
        ["total"] = _reader.GetNeededChoiceCount(),
    });

    private void ShowCurrentPair()
    {
        if (_reader.GetCurrentChoice() is not { } pair)
        {
            _logger.Error("No Current Choice to update informations!");
            return;
        }

        // Both sides depend on the whole pair, so one picture does not appear before the other.
        _leftChoiceDisplay.UpdateInformations(pair.LeftSubmissionData, IsCurrentPairLoaded);
        _rightChoiceDisplay.UpdateInformations(pair.RightSubmissionData, IsCurrentPairLoaded);
        _animator.SetBool(AnimatorHashUtils.VotingSubmissionsLoaded, IsCurrentPairLoaded);
    }

    private void Choose(VotingChoice choice)
    {
        if (_reader.IsVotingAnimationPlaying())
        {
            _logger.Warn("Choice already made! Voting Animation is playing. Ignoring new choice.");
            return;
        }

        var state = _reader.GetVotingState();
        // Loading is accepted too, because the current pair can be ready while later ones are
        // still on their way. The check of the current pair's images below decides.
        if (state is not (VotingState.ChoiceDataLoading or VotingState.ChoiceDataLoadedWaitingForChoice))
        {
            _logger.Error("Must be in Voting State ChoiceImagesLoadedWaitingForChoice or ChoiceImagesLoading for making a choice: {0}", state);
            return;
        }

        if (!IsCurrentPairLoaded) return;

        // Left gives true here and false on the right display; Equal gives null on both.
        _leftChoiceDisplay.SelectionWasMade(choice == VotingChoice.Equal ? null : choice == VotingChoice.Left);
        _rightChoiceDisplay.SelectionWasMade(choice == VotingChoice.Equal ? null : choice == VotingChoice.Right);
        // Must precede SendVotes, or the last choice would be missing from the votes sent.
        _votingService.Vote(choice);
        // The index has not moved yet, so the last of five pairs has index 4.
        var isLast = _reader.GetCurrentChoiceIndex() >= _reader.GetNeededChoiceCount() - 1;
        if (isLast) SendVotes();

        _votingService.SetVotingAnimationPlaying(true);
        _animator.SetBool(AnimatorHashUtils.VotingSessionCompleted, isLast);
        _animator.SetBool(AnimatorHashUtils.VotingSubmissionsLoaded, false);
        _animator.SetTrigger(AnimatorHashUtils.VotingSubmissionSelected);
    }

    private void SendVotes()
    {
        _logger.Debug("Voting is completed. Sending to backend.");
        _rewardText?.Text = VotingTexts.TicketReward;
        // Captured now, to be compared with the counter when the request fails.
        var opening = _timesOpened;
        TaskRunner.Start(_votingService.SendVoting(), onException: exception =>
        {
            _logger.Error(exception, "Voting Failed");
            // Shown even if the player has left the screen meanwhile, unlike the change to the
            // panel below.
            _errorsService.ShowToast(_loca.Tr("Voting_SendFailed", "Sending Voting failed"), FailureAdvice.For(exception, _loca), exception);
            // The animator is touched only if the component still exists, has not been opened
            // again and is not closing.
            var isFinishPanelShown = !IsMissing(this) && opening == _timesOpened && !_isLeaving;
            if (isFinishPanelShown) _animator.SetBool(VotesFailedParameter, true);
        });
    }

    private void ReportFailedRequest(Exception exception) => _errorsService.ShowToast(
        _loca.Tr("Voting_ChallengeFailed", "Requesting challenge to vote on failed. Retrying in 10 seconds."), exception: exception);

    private void ForceLeave()
    {
        // Switching from another state would pull the player out of a screen that has nothing to
        // do with voting.
        if (IsActiveState) SwitchToMainMenu();
    }

    /// <summary>A request can fail during the opening transition, when the screen is not the active state yet and cannot leave.</summary>
    private void LeaveIfFailed()
    {
        // The wait also ends on disposal, so that is checked before anything else.
        if (!IsDisposed && _reader.GetVotingState() is (VotingState.ChallengeRequestError or VotingState.ChoicesRequestError)) ForceLeave();
    }

    private void SwitchToMainMenu()
    {
        // Blocks choices and further attempts to leave during the transition; the next
        // InitializeUi lowers the flag.
        _votingService.SetVotingAnimationPlaying(true);
        // An error state is published again by the tab's own request, while this screen is still closing.
        if (_isLeaving) return;
        _isLeaving = true;
        // A challenge that arrives during the transition then no longer starts a request for
        // designs.
        _isWaitingForChallenge = false;
        TaskRunner.Start(_uiDirector.SwitchAllStates<MainMenuState>(
            new MainMenuStatePopulationParams(), UiTransitionTiming.Simultaneously, UiTransitionSorting.Below, MainMenuState.Substates.Voting,
            _uiAnimationOut));
    }
}
