/*
 * Fills three challenge lists and keeps them in step with the clock, the data notifications and
 * the tutorial flags. InitializeController subscribes, then runs UpdateChallengesUi, the central
 * pass: it updates the phases, rebuilds the lists and the sections around them, and starts the
 * delayed rating and the wait for the next phase change. When that wait ends, RefreshAt runs the
 * same pass again, which begins the next wait. OnUpdate works beside this, starting outdated
 * requests and applying list changes that need existing cards. The waits live in three routine
 * handles, which Dispose stops together with the subscriptions.
 */
using System.Collections;
using Korvex.Engine.Animation;
using Korvex.Engine.Input;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Challenge.Services;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.RoutingData.Services;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Meta.Challenges.Comparers;
using Korvex.Vantor.Meta.Challenges.Config;
using Korvex.Vantor.Meta.Challenges.DisplayElements;
using Korvex.Vantor.Meta.Challenges.Notifications;
using Korvex.Vantor.Meta.MainSidePanel;
using Nimbral.Common.Scheduling.Model;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Meta.Challenges.Controllers;

/// <summary>
/// The home tab: lists the challenges by phase, follows the clock, and requests ratings for the player's finished designs.
/// </summary>
public sealed class HomeController : Component, IController
{
    private const float RatingDelaySeconds = 6;
    private const float ToastSeconds = 5;
    private const float RetrySeconds = 60;

    /// <summary>A margin that ensures the phase has changed when the routine resumes.</summary>
    private const double RefreshMarginSeconds = 1;

    [Authored] private Animator _animator = null!;
    [Authored] private ChallengeDisplayList _submissionChallengeDisplayList = null!;
    [Authored] private ChallengeDisplayList _votingChallengeDisplayList = null!;
    [Authored] private ChallengeDisplayList _archivedChallengeDisplayList = null!;
    [Authored] private SceneObject _votingSection = null!;
    [Authored] private HomeSectionsView _sections = null!;
    [Authored] private List<SceneObject> _deactivateInReleaseBuilds = [];

    [Inject] private IChallengesService _challengesService = null!;
    [Inject] private IErrorsService _errorsService = null!;
    [Inject] private IRoutingService _routingService = null!;
    [Inject] private ITutorialService _tutorialService = null!;
    [Inject] private IRoutineRunner _routineRunner = null!;
    [Inject] private IUiDirector _uiDirector = null!;
    [Inject] private ChallengesDataReader _challengesDataReader = null!;
    [Inject] private ITutorialDataReader _tutorialDataReader = null!;
    [Inject] private IConfigDataReader _configs = null!;
    [Inject] private ChallengeRequests _requests = null!;
    [Inject(Optional = true)] private IDevConsoleService? _devConsole;

    private ChallengesGlobalConfig _config = null!;
    private ChallengeDataNextPhaseChangeTimeComparer _comparer = null!;
    /// <summary>
    /// Collects the undo action of each subscription made in InitializeController, so that Dispose
    /// can end them with a single call.
    /// </summary>
    private Action? _unsubscribe;
    /// <summary>
    /// Null while no refresh is waiting. RefreshAt clears it itself once its time has come.
    /// </summary>
    private RoutineHandle? _refreshRoutine;
    private RoutineHandle? _pendingRating;
    private RoutineHandle? _retry;
    /// <summary>
    /// Replaced as a whole by each completed update, never changed in place, so a rating that is
    /// already running keeps the list it was given.
    /// </summary>
    private List<ChallengeData> _challengesToRate = [];
    private bool _isSubmissionListLocked;
    private bool _isChoosingFirstChallenge;
    /// <summary>
    /// A pending request to scroll to the last card. It stays set until OnUpdate finds cards in the
    /// list.
    /// </summary>
    private bool _showsLastChallenge;

    public static ILogger Logger { get; } = LoggerProvider.Get<HomeController>();

