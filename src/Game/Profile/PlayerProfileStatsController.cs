using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Meta.PlayerProfile;

/// <summary>Fills the statistics panel for the player that the overview shows.</summary>
public sealed class PlayerProfileStatsController : UserMetaDataController
{
    private static readonly ILogger _logger = LoggerProvider.Get<PlayerProfileStatsController>();

    [Authored] private StatsViewContent _statsViewContent = null!;

    [Inject] private IConfigDataReader _configDataReader = null!;
    [Inject] private LocaDataReader _locaDataReader = null!;
    [Inject] private IUserService _userService = null!;

    private string? _userId;
    private ResourceRef<StructureResource> _favorite;

    protected override string? ShownUserId => _userId;

    public void SetUserToDisplay(string userId)
    {
        _userId = userId;
        if (IsInitialized) TaskRunner.Start(_userService.UpdateUserMetaDataAsync(userId), Redraw);
    }

    public void Clear()
    {
        _favorite = default;
        _statsViewContent.Clear();
    }

    protected override void Initialize(ServiceLocator services)
    {
        if (_userId is not null) SetUserToDisplay(_userId);
    }

    protected override void Draw(UserMetaData metaData)
    {
        var view = _statsViewContent;
        var statistics = metaData.WithSubmissionsMetaData;
        view.SetAccountCreationDate(metaData.AccountCreationTime);
        view.SetBestAllTimeRating(GetStars(metaData) is { } stars ? _locaDataReader.FixedPoint(stars, Precision.OneDecimalDigit) : NoValue);
        view.SetFiveStarRatingCount(statistics?.FiveStarSubmissionCount ?? 0);
        view.SetChallengeSubmissionCount(statistics?.NumberOfSubmissions ?? 0);
        ShowFavorite(statistics?.MostUsedStructure ?? default);

        // The backend does not count these.
        view.SetLikeCount(0);
        view.SetPrizesEarnedCount(0);
        view.SetFriendCount(0);
    }

    private void ShowFavorite(ResourceRef<StructureResource> reference)
    {
        _favorite = reference;

        // Another player's favourite may be missing from this player's balancing version.
        var structure = reference == default ? null : reference.GetNull();
        _statsViewContent.ShowFavoriteStructure(structure is not null);
        if (structure is null) return;
        if (_configDataReader.GetStructureConfig(reference) is not { } config)
        {
            _logger.Error("StructureConfig for {0} not found!", reference);
            return;
        }

        Assets.LoadAsset<Sprite>(config.StructureIconAssetReference.RuntimeKey, icon =>
        {
            if (!IsDestroyed && _favorite == reference) _statsViewContent.SetFavoriteStructure(icon, structure.GetLocalizedStructureName(_locaDataReader));
        });
    }
}
