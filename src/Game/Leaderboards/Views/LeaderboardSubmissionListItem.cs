/*
 * Binds one top design to a row in two stages. OnUiUpdate resets the row, picks the entry, fills
 * the texts and requests the picture; ShowPicture completes the row when the texture arrives. A
 * row can be bound again while a picture is still loading, so _expectedDiorama records which
 * result it is waiting for.
 */
using Korvex.Engine.Animation;
using Korvex.Quendel.UI.TextTools;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Meta.Challenges.Utils;
using Korvex.Vantor.Meta.Leaderboards.Data;
using Korvex.Vantor.Meta.Leaderboards.Data.EntryData;
using Korvex.Vantor.Meta.Voting.DisplayElements;
using Korvex.Vantor.System.TextureCaching;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Meta.Leaderboards.DisplayElements.Entries;

/// <summary>A row of the top designs: picture, author and rating, below the challenge's name in the first row of each.</summary>
public sealed class LeaderboardSubmissionListItem : MultiTemplateListItem<TopDesignsEntryConfig>
{
    private static readonly ILogger _logger = LoggerProvider.Get<LeaderboardSubmissionListItem>();

    [Authored] private PlayerDisplay _playerDisplay = null!;
    [Authored] private PlainLabel _playerNameLabel = null!;
    [Authored] private Animator _animator = null!;
    [Authored] private TextFormatHandler _ratingLabel = null!;
    [Authored] private RawImage _submissionShot = null!;
    [Authored] private Texture _defaultSubmissionShot = null!;
    [Authored] private Label _challengeNameLabel = null!;
    [Authored] private float _height = 0;
    [Authored] private float _headingHeight = 0;

    private TopDesignsEntryConfig _config;
    /// <summary>
    /// The entry on display, which may be the player's own design, so a click opens the profile of
    /// the author shown and not of the entry replaced.
    /// </summary>
    private TopDesignsLeaderboardEntryData _entry;
    private string? _expectedDiorama;

    public override void OnUiUpdate(TopDesignsEntryConfig item)
    {
        _animator.SetBool(AnimatorHashUtils.ContentLoaded, false);
        _config = item;
        // The override must win: the id still belongs to the model entry that the player's design
        // replaces.
        _entry = item.OverrideLoggedInUserData ??
                 DataReaders.Cache.Require<LeaderboardsDataReader>().GetEntry<TopDesignsLeaderboardEntryData>(item.LeaderboardEntryId);

        var users = DataReaders.Cache.Require<UserDataReader>();
        var loca = DataReaders.Cache.Require<LocaDataReader>();
        // On the player's own row the name and avatar come from the profile, but the rating stays
        // that of the entry.
        var own = _entry.UserId == users.GetLoggedInUserId() ? users.GetCurrentUserMetaData() : null;
        _playerDisplay.SetAvatar(own?.WithSubmissionsMetaData?.Avatar ?? _entry.UserAvatar);
        _playerNameLabel.Text = own?.UserName ?? _entry.UserName ?? "";
        _playerDisplay.SetMonogram(_playerNameLabel.Text);
        _challengeNameLabel.Text = GetChallengeName(_entry.ChallengeId, loca);
        _ratingLabel.SetFormattedText(loca.FixedPoint(_entry.Rating, Precision.OneDecimalDigit));
        ShowHeading(item.StartsGroup);

        // Set before the request, because ShowPicture compares its result with this value.
        _expectedDiorama = _entry.Diorama;
        // Removes the picture of the previous binding; OnEnabled also takes a null texture to mean
        // that the row is still loading.
        _submissionShot.Texture = null;
        TaskRunner.Start(GlobalServices.Require<ITextureCache>().GetAsync(_expectedDiorama), ShowPicture);
    }

    /// <summary>Called by the row's button.</summary>
    public void OpenPlayerProfile() => _config.OnEntrySelected?.Invoke(_entry.UserId);

    // Hiding the tab resets the animator.
    protected override void OnEnabled() => _animator.SetBool(AnimatorHashUtils.ContentLoaded, _submissionShot.Texture is not null);

    /// <summary>
    /// Searches the viewable challenges for the id. A null or unknown id is logged and gives an
    /// empty heading instead of an exception.
    /// </summary>
    private static string GetChallengeName(string? challengeId, LocaDataReader loca)
    {
        foreach (var viewable in DataReaders.Cache.Require<ChallengesDataReader>().GetViewableChallenges())
        {
            if (viewable.ResourceRef.ResolveNull() is { } challenge && viewable.ResourceRef.ToNimbralString() == challengeId)
                return ChallengeTexts.NameOf(challenge, loca);
        }

        _logger.Error("Challenge {0} not found amongst viewable challenges.", challengeId);
        return "";
    }

    // The list measures its rows after binding them.
    private void ShowHeading(bool isShown)
    {
        var rect = (RectTransform)Transform;
        // Sets the height from the authored values rather than adding to the current one, so
        // repeated binding does not make the row grow. With heights of 200 and 60, a heading row
        // is 260 high and another row 200.
        rect.SizeDelta = rect.SizeDelta with { Y = isShown ? _height + _headingHeight : _height };
        _challengeNameLabel.Owner.SetActive(isShown);
    }

    private void ShowPicture(CacheResult result)
    {
        // The row may be gone or bound to another design by now. If it was bound to A and then to
        // B, the late result for A no longer matches and is dropped.
        if (IsMissing(_submissionShot) || result.TextureLocation != _expectedDiorama) return;
        // A result without a texture shows the default picture and still ends the loading state.
        _submissionShot.Texture = result.Texture ?? _defaultSubmissionShot;
        _animator.SetBool(AnimatorHashUtils.ContentLoaded, true);
    }
}
