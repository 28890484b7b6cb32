/*
 * Fills a challenge result row with the challenge's name, the player's rounded final rating and a
 * picture that loads asynchronously. The base class stores the item first, since the lookups of
 * submission and challenge need its message id. Rows are reused, so the last challenge is
 * remembered, and an update for the same one keeps its name and picture.
 */
using Korvex.Quendel.UI.TextTools;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Meta.Challenges.Utils;
using Korvex.Vantor.Meta.MessageInbox.Data;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Meta.MessageInbox.DisplayElements;

/// <summary>The row of a challenge result. Its animator hides the rating until the player has seen it counted up.</summary>
public sealed class ChallengeResultMessageInboxScrollViewItemDisplay : MessageInboxScrollViewItemDisplay
{
    [Authored] private RawImage _picture = null!;
    [Authored] private Label _challengeName = null!;
    [Authored] private TextFormatHandler _rating = null!;

    /// <summary>
    /// The challenge whose name and picture the row shows or is loading; null until the first
    /// update.
    /// </summary>
    private ChallengeResource? _challenge;

    public override void OnUiUpdate(MessageInboxViewItemParams item)
    {
        base.OnUiUpdate(item);
        var submission = DataReaders.Cache.Require<ChallengesDataReader>()
            .GetUserSubmissionForChallenge(Inbox.GetEventIdIdForChallengeResultMessage(MessageId));
        // Without a submission the rating is formatted as 0, and this flag tells the animator that
        // there is none to show.
        SetHasRating(submission is not null);
        _rating.SetFormattedText(Texts.FixedPoint(RatingUtils.RoundedStars(submission?.FinalRating ?? 0), Precision.OneDecimalDigit));

        var challenge = Inbox.GetChallengeIdForChallengeResultMessage(MessageId).GetResource();
        if (challenge == _challenge) return;
        _challenge = challenge;
        _challengeName.Text = ChallengeTexts.NameOf(challenge, Texts);
        // Hides the previous challenge's picture while the new one loads.
        _picture.Enabled = false;
        TaskRunner.Start(ChallengeImageUtils.LoadChallengeSpriteAsync(challenge), sprite =>
        {
            // The row may have been recycled for another challenge meanwhile.
            if (IsDestroyed || challenge != _challenge) return;
            _picture.Texture = sprite?.Texture;
            _picture.Enabled = sprite is not null;
        });
    }
}
