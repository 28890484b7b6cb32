using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Utilities;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Meta.PlayerProfile;

/// <summary>Shows the player's name and lets them change it. Used by the name popup and by the tutorial.</summary>
[SkipWithout(typeof(IErrorsService))] // the scenario editor previews the tutorial's name step, but has no player
public sealed class EditPlayerProfileController : UserMetaDataController
{
    private const int MinNameLength = 4;
    private const int MaxNameLength = 30;

    private static readonly ILogger _logger = LoggerProvider.Get<EditPlayerProfileController>();
    private static readonly string[] _testNames = ["Ada Brickley", "Tom Gable", "Nora Lintel", "Sam Mortar", "Ivy Trellis", "Max Cobble"];

    [Authored] private Label _nameText = null!;

    [Inject] private IUserService _userService = null!;
    [Inject] private IErrorsService _errorsService = null!;

    private TouchKeyboardHelper? _keyboard;

    /// <summary>Offered for correction at the next edit.</summary>
    private string? _refusedName;

    /// <summary>Called by the edit button.</summary>
    public void EditPlayerName()
    {
        if (Environment.IsEditor)
        {
            ChangePlayerName(_testNames[Random.Shared.Next(_testNames.Length)]);
            return;
        }

        var name = Users.GetLoggedInUserName();
        _logger.Info("Current User Name {0}", name);
        CloseKeyboard();
        _keyboard = new TouchKeyboardHelper(onCompletion: ChangePlayerName, maxLength: MaxNameLength, text: _refusedName ?? name ?? "");
    }

    public void ChangePlayerName(string newName)
    {
        _logger.Info("Change Player Name {0} called", newName);
        var name = newName.Trim();
        _refusedName = null;
        if (name.Length == 0) return;

        if (name.Length < MinNameLength)
            Refuse(name, "Username too short");
        else if (!name.All(static character => char.IsAsciiLetterOrDigit(character) || character == ' '))
            Refuse(name, "Username contains illegal characters");
        else
            TaskRunner.Start(_userService.ChangeUserNameAsync(name), onException: exception => Refuse(name, "Could not change player name", exception));
    }

    public override void Dispose()
    {
        CloseKeyboard();
        base.Dispose();
    }

    protected override void Initialize(ServiceLocator services)
    {
        TaskRunner.Start(_userService.UpdateCurrentUserMetaDataAsync(), Redraw);
    }

    protected override void Draw(UserMetaData metaData)
    {
        var name = metaData.UserName ?? NoValue;
        _nameText.Text = _nameText is RichLabel ? Markup.Escape(name) : name;
    }

    private void CloseKeyboard()
    {
        if (_keyboard is { Active: true }) _keyboard.Close();
        _keyboard = null;
    }

    private void Refuse(string name, string reason, Exception? exception = null)
    {
        _refusedName = name;
        _errorsService.ShowToast(reason, exception: exception);
    }
}
