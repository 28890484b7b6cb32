/*
 * Fills the panel once a submission is completed and steers its level-up loop. The handler for the
 * completed submission sets texts, counter ranges and progress, but the counters wait for
 * animation events to start them. If the experience reaches the requirement, SetLevelUp requests
 * the level at once, and its success fires the animator trigger on the way to the event that opens
 * the level-up screen. When that screen has finished, progress is set again from the player's new
 * data, which may start another round.
 */
using System.Globalization;
using Korvex.Engine.Animation;
using Korvex.Quendel.Gameplay.AnimationTools;
using Korvex.Quendel.UI.TextTools;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Core.Submissions.Notifications;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.RoutingData.Data;
using Korvex.Vantor.Global.RoutingData.Notifications;
using Korvex.Vantor.Global.RoutingData.Services;
using Korvex.Vantor.Global.UI.Displays.ItemDisplays;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.Meta.Voting.DisplayElements;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Submissions.Controllers;

/// <summary>
/// The panel after a submission: reward, experience, level bar and the time until the result. It hands over to the level-up
/// screen and resumes afterwards, once for every level that the experience reaches.
/// </summary>
public sealed class SubmissionResultController : Component, IController
{
    /// <summary>
    /// Gives "2d 5h 7m " for two days, five hours and seven minutes. No sign is printed, but the
    /// text is hidden for negative times.
    /// </summary>
    private const string CountdownFormat = "%d'd '%h'h '%m'm '";

    private static readonly ILogger _logger = LoggerProvider.Get<SubmissionResultController>();

    [Authored] private Animator _animator = null!;
    [Authored] private Label _resultChallengeNameText = null!;
    [Authored] private Label? _resultChallengeDescriptionText;
    [Authored] private Label _resultChallengeLocationText = null!;
    [Authored] private TextFormatHandler _resultTimespanToVotingEndText = null!;
    [Authored] private AspectKeeper? _resultScreenshotAspectRatioFitter;
    [Authored] private TextItemDisplay _resultRewardTextItemDisplay = null!;
    [Authored] private CounterHandler _resultRewardCounter = null!;
    [Authored] private CounterHandler _resultProjectValueCounter = null!;
    [Authored] private CounterHandler _resultTotalCreationValueCounter = null!;
    [Authored] private PlayerDisplay _playerDisplay = null!;
    [Authored] private Label _playerNameText = null!;

    /// <summary>Follows the total counter, as in "120 / 250 XP".</summary>
    [Authored] private Label _nextLevelText = null!;

    [Inject] private IUiDirector _uiDirector = null!;
    [Inject] private IInventoryService _inventoryService = null!;
    [Inject] private IRoutingService _routingService = null!;
    [Inject] private IViewReferenceContainer _viewReferenceContainer = null!;
    [Inject] private UserDataReader _userDataReader = null!;
    [Inject] private RoutingDataReader _routingDataReader = null!;
    [Inject] private LocaDataReader _locaDataReader = null!;

    /// <summary>
    /// Null until a completed submission is found, which keeps the countdown idle.
    /// </summary>
    private ChallengeData? _submittedChallenge;
    private Action? _unregisterNotifications;
    /// <summary>
    /// The whole minutes in the current text, so that OnUpdate rewrites it when the minute changes
    /// and not each time.
    /// </summary>
    private long _shownMinutes;
    /// <summary>
    /// Whether the last progress reached the next level; the animation event reads it later.
    /// </summary>
    private bool _levelUp;

    public void InitializeController(ServiceLocator services)
    {
        NotificationBuses.Core.Subscribe<SubmissionCompletedNotification>(OnSubmissionCompleted, ref _unregisterNotifications);
        NotificationBuses.Application.Subscribe<LevelUpFinishedStateUpdatedNotification>(OnLevelUpFinishedStateUpdated, ref _unregisterNotifications);
    }

    /// <summary>Animation event: the panel has appeared.</summary>
    public void CountRewards()
    {
        Restart(_resultRewardCounter);
        Restart(_resultProjectValueCounter);
    }

    /// <summary>Animation event: the panel has appeared, or the level-up screen has closed.</summary>
    public void AnimatePlayerProgressionChange()
    {
        // Both play the range that SetPlayerProgress stored last, so after a level-up they run
        // from 0.
        _playerDisplay.AnimateLevelProgression();
        Restart(_resultTotalCreationValueCounter);
    }

    /// <summary>Animation event: the bar is full and the backend has granted the level.</summary>
    public void SetLevelUpState()
    {
        // Opens the screen without requesting the level, which SetLevelUp has already done.
        if (_levelUp) TaskRunner.Start(_uiDirector.AddState<LevelUpState>(new LevelUpStatePopulationParams()));
    }

    public void Dispose()
    {
        _unregisterNotifications?.Invoke();
        _unregisterNotifications = null;
    }

    protected override void OnUpdate() => UpdateCountdown();

    private static void Restart(CounterHandler counter)
    {
        counter.ResetCounter();
        counter.StartCounter();
    }

    /// <summary>
    /// Sets the range without starting, so that Restart can play it when the animation event comes.
    /// </summary>
    private static void Prepare(CounterHandler counter, int from, int to)
    {
        counter.StartValue = from;
        counter.EndValue = to;
        counter.ResetCounter();
    }

