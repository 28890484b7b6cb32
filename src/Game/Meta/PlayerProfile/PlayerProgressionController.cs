using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Library.Logging;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Notifications;
using Korvex.Vantor.Meta.Voting.DisplayElements;
using Korvex.Vantor.System.Controllers;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.ServiceWrappers;

namespace Korvex.Vantor.Meta.PlayerProfile;

/// <summary>Keeps the logged-in player's level bar up to date, in the menu's top bar and above the level track.</summary>
public sealed class PlayerProgressionController : Component, IController
{
    private static readonly ILogger _logger = LoggerProvider.Get<PlayerProgressionController>();

    [Authored] private PlayerDisplay _playerDisplay = null!;
    [Authored] private RichLabel? _totalValueText = null;
    [Authored] private PlainLabel? _nameText = null;

    private UserDataReader _userDataReader = null!;
    private LocaDataReader _locaDataReader = null!;
    private Action? _unsubscribe;

    public void InitializeController(ServiceLocator services)
    {
        _userDataReader = DataReaders.Cache.Require<UserDataReader>();
        _locaDataReader = DataReaders.Cache.Require<LocaDataReader>();
        Draw();
        NotificationBuses.Application.Subscribe<UserMetaDataUpdated>(OnMetaDataUpdated, ref _unsubscribe);
    }

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    protected override void OnDestroyed() => Dispose();

    private void OnMetaDataUpdated(UserMetaDataUpdated update)
    {
        if (update.UserId == _userDataReader.GetLoggedInUserId()) Draw();
    }

    private void Draw()
    {
        if (_userDataReader.GetCurrentUserMetaData() is not { } metaData) return;
        _playerDisplay.InitializeFromUserMetaData(metaData);
        _nameText?.Text = metaData.UserName ?? "-";
        _totalValueText?.Text = LevelProgressText.Format(metaData, "<size=85%> / ", _userDataReader, _locaDataReader, _logger);
    }
}