    public void InitializeController(ServiceLocator services)
    {
        _config = _configs.GetGlobalConfig<ChallengesGlobalConfig>();
        // Sorted needs the comparer, so it has to exist before the first UpdateChallengesUi at the
        // end of this method.
        _comparer = new ChallengeDataNextPhaseChangeTimeComparer();
        _devConsole?.RegisterObject(this);

        NotificationBuses.Meta.Subscribe<MainSubstateWillChangeNotification>(OnSubstateWillChange, ref _unsubscribe);
        NotificationBuses.Meta.Subscribe<ViewableChallengesUpdatedNotification>(UpdateChallengesUi, ref _unsubscribe);
        NotificationBuses.Meta.Subscribe<UserSubmissionsUpdatedNotification>(UpdateChallengesUi, ref _unsubscribe);
        NotificationBuses.Application.Subscribe<TutorialFlagsUpdateNotification>(OnTutorialFlagsChanged, ref _unsubscribe);
        _requests.Changed += OnRequestsChanged;
        _unsubscribe += () => _requests.Changed -= OnRequestsChanged;
        // Covers requests that had failed before the handler above was attached.
        ScheduleRetry();

        // The lists keep their items until they are first shown, so the rating does not depend on which tab is open.
        UpdateChallengesUi();
    }

    public void OnChallengeClicked(ChallengeData challengeData)
    {
        // The population params below carry no challenge, so the target has to be set here before
        // the popup's state is added.
        _routingService.SetChallengePopupTarget(challengeData);
        _tutorialService.FireTutorialEvent(TutorialEvent.WillOpenChallengePopup);
        // Read after the event above has been fired, so a flag that the event changes already
        // counts for the substate.
        var substate = _tutorialDataReader.IsFlagSet(TutorialBoolFlags.GotoChallengeTutorial)
            ? ChallengeDetailsState.Substates.Tutorial
            : ChallengeDetailsState.Substates.Default;
        TaskRunner.Start(
            _uiDirector.AddState<ChallengeDetailsState>(new ChallengeDetailsStatePopulationParams(), substate),
            _ => _tutorialService.FireTutorialEvent(TutorialEvent.OpenedChallengePopup));
    }

    /// <summary>Called by the button that a failed request shows.</summary>
    public void Retry() => _requests.Start();

