using Korvex.Engine.Animation;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Meta.MessageInbox.Data;
using Korvex.Vantor.Meta.Voting.DisplayElements;
using Korvex.Vantor.System.TextureCaching;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.UserSubmissionDisplay;

/// <summary>The player's own design in a challenge that has closed, with its rating once there is one.</summary>
public sealed class SubmissionDisplay : ChallengeDetailsPart
{
    [Authored] private SceneObject _submissionView = null!;
    [Authored] private SceneObject _noSubmissionView = null!;
    [Authored] private SceneObject _inVotingOverlay = null!;
    [Authored] private SceneObject _archivedOverlay = null!;
    [Authored] private RawImage _submissionImage = null!;
    [Authored] private Label _ratingValue = null!;
    [Authored] private RatingDisplay _stars = null!;
    [Authored] private Animator _submissionDisplayLoadingAnimator = null!;

    private ChallengesDataReader _challenges = null!;
    private ChallengeData? _challenge;
    private MessageInboxDataReader _inbox = null!;
    private (bool IsRated, bool IsRevealed) _shown;

    public void ShowSubmission(ChallengeData challenge, ITextureCache textureCache)
    {
        Owner.SetActive(true);
        _challenges = DataReaders.Cache.Require<ChallengesDataReader>();
        _inbox = DataReaders.Cache.Require<MessageInboxDataReader>();
        _challenge = challenge;
        var own = _challenges.GetUserSubmissionForChallenge(challenge.ScheduleEventId);
        _noSubmissionView.SetActive(own is null);
        _submissionView.SetActive(own is not null);
        if (own is not { } submission) return;

        var isInVoting = challenge.ChallengePhase == ChallengePhase.Voting;
        _inVotingOverlay.SetActive(isInVoting);
        _archivedOverlay.SetActive(!isInVoting);
        ShowRating(submission);
        SetContentLoaded(false);
        TaskRunner.Start(textureCache.GetAsync(submission.ScreenshotLocation), result =>
        {
            if (IsDestroyed || _challenge != challenge) return;
            if (result.Success) _submissionImage.Texture = result.Texture;
            SetContentLoaded(result.Success);
        });
    }

    // The rating is requested a few seconds after the menu opens and arrives without a notification.
    protected override void OnUpdate()
    {
        if (!_shown.IsRevealed && _challenge is not null && _challenges.GetUserSubmissionForChallenge(_challenge.ScheduleEventId) is { } submission
            && StateOf(submission) != _shown) ShowRating(submission);
    }

    private (bool IsRated, bool IsRevealed) StateOf(UserSubmissionData submission) => (submission.Rated, _inbox.IsRatingRevealed(submission));

    private void ShowRating(UserSubmissionData submission)
    {
        _shown = StateOf(submission);
        var stars = _shown.IsRevealed ? RatingUtils.ConvertStarRating(submission.FinalRating) : 0;
        _ratingValue.Text = _shown.IsRevealed ? Texts.FixedPoint(stars, Precision.OneDecimalDigit) : _shown.IsRated ? "?" : "-";
        _stars.SetStars(stars);
    }

    private void SetContentLoaded(bool isLoaded)
    {
        var animator = _submissionDisplayLoadingAnimator;
        if (animator.IsActiveAndEnabled) animator.SetBool(AnimatorHashUtils.ContentLoaded, isLoaded);
        else QuendelContainer.Get<IRoutineRunner>().InvokeWhenActive(animator, () => animator.SetBool(AnimatorHashUtils.ContentLoaded, isLoaded));
    }
}
