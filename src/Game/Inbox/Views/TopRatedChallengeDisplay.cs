/*
 * Shows one top design in a slot that is reused from message to message. Load remembers the
 * submission and requests its picture, and the callback passes both to Initialize. Reset or a
 * newer Load changes the remembered submission, which makes an older callback return without
 * drawing.
 */
using Korvex.Engine.Animation;
using Korvex.Quendel.UI.TextTools;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.System.TextureCaching;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Meta.MessageInbox.DisplayElements;

/// <summary>One of a challenge's best designs, with its author and rating.</summary>
public sealed class TopRatedChallengeDisplay : Component
{
    private const string ContentLoaded = "ContentLoaded";

    private static readonly ILogger _logger = LoggerProvider.Get<TopRatedChallengeDisplay>();

    [Authored] private Animator _animator = null!;
    [Authored] private RawImage _screenshot = null!;
    [Authored] private PlainLabel _playerName = null!;
    [Authored] private TextFormatHandler _rating = null!;

    /// <summary>
    /// The submission last passed to Load, or null after Reset. It is kept after loading, since it
    /// only serves to recognise late callbacks.
    /// </summary>
    private TopSubmissionData? _loading;

    /// <summary>Fetches the picture and then shows the design, unless the display has been reset or reused meanwhile.</summary>
    public void Load(TopSubmissionData submission, ITextureCache textures)
    {
        _loading = submission;
        TaskRunner.Start(textures.GetAsync(submission.Screenshot), result =>
        {
            // Pictures can arrive in a different order than requested, so an answer counts only
            // for the latest submission.
            if (IsDestroyed || _loading != submission) return;
            if (!result.Success) _logger.Error("Error loading top rated display: {0}", result.Error);
            // Also runs after a failed load, so that the name and rating still appear.
            Initialize(submission, result.Texture);
        });
    }

    /// <summary>Without a texture only the name and the rating are shown.</summary>
    public void Initialize(TopSubmissionData submission, Texture? screenshot)
    {
        var texts = DataReaders.Cache.Require<LocaDataReader>();
        _screenshot.Texture = screenshot;
        // Disabled without a texture, so that no empty image is drawn.
        _screenshot.Enabled = screenshot is not null;
        _rating.SetFormattedText(texts.FixedPoint(RatingUtils.RoundedStars(submission.FinalRating), Precision.OneDecimalDigit));
        _playerName.Text = submission.UserName ?? "";
        _animator.SetBool(ContentLoaded, true);
    }

    public void Reset()
    {
        // Clearing this abandons a pending picture; the request itself continues.
        _loading = null;
        _animator.SetBool(ContentLoaded, false);
    }

    public void Show() => Owner.SetActive(true);

    public void Hide() => Owner.SetActive(false);
}