    private void OnSubmissionCompleted(SubmissionCompletedNotification completion)
    {
        var info = SubmissionChallengeInfo.Find(_logger, "Submission Result");
        // Assigned even when nothing was found, so a previous challenge does not keep the
        // countdown running.
        _submittedChallenge = info?.Challenge;
        if (info is null) return;
        ShowChallenge(info);
        SetPlayerProgress(completion.UserProgressionBeforeSubmission, completion.UserProgressionGained);
        Prepare(_resultProjectValueCounter, 0, completion.UserProgressionGained);
        // No remaining time from zero up has this minute value, so the next call writes the text
        // even with less than a minute left, when the count is 0.
        _shownMinutes = -1;
        UpdateCountdown();
    }

    private void ShowChallenge(SubmissionChallengeInfo info)
    {
        var challenge = info.Resource;
        if (_viewReferenceContainer.ScreenshotCamera is { } camera) _resultScreenshotAspectRatioFitter?.Ratio = camera.Aspect;
        _resultChallengeNameText.Text = info.Name;
        _resultChallengeDescriptionText?.Text = info.Description;
        _resultChallengeLocationText.Text = info.Location;
        // Without a reward the counter keeps its old range, and the display is hidden below.
        if (challenge.SubmissionReward is { } reward) Prepare(_resultRewardCounter, 0, reward.Quantity);
        else _logger.Warn("Missing SubmissionReward for challenge {0}", challenge.Name);
        _resultRewardTextItemDisplay.Owner.SetActive(challenge.SubmissionReward is not null);
    }

    /// <summary>
    /// Both numbers count within the current level. With 120 before, 60 gained and a requirement of
    /// 250, the bar runs from 0.48 to 0.72. With 230 before, it runs from 0.92 to 1.16, past the
    /// end, and the level-up starts.
    /// </summary>
    private void SetPlayerProgress(int before, int gained)
    {
        Prepare(_resultTotalCreationValueCounter, before, before + gained);
        var userId = _userDataReader.GetLoggedInUserId();
        if (_userDataReader.GetUserMetaData(userId) is not { } player)
        {
            _logger.Error("Can not set player display progress - no metadata found for user {0}", userId);
            return;
        }

        _playerDisplay.InitializeFromUserMetaData(player);
        _playerNameText.Text = player.UserName ?? "";
        // Without a requirement there is no next level for the bar to fill towards. The level-up
        // must be switched off here, since it can still be on from the round that reached this
        // level.
        if (player.NextLevelRequirement is not { } requirement)
        {
            _nextLevelText.Text = _locaDataReader.Tr("Submission_Experience", "XP");
            _playerDisplay.ClearAnimatedLevelProgression();
            SetLevelUp(false);
            return;
        }

        _nextLevelText.Text = $"/ {_locaDataReader.ThousandSeparator(requirement)} {_locaDataReader.Tr("Submission_LevelExperience", "XP")}";
        // The casts keep the fraction that integer division would drop.
        _playerDisplay.SetUpAnimatedLevelProgression((float)before / requirement, (float)(before + gained) / requirement, gained > 0);
        // Reaching the requirement exactly counts as a level-up.
        SetLevelUp(before + gained >= requirement);
    }

    private void SetLevelUp(bool value)
    {
        _levelUp = value;
        _animator.SetBool(AnimatorHashUtils.LevelUp, value);
        if (!value) return;
        // Either outcome fires a trigger, so the animator learns of a failure too.
        TaskRunner.Start(
            _inventoryService.LevelUpPlayerAsync(),
            () => _animator.SetTrigger(AnimatorHashUtils.ExecuteLevelUp),
            _ => _animator.SetTrigger(AnimatorHashUtils.LevelUpFailed));
    }

    private void OnLevelUpFinishedStateUpdated()
    {
        if (!_routingDataReader.IsLevelUpFinished()) return;
        // SubmissionController must have read the flag by now, as its own trigger depends on it.
        _routingService.ClearLevelUpFinishedState();
        if (_userDataReader.GetCurrentUserMetaData() is { } player)
        {
            // The new level starts from an empty bar. With a progression of 40 and a requirement
            // of 300 it fills to about 0.13. If the progression reaches the new requirement as
            // well, SetLevelUp asks for one more level.
            SetPlayerProgress(0, player.LevelProgression);
            return;
        }

        _logger.Error("User Metadata was not set on level up finish!");

        // Otherwise the panel would wait for a level-up that nobody has requested.
        SetLevelUp(false);
    }

    private void UpdateCountdown()
    {
        if (_submittedChallenge is null) return;
        var remaining = _submittedChallenge.EndVotingTimeUtc - Time.UtcNow;
        // Shown up to and including the moment when voting ends.
        _resultTimespanToVotingEndText.Owner.SetActive(remaining >= TimeSpan.Zero);
        if (_shownMinutes == (long)remaining.TotalMinutes) return;
        _shownMinutes = (long)remaining.TotalMinutes;
        _resultTimespanToVotingEndText.SetFormattedText(
            remaining.ToString(CountdownFormat, CultureInfo.InvariantCulture), _locaDataReader.Tr("Submission_ResultIn", "{time}"), "{time}");
    }
}
