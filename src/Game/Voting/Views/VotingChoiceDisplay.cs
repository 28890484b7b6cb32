/*
 * Shows one design of a pair and tracks the animation of the choice. UpdateInformations fills the
 * card, at first without the picture and again once the pair has loaded. SelectionWasMade raises
 * the playing flag and triggers the matching clip, and SelectionAnimationFinished lowers the flag
 * and raises the authored event. The session screen reads the flags of both its displays to learn
 * when a pair is done.
 */
using Korvex.Engine.Animation;
using Korvex.Quendel.UI.TextTools;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Meta.Voting.Data;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Meta.Voting.DisplayElements;

/// <summary>One side of a pair: the design's picture, its author, and the animation of the player's choice.</summary>
public sealed class VotingChoiceDisplay : Component
{
    private const float MaxStars = 5;

    private static readonly ILogger _logger = LoggerProvider.Get<VotingChoiceDisplay>();

    [Authored] private RawImage _image = null!;
    [Authored] private PlainLabel _playerName = null!;
    [Authored] private TextFormatHandler _stars = null!;
    [Authored] private PlayerDisplay _playerDisplay = null!;
    [Authored] private Animator _animator = null!;
    [Authored] private AuthoredEvent _selectionAnimationWasFinished = new();
    [Authored] private AnimatedToggle _likeToggle = null!;

    public bool SelectionAnimationIsPlaying { get; private set; }

    public void Reset()
    {
        _playerName.Text = "";
        SetImage(null);
    }

    /// <param name="design">Null changes nothing.</param>
    /// <param name="allowShowData">False while the pair is still loading.</param>
    public void UpdateInformations(VotingSubmissionData? design, bool allowShowData)
    {
        if (design is null) return;
        // The display is reused from pair to pair, so the toggle must not carry over the last
        // pair's state.
        _likeToggle.IsOn = false;
        _likeToggle.UpdateState();
        _playerName.Text = design.UserName;
        // Null takes the branch for an author without an id, so a loading card gets a random
        // rating and level.
        SetUserData(allowShowData ? design : null);
        // Comes after the user data, which may set a monogram from the profile's name; the name on
        // the design wins.
        _playerDisplay.SetMonogram(design.UserName);
        SetImage(allowShowData ? design.Image : null);
    }

    public void SetImage(Texture? texture)
    {
        _image.Texture = texture;
        _animator.SetBool(AnimatorHashUtils.VotingChoiceImageLoaded, texture is not null);
        // Fired for null as well, so clearing the picture also resets the animation.
        _animator.SetTrigger(AnimatorHashUtils.VotingChoiceReset);
    }

    /// <summary>The author of a fallback design gets a random rating and level.</summary>
    public void SetUserData(VotingSubmissionData? design)
    {
        var loca = DataReaders.Cache.Require<LocaDataReader>();
        if (design?.UserId is not { } userId)
        {
            SetRandomStars(loca);
            _playerDisplay.InitializeRandom();
        }
        else if (DataReaders.Cache.Require<UserDataReader>().GetUserMetaData(userId.Id) is { } metaData)
        {
            // A profile without submission data counts as 0 stars.
            SetStars(metaData.WithSubmissionsMetaData?.GetStarRating() ?? 0, loca);
            _playerDisplay.InitializeFromUserMetaData(metaData);
        }
        else
        {
            _logger.Error("User Data was not loaded");
            // Otherwise the card would keep the previous author's rating.
            _stars.SetText("-");
            _playerDisplay.InitializeRandom();
        }
    }

    public void SetRandomStars(LocaDataReader loca) => SetStars(GlobalRandom.Range(0, MaxStars), loca);

    public void SetStars(float amount, LocaDataReader loca) => _stars.SetFormattedText(loca.FixedPoint(amount, Precision.OneDecimalDigit));

    /// <param name="hasWon">Null when the pair was judged equal.</param>
    public void SelectionWasMade(bool? hasWon)
    {
        // The screen calls this on both displays in a row, so both flags are up before it goes on
        // to record the vote.
        SelectionAnimationIsPlaying = true;
        _animator.SetTrigger(hasWon switch
        {
            true => AnimatorHashUtils.VotingChoiceSelected,
            false => AnimatorHashUtils.VotingChoiceNotSelected,
            null => AnimatorHashUtils.VotingChoiceNoneSelected,
        });
    }

    /// <summary>Called by the selection clips at their end.</summary>
    public void SelectionAnimationFinished()
    {
        // Must be lowered before the event. A listener that checks the flags would otherwise still
        // find this display playing, and the session would not advance.
        SelectionAnimationIsPlaying = false;
        _selectionAnimationWasFinished.Invoke();
    }

    protected override void OnStarted()
    {
        SelectionAnimationIsPlaying = false;
        _animator.SetTrigger(AnimatorHashUtils.VotingChoiceReset);
    }
}
