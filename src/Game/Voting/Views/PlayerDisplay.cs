/*
 * Fills a player card from user metadata, with a random level or with blanks, and shows a gain in
 * level progress as a second bar over the first. The gain animation shares its start and end
 * through two fields: SetUpAnimatedLevelProgression stores them and sets the plain bar to the
 * start, AnimateLevelProgression runs the change bar from start to end, and
 * ClearAnimatedLevelProgression stops and empties it. Setting up has to come first, or the
 * animation runs between old values.
 */
using System.Globalization;
using Korvex.Quendel.UI.Widgets;
using Korvex.Utilities.UI;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Meta.PlayerProfile;
using Korvex.Vantor.Meta.Voting.Config;

namespace Korvex.Vantor.Meta.Voting.DisplayElements;

/// <summary>The player card: avatar, level and level progress. Every part but the avatar is optional.</summary>
public sealed class PlayerDisplay : Component
{
    /// <summary>
    /// The upper bound of Random.Next is exclusive, so random levels run from 1 to 19.
    /// </summary>
    private const int RandomLevelLimit = 20;

    [Authored] private Image _playerDisplay = null!;
    [Authored] private Sprite? _defaultAvatar = null;
    [Authored] private Monogram? _monogram = null;
    [Authored] private Label? _levelText = null;
    [Authored] private CappedProgressBar? _levelProgression = null;
    [Authored] private Image? _uncappedLevelProgression = null;
    [Authored] private ImageFillTransition? _levelProgressionChange = null;
    [Authored] private Image? _levelProgressionChangeImage = null;
    [Authored] private CappedProgressBar? _levelProgressionChangeCappedProgress = null;

    /// <summary>A smaller gain is shown at this size, so that it can be seen.</summary>
    [Authored] private float _minChangePercentage = 0.1f;

    private readonly Random _random = new();
    private VotingAvatarConfig? _votingAvatarConfigCache;
    private float _animationEndPercentage;
    private float _animationStartPercentage;

    public bool LevelProgressionChangeHasValue => _levelProgressionChange is not null;

    public void InitializeFromUserMetaData(UserMetaData metaData)
    {
        SetLevel(metaData.Level);
        SetLevelProgressionPercentage(metaData.GetLevelProgressPercentageCapped());
        ShowDefaultAvatar();
        SetMonogram(metaData.UserName);
    }

    /// <summary>Shows a random level, for an author without a profile.</summary>
    public void InitializeRandom() => SetLevel(_random.Next(1, RandomLevelLimit));

    public void SetLevel(int level) => _levelText?.Text = level.ToString(CultureInfo.InvariantCulture);

    /// <param name="percentage">From 0 to 1.</param>
    public void SetLevelProgressionPercentage(float percentage)
    {
        _levelProgression?.SetProgressPercentage(percentage);
        _uncappedLevelProgression?.FillAmount = percentage;
    }

    /// <summary>Does nothing: the backend's avatar ids have no artwork.</summary>
    public void SetAvatar(string? avatarId)
    {
    }

    /// <summary>Null uncovers the default avatar.</summary>
    public void SetMonogram(string? playerName)
    {
        if (_monogram is null) return;
        _monogram.Show(playerName);

        // The avatar would shine through the monogram of a fading card.
        _playerDisplay.Enabled = !_monogram.Owner.IsActive;
    }

    public Sprite GetRandomAvatar()
    {
        // Looked up on the first call and kept for later ones.
        _votingAvatarConfigCache ??= DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<VotingAvatarConfig>();
        return _votingAvatarConfigCache.GetRandomAvatar();
    }

    public void Clear()
    {
        // A dash marks the level as unknown, while the progress simply drops to 0.
        _levelText?.Text = "-";
        ShowDefaultAvatar();
        SetMonogram(null);
        SetLevelProgressionPercentage(0);
    }

    /// <summary>Shows the progress before a gain and prepares <see cref="AnimateLevelProgression"/>.</summary>
    public void SetUpAnimatedLevelProgression(float startPercentage, float endPercentage, bool hasChange)
    {
        // Without both parts the stored start and end keep their previous values.
        if (_levelProgression is null || _levelProgressionChangeImage is null) return;
        var end = Math.Clamp(endPercentage, 0, 1);
        var gain = end - Math.Clamp(startPercentage, 0, 1);
        // A start of 0.5 and an end of 0.55 give a gain of 0.05, which the default minimum raises
        // to 0.1.
        if (hasChange) gain = MathF.Max(gain, _minChangePercentage);

        // The end stays true and the start moves back, from 0.5 to 0.45 in that case. When the
        // raised gain exceeds the end, as with 0.02 to 0.05, the start would fall below 0, so the
        // real one is used.
        _animationStartPercentage = gain > end ? startPercentage : end - gain;
        _animationEndPercentage = end;
        _levelProgression.SetProgressPercentage(_animationStartPercentage);
        _levelProgressionChangeImage.FillAmount = 0;
    }

    public void AnimateLevelProgression()
    {
        if (_levelProgressionChange is null) return;
        // Filling up to the start first makes the transition cover only the gain.
        _levelProgressionChangeImage?.FillAmount = GetChangeFill(_animationStartPercentage);
        _levelProgressionChange.TransitionTo(GetChangeFill(_animationEndPercentage));
    }

    public void ClearAnimatedLevelProgression()
    {
        if (_levelProgressionChange is null) return;
        // With both at 0, a later animation without a new setup shows no gain. The plain bar is
        // not touched.
        _animationStartPercentage = 0;
        _animationEndPercentage = 0;
        _levelProgressionChange.StopTransition();
        _levelProgressionChangeImage?.FillAmount = 0;
    }

    private void ShowDefaultAvatar()
    {
        if (_defaultAvatar is not null) _playerDisplay.Sprite = _defaultAvatar;
    }

    /// <summary>
    /// A capped bar converts the percentage into its own fill amount; without one the percentage is
    /// the fill.
    /// </summary>
    private float GetChangeFill(float percentage) => _levelProgressionChangeCappedProgress?.GetFillAmount(percentage) ?? percentage;
}
