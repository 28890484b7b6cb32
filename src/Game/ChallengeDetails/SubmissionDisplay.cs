/*
 * Shows the player's own submission to a challenge, or a placeholder view if there is none.
 * ShowSubmission looks the submission up, sets the overlays and the rating, and starts loading the
 * screenshot. OnUpdate then polls the challenges reader until the rating has arrived. The fields
 * for the challenge and the shown submission link the two paths and also tell a late screenshot
 * whether it is still wanted.
 */
using Korvex.Engine.Animation;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Loca.Data;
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
    private UserSubmissionData? _shown;

    public void ShowSubmission(ChallengeData challenge, ITextureCache textureCache)
    {
        Owner.SetActive(true);
        _challenges = DataReaders.Cache.Require<ChallengesDataReader>();
        _challenge = challenge;
        _shown = _challenges.GetUserSubmissionForChallenge(challenge.ScheduleEventId);
        _noSubmissionView.SetActive(_shown is null);
        _submissionView.SetActive(_shown is not null);
        if (_shown is not { } submission) return;

        var isInVoting = challenge.ChallengePhase == ChallengePhase.Voting;
        _inVotingOverlay.SetActive(isInVoting);
        // Each phase other than voting gets the archived overlay, so the caller decides when this
        // part appears.
        _archivedOverlay.SetActive(!isInVoting);
        ShowRating(submission);
        // Goes back to the loading state before the request starts, because the image may still
        // hold an earlier design.
        SetContentLoaded(false);
        TaskRunner.Start(textureCache.GetAsync(submission.ScreenshotLocation), result =>
        {
            // Drops a screenshot that arrives after the popup was destroyed or moved on to another
            // challenge.
            if (IsDestroyed || _challenge != challenge) return;
            if (result.Success) _submissionImage.Texture = result.Texture;
            SetContentLoaded(result.Success);
        });
    }

    // The rating is requested a few seconds after the menu opens, so it can arrive while the popup shows the design.
    protected override void OnUpdate()
    {
        // The cheap checks come first. Once _shown is rated the second one fails, which ends the
        // lookups in each update.
        if (_challenge is not null && _shown is { Rated: false }
            && _challenges.GetUserSubmissionForChallenge(_challenge.ScheduleEventId) is { Rated: true } rated)
        {
            _shown = rated;
            ShowRating(rated);
        }
    }

    private void ShowRating(UserSubmissionData submission)
    {
        var stars = RatingUtils.ConvertStarRating(submission.FinalRating);
        // An unrated design shows a dash instead of a number, though the stars are still set from
        // its FinalRating.
        _ratingValue.Text = submission.Rated ? Texts.FixedPoint(stars, Precision.OneDecimalDigit) : "-";
        _stars.SetStars(stars);
    }

    private void SetContentLoaded(bool isLoaded)
    {
        var animator = _submissionDisplayLoadingAnimator;
        // For an inactive animator the flag is set later, once the runner finds it active, with
        // the value of this call.
        if (animator.IsActiveAndEnabled) animator.SetBool(AnimatorHashUtils.ContentLoaded, isLoaded);
        else QuendelContainer.Get<IRoutineRunner>().InvokeWhenActive(animator, () => animator.SetBool(AnimatorHashUtils.ContentLoaded, isLoaded));
    }
}
