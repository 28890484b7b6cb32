/*
 * Fills one challenge card and keeps its timer and own-design mark current. OnUiUpdate binds an
 * item, fetches the readers and hooks up the button on the first bind, then rewrites the card
 * through UpdateUi. OnUpdate afterwards calls UpdateTimer and UpdateOwnDesign, which write only
 * when something differs from what was last shown. A card can be bound again to another challenge,
 * so _pictured, _shownMinutes and _shownOwnDesign record what it shows. The picture arrives later,
 * in a callback that checks the card's challenge again.
 */
using System.Globalization;
using Korvex.Engine.Animation;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.UI.Displays.ItemDisplays;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;
using Korvex.Vantor.Meta.Challenges.Utils;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Meta.Challenges.DisplayElements;

/// <summary>A challenge card of the home screen. The small cards leave out the optional parts that they have no room for.</summary>
public sealed class ChallengeDisplay : MultiTemplateListItem<ChallengeDisplayData>
{
    private const string TimerFormat = "%h'h '%m'm '";

    private static readonly ILogger _logger = LoggerProvider.Get<ChallengeDisplay>();
    /// <summary>
    /// A card with this event id is tinted green; the others get white, which also clears the tint
    /// when a card is reused.
    /// </summary>
    private static readonly ScheduleEventId _debugEvent = new(-1);

    [Authored] private Animator _animator = null!;
    [Authored] private RawImage _challengeImage = null!;
    [Authored] private Label _name = null!;
    [Authored] private Label? _description;
    [Authored] private Label? _location;
    [Authored] private Label _runningTime = null!;
    [Authored] private SceneObject? _timer;
    [Authored] private AnimatedButton _button = null!;
    [Authored] private TextItemDisplay? _rewardDisplay;
    [Authored] private TextItemDisplay? _costDisplay;
    [Authored] private UrgencyTint? _urgency;
    [Authored] private Label? _enterLabel;

    /// <summary>When voting ended; distinguishes the runs of one challenge.</summary>
    [Authored] private Label? _endTime;

    /// <summary>Marks a challenge that the player entered, with the rating once there is one.</summary>
    [Authored] private SceneObject? _ownDesign;

    [Authored] private Label? _ownDesignText;

    private bool _isInitialized;
    private LocaDataReader _texts = null!;
    private ChallengesDataReader _challenges = null!;
    private ChallengeResource? _pictured;
    private long? _shownMinutes;
    private (bool IsEntered, bool IsRated)? _shownOwnDesign;

    public event Action<ChallengeData>? OnClicked;

    public ChallengeData? ChallengeData { get; private set; }

    public override void OnUiUpdate(ChallengeDisplayData item)
    {
        ChallengeData = item.ChallengeData;
        if (ChallengeData is null)
        {
            Owner.SetActive(false);
            _logger.Error("We hid a challenge as the data for this challenge was null.");
            return;
        }

        // Assigned rather than added, so that a reused card drops the previous item's callback.
        OnClicked = item.Callback;
        if (!_isInitialized) Initialize();
        UpdateUi(ChallengeData);
    }

    /// <summary>Called by the card and by the button on it.</summary>
    public void Click()
    {
        if (ChallengeData is not null) OnClicked?.Invoke(ChallengeData);
    }

    protected override void OnEnabled()
    {
        // Before the first bind there is nothing to restore; afterwards the flag follows whether
        // the current picture has arrived.
        if (_isInitialized) _animator.SetBool(AnimatorHashUtils.ContentLoaded, _pictured is not null);
    }

    protected override void OnUpdate()
    {
        if (ChallengeData is not { } challenge) return;
        UpdateTimer(challenge);

        // The rating can arrive while the card is shown.
        UpdateOwnDesign(challenge);
    }

    private void Initialize()
    {
        _button.OnClick.RemoveAllListeners();
        _button.OnClick.AddListener(Click);
        _texts = DataReaders.Cache.Require<LocaDataReader>();
        _challenges = DataReaders.Cache.Require<ChallengesDataReader>();
        _isInitialized = true;
    }

    private void UpdateUi(ChallengeData challenge)
    {
        _challengeImage.Color = challenge.ScheduleEventId == _debugEvent ? new Color(0, 1, 0) : Color.White;
        if (challenge.ResourceRef.GetNull() is not { } resource) return;

        _name.Text = ChallengeTexts.NameOf(resource, _texts);
        _description?.Text = ChallengeTexts.DescriptionOf(resource, _texts);
        _location?.Text = ChallengeTexts.LocationOf(resource, _texts);
        _endTime?.Text = DescribeEnd(challenge.EndVotingTimeUtc);
        _rewardDisplay?.SetValue(resource.SubmissionReward?.Quantity ?? 0);
        _costDisplay?.SetValue(resource.EntryCost?.Quantity ?? 0);
        _enterLabel?.Text = ChallengeTexts.EnterLabelOf(challenge.ResourceRef, _texts);
        // Null forces both updates below to write. Two rated designs have the same state but can
        // have different ratings, so without the reset a reused card would keep the old stars.
        _shownMinutes = null;
        _shownOwnDesign = null;
        UpdateTimer(challenge);
        UpdateOwnDesign(challenge);
        LoadPicture(resource);
    }

