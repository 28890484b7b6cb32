using System.Globalization;
using Korvex.Quendel.UI.TextTools;
using Korvex.Vantor.Global.Loca.Data;

namespace Korvex.Vantor.Meta.PlayerProfile;

/// <summary>The labels of a profile's statistics panel.</summary>
public sealed class StatsViewContent : Component
{
    private const string NoValue = UserMetaDataController.NoValue;

    [Authored] private TextFormatHandler _bestAllTimeRating = null!;
    [Authored] private TextFormatHandler _likes = null!;
    [Authored] private Label _challengeSubmissions = null!;
    [Authored] private Label _fiveStarRatings = null!;
    [Authored] private Label _prizesEarned = null!;
    [Authored] private Label _accountCreationDate = null!;
    [Authored] private Label _friendsCount = null!;
    [Authored] private Image _favoriteStructureIcon = null!;
    [Authored] private Label _favoriteStructureName = null!;

    /// <summary>Shown while there is no favourite.</summary>
    [Authored] private List<SceneObject> _favoritePlaceholders = [];

    private LocaDataReader Texts => field ??= DataReaders.Cache.Require<LocaDataReader>();

    public void Clear()
    {
        _bestAllTimeRating.SetText(NoValue);
        _likes.SetText(NoValue);
        _challengeSubmissions.Text = _fiveStarRatings.Text = _prizesEarned.Text = _accountCreationDate.Text = _friendsCount.Text = NoValue;
        SetFavoriteStructure(null, NoValue);
        ShowFavoriteStructure(false);
    }

    /// <summary>File time 0 means that the date is unknown, as for the offline user.</summary>
    public void SetAccountCreationDate(DateTime date) =>
        _accountCreationDate.Text = date == DateTime.FromFileTimeUtc(0) ? NoValue : Texts.Date(date, DateFormat.DateOnly);

    public void SetBestAllTimeRating(string rating) => _bestAllTimeRating.SetFormattedText(rating);

    public void SetFiveStarRatingCount(long count) => _fiveStarRatings.Text = Digits(count);

    public void SetChallengeSubmissionCount(long count) => _challengeSubmissions.Text = Digits(count);

    public void SetLikeCount(int count) => _likes.SetFormattedText(Digits(count));

    public void SetPrizesEarnedCount(int count) => _prizesEarned.Text = Digits(count);

    public void SetFriendCount(int count) => _friendsCount.Text = Digits(count);

    public void SetFavoriteStructure(Sprite? icon, string name)
    {
        _favoriteStructureIcon.Sprite = icon;
        _favoriteStructureIcon.Enabled = icon is not null;
        _favoriteStructureName.Text = name;
    }

    public void ShowFavoriteStructure(bool isShown)
    {
        _favoriteStructureIcon.Owner.SetActive(isShown);
        _favoriteStructureName.Owner.SetActive(isShown);
        foreach (var placeholder in _favoritePlaceholders) placeholder.SetActive(!isShown);
    }

    private static string Digits(long count) => count.ToString(CultureInfo.InvariantCulture);
}
