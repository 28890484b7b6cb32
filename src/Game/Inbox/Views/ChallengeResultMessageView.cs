/*
 * Fills the message panel for a challenge result from cached challenge data and requests whatever
 * is missing. UpdateUi stores the challenge and event id of the current message, and the helpers
 * read those fields, so it has to run before them. The submission, the screenshot and the top
 * designs arrive independently; each callback captures the message id and leaves the view alone
 * when another message is showing by then. Claim notifications redraw only the rating and the
 * rewards.
 */
using Korvex.Engine.Animation;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Challenge.Services;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Meta.Challenges.Utils;
using Korvex.Vantor.Meta.MessageInbox.Data;
using Korvex.Vantor.Meta.MessageInbox.Notifications;
using Korvex.Vantor.System.TextureCaching;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Meta.MessageInbox.DisplayElements;

/// <summary>A challenge result: the player's design, its rating and prizes, and the challenge's best designs.</summary>
public sealed class ChallengeResultMessageView : MessageView
{
    private const string ContentLoaded = "ContentLoaded";
    private const int SlotsPerRow = 3;

    private static readonly ILogger _logger = LoggerProvider.Get<ChallengeResultMessageView>();

    [Authored] private string _headerPrefixLocaId = "";
    [Authored] private Label _header = null!;
    [Authored] private RawImage _screenshot = null!;
    [Authored] private Animator _screenshotAnimator = null!;
    [Authored] private RatingReveal _rating = null!;
    [Authored] private SceneObject _claimFailed = null!;
    [Authored] private List<TopRatedChallengeDisplay> _topRatedDisplays = [];
    [Authored] private Label _topRatedStatus = null!;
    [Authored] private ScrollView _scroll = null!;
    [Authored] private RectTransform _content = null!;
    [Authored] private int _heightReductionPerRow;

    [Inject] private ChallengesDataReader _challenges = null!;
    [Inject] private IChallengesService _challengesService = null!;
    [Inject] private IErrorsService _errors = null!;
    [Inject] private ITextureCache _textures = null!;

    private ChallengeResource _challenge = null!;
    private ScheduleEventId _eventId;
    /// <summary>
    /// Null until the first Initialize. LoadTopRated and ShowTopRated compute the height from this
    /// value, so reductions don't add up from message to message.
    /// </summary>
    private float? _initialHeight;

    private bool HasSubmission => _challenges.GetUserSubmissionForChallenge(_eventId) is not null;

    public override void Initialize(Action<MessageId> delete)
    {
        base.Initialize(delete);
        // Measured only once, because a later Initialize could find the content already shortened
        // by ShowTopRated.
        _initialHeight ??= _content.SizeDelta.Y;
    }

    public override void UpdateUi()
    {
        // Both ids come first: HasSubmission and the load methods below look everything up by
        // _eventId.
        _challenge = MessageInboxDataReader.GetChallengeIdForChallengeResultMessage(CurrentMessageId).GetResource();
        _eventId = MessageInboxDataReader.GetEventIdIdForChallengeResultMessage(CurrentMessageId);
        _header.Text = LocaDataReader.Tr(_headerPrefixLocaId) + ChallengeTexts.NameOf(_challenge, LocaDataReader);
        _scroll.VerticalNormalizedPosition = 1;
        // Ends a count still running for the previous message. Otherwise IsAnimating would stay
        // true and the callback in FetchSubmission would skip this message's result.
        _rating.Reset(_challenge);
        _claimFailed.SetActive(false);
        _screenshotAnimator.SetBool(ContentLoaded, false);
        LoadTopRated();
        if (HasSubmission) ShowSubmission();
        else FetchSubmission();
    }

    protected override void RewardsClaimedNotificationReceived(RewardsClaimedMessageInboxNotification notification)
    {
        // A running animation is not restarted. If it is still waiting for the confirmation, it
        // polls the claim state itself through canStart.
        if (IsShowing(notification.MessageId) && !_rating.IsAnimating && HasSubmission) ShowRatingAndRewards();
    }

    protected override void RewardsClaimFailedNotificationReceived(RewardsClaimFailedNotification notification)
    {
        // Unlike a successful claim, a failed one interrupts a running animation, since the claim
        // state has to be read again and the rewards given to that animation may no longer hold.
        if (IsShowing(notification.MessageId) && HasSubmission) ShowRatingAndRewards();
    }

