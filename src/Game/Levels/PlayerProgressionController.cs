using System.Collections;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Meta.Voting.DisplayElements;

namespace Korvex.Vantor.Meta.PlayerProfile;

/// <summary>Keeps the logged-in player's level bar up to date, in the menu's top bar and above the level track.</summary>
public sealed class PlayerProgressionController : UserMetaDataController
{
    private const float RetrySeconds = 10;

    private static readonly ILogger _logger = LoggerProvider.Get<PlayerProgressionController>();

    [Authored] private PlayerDisplay _playerDisplay = null!;
    [Authored] private RichLabel? _totalValueText = null;
    [Authored] private PlainLabel? _nameText = null;

    [Inject] private IUserService _userService = null!;
    [Inject] private LocaDataReader _locaDataReader = null!;

    protected override void Initialize(ServiceLocator services)
    {
        Redraw();
        StartRoutine(FetchUntilKnown());
    }

    protected override void Draw(UserMetaData metaData)
    {
        _playerDisplay.InitializeFromUserMetaData(metaData);
        _nameText?.Text = metaData.UserName ?? NoValue;
        _totalValueText?.Text = LevelProgressText.Format(metaData, "<size=85%> / ", Users, _locaDataReader, _logger);
    }

    /// <summary>The menu requests the profile as it opens; if that fails, the name and level would stay blank.</summary>
    private IEnumerator FetchUntilKnown()
    {
        while (true)
        {
            yield return Wait.Seconds(RetrySeconds);
            if (!IsInitialized || Users.GetCurrentUserMetaData() is not null) yield break;
            TaskRunner.Start(_userService.UpdateCurrentUserMetaDataAsync());
        }
    }
}