    /// <summary>
    /// Can be called repeatedly: after the first call the delegate and the handles are null and
    /// nothing is left to stop. A rating that is still in its delay is dropped, not run early.
    /// </summary>
    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
        Stop(ref _refreshRoutine);
        Stop(ref _pendingRating);
        Stop(ref _retry);
    }

    protected override void OnCreated()
    {
        if (!Environment.IsReleaseBuild) return;
        foreach (var target in _deactivateInReleaseBuilds) target.SetActive(false);
    }

    protected override void OnUpdate()
    {
        // Runs every frame, so the IsLoading check is what keeps an outdated state from starting
        // another request on top of a running one.
        if (_requests is { IsLoading: false, IsOutdated: true }) _requests.Start();

        // A list that is disabled before it has created its cards would stay empty.
        var hasCards = _submissionChallengeDisplayList.VisibleViews.Count > 0;
        // A locked list without cards stays enabled for now and is disabled in the first frame
        // that finds cards in it.
        _submissionChallengeDisplayList.Enabled = !_isSubmissionListLocked || !hasCards;
        // Returns before the flag is cleared, so a scroll requested while the list has no cards is
        // tried again each frame. With five items it then scrolls to index 4.
        if (!_showsLastChallenge || !hasCards) return;
        _showsLastChallenge = false;
        _submissionChallengeDisplayList.ScrollTo(_submissionChallengeDisplayList.Count - 1);
    }

    protected override void OnDestroyed() => Dispose();

    private void UpdateChallengesUi()
    {
        Logger.Debug("Updating Challenges Ui");
        // Has to precede the reads below, because they select the challenges by phase.
        _challengesService.UpdateChallengePhases();
        // A single undefined phase ends the whole pass: no list is changed, and neither a rating
        // nor a new refresh is scheduled.
        if (_challengesDataReader.GetViewableChallenges().FirstOrDefault(static challenge => !Enum.IsDefined(challenge.ChallengePhase)) is { } odd)
        {
            Logger.Error("Unknown ChallengePhase: {0}", odd.ChallengePhase);
            return;
        }

        // Debug challenges come first, unsorted and unfiltered. Behind them follow the runs in
        // submission that still take a design, in the comparer's order.
        List<ChallengeData> open = [.. _challengesDataReader.GetDebugChallenges(), .. Sorted(ChallengePhase.Submission).Where(_challengesDataReader.TakesDesign)];
        var voting = Sorted(ChallengePhase.Voting);
        var finished = Sorted(ChallengePhase.Finished);
        Logger.Debug("Got {0} Submission Challenges, {1} Voting Challenges and {2} Archived Challenges.", open.Count, voting.Count, finished.Count);

        Show(_submissionChallengeDisplayList, open);
        Show(_votingChallengeDisplayList, voting);
        _votingSection.SetActive(voting.Count > 0);
        Show(_archivedChallengeDisplayList, finished);
        // Uses the counts of all three lists, so it has to follow the Show calls above.
        UpdateSections();

        // Wider than the archive list above, which gets the Finished phase alone: challenges in
        // FinishedNotVisible are rated too.
        _challengesToRate = [.. _challengesDataReader.GetViewableChallenges()
            .Where(static challenge => challenge.ChallengePhase is ChallengePhase.Finished or ChallengePhase.FinishedNotVisible)];
        // A waiting rating is kept, not restarted. Updates at 0, 2 and 5 seconds lead to one
        // rating at 6 seconds with the list from second 5; an update at 7 seconds starts a new
        // delay.
        _pendingRating ??= _routineRunner.StartRoutine(DelayedRateUnratedChallenges());
        ScheduleRefresh();
    }

    private List<ChallengeData> Sorted(ChallengePhase phase) => [.. _challengesDataReader.GetViewableChallengesForPhase(phase).Order(_comparer)];

    private void Show(ChallengeDisplayList list, List<ChallengeData> challenges)
    {
        var items = challenges.ConvertAll(challenge => new ChallengeDisplayData(challenge, OnChallengeClicked));
        // Compares the run ids in order, so going from A, B to B, A is a change, while new details
        // of the same runs are not.
        var hasChanged = !Runs(list.Data).SequenceEqual(Runs(items));

        // The player may be about to click a card that now makes room for another.
        if (hasChanged && EventSystem.Current.TargetAt(PlayerInput.Pointer)?.IsWithin(Owner) == true) EventSystem.Current.RequireNewClick();
        // Done even when the runs are the same, because the challenge data behind them may differ.
        list.SetItems(items);

        static IEnumerable<ScheduleEventId?> Runs(List<ChallengeDisplayData> items) => items.Select(static item => item.ChallengeData?.ScheduleEventId);
    }

    private void OnRequestsChanged()
    {
        UpdateSections();
        ScheduleRetry();
    }

    // The retry button shows only in place of an empty list.
    private void ScheduleRetry()
    {
        // Stopping first leaves at most one retry waiting, and none once a request is loading or
        // has succeeded.
        Stop(ref _retry);
        if (_requests is { IsLoading: false, HasFailed: true }) _retry = _routineRunner.Invoke(Retry, RetrySeconds);
    }

    private void UpdateSections() =>
        _sections.Show(_requests, _submissionChallengeDisplayList.Count, _votingChallengeDisplayList.Count, _archivedChallengeDisplayList.Count);

    // One at a time, with the latest list: loading the menu rebuilds the lists several times within moments.
    private IEnumerator DelayedRateUnratedChallenges()
    {
        yield return Wait.RealSeconds(RatingDelaySeconds);
        // Cleared before the rating starts, so that an update arriving while it runs can schedule
        // the next one.
        _pendingRating = null;
        TaskRunner.Start(_challengesService.RateUnratedChallenges(_challengesToRate), onException: exception =>
        {
            Logger.Error(exception, "Failed to rate unrated challenge");
            _errorsService.ShowToast("Rating unrated challenges failed", null, exception, null, ToastSeconds);
        });
    }

    // Replaces a waiting refresh, because a new schedule may bring an earlier phase change.
    private void ScheduleRefresh()
    {
        // Also runs when no further change is known, so an outdated wait does not survive the
        // return below.
        Stop(ref _refreshRoutine);
        if (_challengesDataReader.GetNextChallengePhaseChangeDateTime() is not { } change)
        {
            Logger.Debug("No more Challenge Ui updates are needed for now. Stopping the refresh routine.");
            return;
        }

        // Used for the log alone, since the routine compares clock times. It is negative when the
        // change is more than the margin in the past.
        var seconds = (change - Time.UtcNow).TotalSeconds + RefreshMarginSeconds;
        Logger.Debug("Next Challenge Ui update is scheduled for {0}. Waiting {1} seconds.", change, seconds);
        // A change at 12:00:00 refreshes at 12:00:01, when the new phase is certain to have begun.
        _refreshRoutine = _routineRunner.StartRoutine(RefreshAt(change.AddSeconds(RefreshMarginSeconds)));
    }

    // Watches the wall clock: frame times fall behind it after long frames and while the machine sleeps.
    private IEnumerator RefreshAt(DateTime timeUtc)
    {
        // Yields at least once even if the time has passed, so the caller has stored the handle
        // before it is cleared below.
        do yield return null;
        while (Time.UtcNow < timeUtc);
        // Has to come before UpdateChallengesUi, whose ScheduleRefresh would otherwise stop this
        // very routine before it reaches the check at its end.
        _refreshRoutine = null;
        // Taken before the phases are updated, to compare with the count afterwards: going from 3
        // to 2 means that a run has opened, and new data is requested.
        var upcoming = CountUpcoming();
        UpdateChallengesUi();

        // The backend announces a run only when the one before it opens, so the fetched schedule would run out.
        if (CountUpcoming() < upcoming || _submissionChallengeDisplayList.Count == 0) _requests.Start();
    }

    /// <summary>
    /// Depends on the numeric order of ChallengePhase: each phase from Preview upwards counts as
    /// upcoming.
    /// </summary>
    private int CountUpcoming() => _challengesDataReader.GetViewableChallenges().Count(static run => run.ChallengePhase >= ChallengePhase.Preview);

    /// <summary>
    /// Takes the field by reference so that stopping and clearing cannot get separated; a null
    /// handle is simply left alone.
    /// </summary>
    private void Stop(ref RoutineHandle? routine)
    {
        if (routine is not null) _routineRunner.StopRoutine(routine);
        routine = null;
    }

    private void OnSubstateWillChange(MainSubstateWillChangeNotification change)
    {
        _animator.PrepareTabSwitch(change);
        // Closes the challenge popup on every tab switch, whichever tab is the target.
        TaskRunner.Start(_uiDirector.RemoveStateIfOpen<ChallengeDetailsState>());
    }

    private void OnTutorialFlagsChanged(TutorialFlagsUpdateNotification update)
    {
        _isSubmissionListLocked = _tutorialDataReader.IsFlagSet(TutorialBoolFlags.GotoChallengeTutorial);

        // The tutorial suggests the last card, which a small window does not show.
        var wasChoosing = _isChoosingFirstChallenge;
        // The flag is compared with its previous value because this handler runs on every flag
        // update: false, true, true requests one scroll, not two. The |= below keeps an earlier
        // request that is still pending.
        _isChoosingFirstChallenge = _tutorialDataReader.IsFlagSet(TutorialBoolFlags.SelectChallenge);
        _showsLastChallenge |= _isChoosingFirstChallenge && !wasChoosing;
    }
}
