using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Notifications;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.System.Controllers;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.ServiceWrappers;
using Korvex.Vantor.Utilities;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Meta.PlayerProfile;

/// <summary>Shows the player's name and lets them change it. Used by the name popup and by the tutorial.</summary>
public sealed class EditPlayerProfileController : Component, IController
{
    private const int MinNameLength = 4;
    private const int MaxNameLength = 30;

    private static readonly ILogger _logger = LoggerProvider.Get<EditPlayerProfileController>();
    private static readonly string[] _testNames = ["Ada Brickley", "Tom Gable", "Nora Lintel", "Sam Mortar", "Ivy Trellis", "Max Cobble"];

    [Authored] private Label _nameText = null!;

    private IUserService _userService = null!;
    private IErrorsService _errorsService = null!;
    private UserDataReader _userDataReader = null!;
    private TouchKeyboardHelper? _keyboard;
    private Action? _unsubscribe;

    public void InitializeController(ServiceLocator services)
    {
        if (_unsubscribe is not null) return;
        _userService = services.Require<IUserService>();
        _errorsService = services.Require<IErrorsService>();
        _userDataReader = DataReaders.Cache.Require<UserDataReader>();
        NotificationBuses.Application.Subscribe<UserMetaDataUpdated>(OnMetaDataUpdated, ref _unsubscribe);
        TaskRunner.Start(_userService.UpdateCurrentUserMetaDataAsync(), Redraw);
    }

    /// <summary>Called by the edit button.</summary>
    public void EditPlayerName()
    {
        if (Environment.IsEditor)
        {
            ChangePlayerName(_testNames[Random.Shared.Next(_testNames.Length)]);
            return;
        }

        var name = _userDataReader.GetLoggedInUserName();
        _logger.Info("Current User Name {0}", name);
        CloseKeyboard();
        _keyboard = new TouchKeyboardHelper(onCompletion: ChangePlayerName, maxLength: MaxNameLength, text: name ?? "");
    }

    public void ChangePlayerName(string newName)
    {
        _logger.Info("Change Player Name {0} called", newName);
        var name = newName.Trim();
        if (name.Length == 0) return;

        if (name.Length < MinNameLength)
            _errorsService.ShowToast("Username too short");
        else if (!name.All(static character => char.IsAsciiLetterOrDigit(character) || character == ' '))
            _errorsService.ShowToast("Username contains illegal characters");
        else
            TaskRunner.Start(_userService.ChangeUserNameAsync(name), onException: OnChangeFailed);
    }

    public void Dispose()
    {
        CloseKeyboard();
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    /// <summary>The registry does not dispose a controller whose screen was destroyed before the area ended.</summary>
    protected override void OnDestroyed() => Dispose();

    private void CloseKeyboard()
    {
        if (_keyboard is { Active: true }) _keyboard.Close();
        _keyboard = null;
    }

    private void OnChangeFailed(Exception exception) => _errorsService.ShowToast("Could not change player name", exception: exception);

    private void OnMetaDataUpdated(UserMetaDataUpdated update)
    {
        if (update.UserId == _userDataReader.GetLoggedInUserId()) Redraw();
    }

    private void Redraw()
    {
        if (IsDestroyed || _userDataReader.GetCurrentUserMetaData() is not { } metaData) return;
        var name = metaData.UserName ?? "-";
        _nameText.Text = _nameText is RichLabel ? Markup.Escape(name) : name;
    }
}
