using Korvex.Quendel.UI.TextTools;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Meta.Challenges.Utils;
using Korvex.Vantor.Meta.MessageInbox.Data;
using Korvex.Vantor.System.TextureCaching;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Meta.MessageInbox.DisplayElements;

/// <summary>
/// The row of a challenge result, with the player's own picture. Its animator hides the rating until the player has seen it counted up.
/// </summary>
public sealed class ChallengeResultMessageInboxScrollViewItemDisplay : MessageInboxScrollViewItemDisplay
{
    [Authored] private RawImage _picture = null!;
    [Authored] private Label _challengeName = null!;
    [Authored] private TextFormatHandler _rating = null!;

    private (ChallengeResource, string?) _pictured;

    public override void OnUiUpdate(MessageInboxViewItemParams item)
    {
        base.OnUiUpdate(item);
        var submission = DataReaders.Cache.Require<ChallengesDataReader>()
            .GetUserSubmissionForChallenge(Inbox.GetEventIdIdForChallengeResultMessage(MessageId));
        SetHasRating(submission is not null);
        _rating.SetFormattedText(Texts.FixedPoint(RatingUtils.RoundedStars(submission?.FinalRating ?? 0), Precision.OneDecimalDigit));

        var challenge = Inbox.GetChallengeIdForChallengeResultMessage(MessageId).GetResource();
        _challengeName.Text = ChallengeTexts.NameOf(challenge, Texts);
        var pictured = (challenge, submission?.ScreenshotLocation);
        if (pictured == _pictured) return;
        _pictured = pictured;
        _picture.Enabled = false;
        TaskRunner.Start(LoadPicture(challenge, submission?.ScreenshotLocation), texture =>
        {
            // The row may have been recycled for another message meanwhile.
            if (IsDestroyed || pictured != _pictured) return;
            _picture.Texture = texture;
            _picture.Enabled = texture is not null;
        });
    }

    /// <summary>The challenge's picture stands in for a design that is not known yet or cannot be loaded.</summary>
    private static async Task<Texture?> LoadPicture(ChallengeResource challenge, string? screenshot)
    {
        if (screenshot is not null && await GlobalServices.Require<ITextureCache>().GetAsync(screenshot) is { Success: true } own) return own.Texture;
        return (await ChallengeImageUtils.LoadChallengeSpriteAsync(challenge))?.Texture;
    }
}