    private void LoadPicture(ChallengeResource resource)
    {
        // Every rebuild binds the cards again; an unchanged picture must not flicker.
        if (resource == _pictured) return;
        // Stays null until the new picture is in, so OnEnabled does not report content too early.
        _pictured = null;
        _animator.SetBool(AnimatorHashUtils.ContentLoaded, false);
        TaskRunner.Start(ChallengeImageUtils.LoadChallengeSpriteAsync(resource), sprite =>
        {
            // The card may be gone or bound to another challenge by now; a late picture must not
            // replace the newer one.
            if (IsDestroyed || ChallengeData?.ResourceRef.GetNull() != resource) return;
            _pictured = resource;
            // Without a sprite the texture is cleared, and the card still counts as loaded.
            _challengeImage.Texture = sprite?.Texture;
            _animator.SetBool(AnimatorHashUtils.ContentLoaded, true);
        });
    }

    private void UpdateTimer(ChallengeData challenge)
    {
        // Depends on the enum's order: Archived must stay the lowest known phase and NotVisibleYet
        // the highest.
        if (challenge.ChallengePhase is < ChallengePhase.Archived or > ChallengePhase.NotVisibleYet)
        {
            _logger.Error("Unknown ChallengePhase {0}", challenge.ChallengePhase);
            return;
        }

        // Submission counts down to the start of voting, and voting to its end; the other phases
        // have no target, so the timer is hidden.
        DateTime? target = challenge.ChallengePhase switch
        {
            ChallengePhase.Submission => challenge.VotingTimeUtc,
            ChallengePhase.Voting => challenge.EndVotingTimeUtc,
            _ => null,
        };
        _timer?.SetActive(target is not null);
        // A null target makes the difference null and ends here. With 125.7 minutes left, 125 is
        // stored and "2h 5m " shown; the text is next written when the whole minutes reach 124.
        if (target - Time.UtcNow is not { } left || (long)left.TotalMinutes == _shownMinutes) return;
        _shownMinutes = (long)left.TotalMinutes;
        _runningTime.Text = left.ToString(TimerFormat, CultureInfo.InvariantCulture);
        _urgency?.Show(left);
    }

    private void UpdateOwnDesign(ChallengeData challenge)
    {
        if (_ownDesign is null) return;
        var submission = _challenges.GetUserSubmissionForChallenge(challenge.ScheduleEventId);
        var state = (IsEntered: submission is not null, IsRated: submission is { Rated: true });
        // This runs on each update, so an unchanged state returns before any text is built.
        if (state == _shownOwnDesign) return;

        _shownOwnDesign = state;
        _ownDesign.SetActive(state.IsEntered);
        _ownDesignText?.Text = submission is { Rated: true, FinalRating: var rating }
            ? Tr("Home_OwnRating", "stars", _texts.FixedPoint(RatingUtils.ConvertStarRating(rating), Precision.OneDecimalDigit))
            : _texts.Tr("Home_OwnDesign");
    }

    private string DescribeEnd(DateTime endUtc)
    {
        var now = Time.Provider.GetLocalNow().DateTime;
        // ConvertTimeFromUtc throws for a DateTime of kind Local; SpecifyKind sets the kind
        // without shifting the time.
        var end = TimeZoneInfo.ConvertTimeFromUtc(DateTime.SpecifyKind(endUtc, DateTimeKind.Utc), Time.Provider.LocalTimeZone);
        // Counts calendar days, not spans of 24 hours: an end at 23:30 seen at 00:10 gives 1 and
        // reads as yesterday. An end later than now falls under the first case.
        return (now.Date - end.Date).Days switch
        {
            <= 0 => Tr("Home_EndedAt", "time", end.ToString("HH:mm", CultureInfo.InvariantCulture)),
            1 => _texts.Tr("Home_EndedYesterday"),
            _ => Tr("Home_EndedOn", "date", end.ToString("MMM d", _texts.CurrentCulture)),
        };
    }

    private string Tr(string id, string parameter, string value) => _texts.Tr(id, new Dictionary<string, object> { [parameter] = value });
}