    /// <summary>The menu's own request may be late or may have failed, and without it the result would count up to zero stars.</summary>
    private void FetchSubmission()
    {
        var id = CurrentMessageId;
        TaskRunner.Start(
            _challengesService.RequestUserSubmissions(),
            () =>
            {
                if (IsShowing(id) && !_rating.IsAnimating) ShowSubmission();
            },
            _ =>
            {
                if (IsShowing(id)) _errors.ShowToast(LocaDataReader.Tr("Inbox_ResultFailed"));
            });
    }

    private void ShowSubmission()
    {
        LoadScreenshot();
        ShowRatingAndRewards();
    }

    /// <summary>
    /// Has three outcomes. Unclaimed rewards show the stars with no prizes and the failure notice.
    /// A claim that is unconfirmed, or whose animation is still due, counts up. Any other claim
    /// appears at once in its final state. The Reset in between cancels an earlier animation and
    /// empties the reward list, which both branches rely on.
    /// </summary>
    private void ShowRatingAndRewards()
    {
        var id = CurrentMessageId;
        var stars = RatingUtils.RoundedStars(_challenges.GetFinalRatingForChallenge(_eventId));
        var isClaimed = MessageInboxDataReader.AreRewardsForMessageClaimed(id);
        var rewards = isClaimed ? MessageInboxDataReader.GetMessageRewards(id) ?? [] : [];
        _claimFailed.SetActive(!isClaimed);
        _rating.Reset(_challenge);
        if (MessageInboxDataReader.ShouldShowClaimRewardsAnimation(id) || MessageInboxDataReader.IsClaimUnconfirmed(id))
        {
            // The lambda captures id and not CurrentMessageId, so the wait stays tied to the
            // message it began with.
            _rating.Animate(stars, rewards, canStart: () => !MessageInboxDataReader.IsClaimUnconfirmed(id));
            // Recorded when the animation starts, not when it ends, so closing the message halfway
            // still counts as having seen it.
            MessageInboxService.SetRewardsClaimedAnimationFinished(id);
        }
        else
        {
            _rating.ShowAtOnce(stars, rewards);
        }
    }

    private void LoadScreenshot()
    {
        var id = CurrentMessageId;
        TaskRunner.Start(_textures.GetAsync(_challenges.GetUsersSubmittedScreenshotLocationForChallenge(_eventId)), result =>
        {
            if (!IsShowing(id)) return;
            // A failed load is logged and leaves ContentLoaded false, as UpdateUi set it.
            if (!result.Success) _logger.Error("Error loading user screenshot: {0}", result.Error);
            _screenshot.Texture = result.Texture;
            _screenshotAnimator.SetBool(ContentLoaded, result.Success);
        });
    }

    private void LoadTopRated()
    {
        _topRatedStatus.Text = "";
        // Undoes what the previous message left behind: ShowTopRated may have shortened the
        // content and hidden some displays.
        _content.SizeDelta = _content.SizeDelta with { Y = _initialHeight ?? 0 };
        foreach (var display in _topRatedDisplays)
        {
            display.Show();
            display.Reset();
        }

        // Null means that the list is not known yet. A known but empty list counts as an answer
        // and causes no request.
        if (_challenges.GetTopSubmissionsForChallenge(_eventId) is { } known)
        {
            ShowTopRated(known, "Inbox_Result_TopEmpty");
            return;
        }

        var id = CurrentMessageId;
        TaskRunner.Start(
            _challengesService.GetTopSubmissionsForChallenge(_eventId, ResourceRef<ChallengeResource>.Of(_challenge)),
            () =>
            {
                if (IsShowing(id)) ShowTopRated(_challenges.GetTopSubmissionsForChallenge(_eventId) ?? [], "Inbox_Result_TopEmpty");
            },
            exception =>
            {
                _logger.Error("Failed to get top submissions for challenge: {0}", exception.ToShortText());
                if (IsShowing(id)) ShowTopRated([], "Inbox_Result_TopFailed");
            });
    }

    private void ShowTopRated(List<TopSubmissionData> submissions, string emptyLocaId)
    {
        foreach (var (index, display) in _topRatedDisplays.Index())
        {
            if (index < submissions.Count) display.Load(submissions[index], _textures);
            else display.Hide();
        }

        if (submissions.Count == 0) _topRatedStatus.Text = LocaDataReader.Tr(emptyLocaId);
        // Integer division counts only rows that are completely empty. With nine displays and four
        // submissions, 5 / 3 gives one row, and the half-filled second row keeps its height. Max
        // keeps the result at zero when there are more submissions than displays.
        var emptyRows = Math.Max(0, _topRatedDisplays.Count - submissions.Count) / SlotsPerRow;
        _content.SizeDelta = _content.SizeDelta with { Y = (_initialHeight ?? 0) - emptyRows * _heightReductionPerRow };
    }
}
