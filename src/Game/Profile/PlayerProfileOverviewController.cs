using Korvex.Quendel.UI.TextTools;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.RoutingData.Data;
using Korvex.Vantor.Global.RoutingData.Services;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Meta.Voting.DisplayElements;

namespace Korvex.Vantor.Meta.PlayerProfile;

/// <summary>
/// Shows a player's card, rating and value: the player selected in the routing data, or else the logged-in one.
/// </summary>
public sealed class PlayerProfileOverviewController : UserMetaDataController
{
    private static readonly ILogger _logger = LoggerProvider.Get<PlayerProfileOverviewController>();

    [Authored] private bool _populateOnInitialization = true;
    [Authored] private PlayerProfileStatsController? _statsController = null;
    [Authored] private PlayerDisplay _playerDisplay = null!;
    [Authored] private TextFormatHandler _ratingText = null!;
    [Authored] private RatingDisplay? _ratingStars = null;
    [Authored] private TextFormatHandler? _totalValueText = null;
    [Authored] private PlainLabel? _nameText = null;

    /// <summary>At the ends of the level's bar, which does not begin at zero like the total.</summary>
    [Authored] private Label _levelStart = null!;

    [Authored] private Label _levelEnd = null!;

    [Inject] private RoutingDataReader _routingDataReader = null!;
    [Inject] private LocaDataReader _locaDataReader = null!;
    [Inject] private IRoutingService _routingService = null!;
    [Inject] private IUserService _userService = null!;

    private string? _userId;

    protected override string? ShownUserId => _userId;

    private bool IsOwnProfile => _userId == Users.GetLoggedInUserId();

    /// <summary>Does nothing when the screen was opened while its area is being left.</summary>
    public void Populate()
    {
        if (!IsInitialized) return;
        Clear();
        if (_routingDataReader.TryGetUserIdToInspect(out _userId)) _routingService.ClearInspectUserId();
        else _userId = Users.GetLoggedInUserId();
        if (_userId is null) return;

        // The forced request goes first: the service drops a second one for the same player.
        TaskRunner.Start(_userService.UpdateUserMetaDataAsync(_userId, force: IsOwnProfile), Redraw);
        _statsController?.SetUserToDisplay(_userId);
    }

    public void Clear()
    {
        _statsController?.Clear();
        _playerDisplay.Clear();
        _ratingText.SetText(NoValue);
        _ratingStars?.SetStars(0);
        _totalValueText?.SetText(NoValue);
        _nameText?.Text = NoValue;
        _levelStart.Text = _levelEnd.Text = "";
    }

    protected override void Initialize(ServiceLocator services)
    {
        if (_populateOnInitialization) Populate();
    }

    protected override void Draw(UserMetaData metaData)
    {
        _playerDisplay.InitializeFromUserMetaData(metaData);
        var rating = GetStars(metaData);
        if (rating is { } stars) _ratingText.SetFormattedText(_locaDataReader.FixedPoint(stars, Precision.OneDecimalDigit));
        else _ratingText.SetText(NoValue);
        _ratingStars?.SetStars(rating ?? 0);
        if (_totalValueText is not null && GetTotalValue(metaData) is { } total) _totalValueText.SetFormattedText(total);
        _nameText?.Text = metaData.UserName ?? NoValue;
        if (!Users.TryGetProgressionInfoForLevel(metaData.Level, out var level)) return;
        _levelStart.Text = level.IsLast ? "" : _locaDataReader.ThousandSeparator(level.FromAccountValue);
        _levelEnd.Text = level.IsLast ? "" : _locaDataReader.ThousandSeparator(level.ToToAccountValue);
    }

    private string? GetTotalValue(UserMetaData metaData)
    {
        if (!IsOwnProfile)
            return metaData.WithSubmissionsMetaData is { } statistics ? _locaDataReader.ThousandSeparator(statistics.PlacementValue) : null;

        return LevelProgressText.Format(metaData, " / ", Users, _locaDataReader, _logger);
    }
}
