using Korvex.Engine.Devices;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Utilities;
using Vantor.Common.User;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Meta.PlayerProfile;

/// <summary>Lets the player change their name, and shows it. Used by the name editor and by the tutorial.</summary>
[SkipWithout(typeof(IErrorsService))] // the scenario editor previews the tutorial's name step, but has no player
public sealed class EditPlayerProfileController : UserMetaDataController
{
    private static readonly ILogger _logger = LoggerProvider.Get<EditPlayerProfileController>();
    private static readonly string[] _testNames = ["Ada Brickley", "Tom Gable", "Nora Lintel", "Sam Mortar", "Ivy Trellis", "Max Cobble"];

    [Authored] private Label? _nameText;

    [Inject] private IUserService _userService = null!;
    [Inject] private IErrorsService _errorsService = null!;
    [Inject] private LocaDataReader _texts = null!;

    private TouchKeyboardHelper? _keyboard;

    /// <summary>Offered for correction at the next edit.</summary>
    private string? _refusedName;

    /// <summary>Raised when the player has cancelled, or when their name has been changed or refused.</summary>
    public event Action? OnFinished;

    /// <summary>Called by the edit button.</summary>
    public void EditPlayerName()
    {
        if (Environment.IsEditor) ChangePlayerName(_testNames[Random.Shared.Next(_testNames.Length)]);
        else OpenEntry(fault: "");
    }

    public void ChangePlayerName(string newName)
    {
        _logger.Info("Change Player Name {0} called", newName);
        var name = newName.Trim();
        _refusedName = null;
        if (name.Length == 0)
            OnFinished?.Invoke();
        else if (FindFault(name) is { } fault)
            Refuse(name, fault);
        else
            TaskRunner.Start(_userService.ChangeUserNameAsync(name), () => OnFinished?.Invoke(), exception => OnChangeFailed(name, exception));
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
        _nameText?.Text = _nameText is RichLabel ? Markup.Escape(name) : name;
    }

    /// <summary>An empty name has no fault: it changes nothing.</summary>
    private static string? FindFault(string name) => name.Length switch
    {
        0 => null,
        < PlayerNameRule.MinLength => "Username too short",
        _ when !name.All(PlayerNameRule.IsAllowed) => "Username contains illegal characters",
        _ => null,
    };

    private void OpenEntry(string fault)
    {
        var name = Users.GetLoggedInUserName();
        _logger.Info("Current User Name {0}", name);
        CloseKeyboard();
        var rule = _texts.Tr("Profile_Edit_Rule", new Dictionary<string, object> { ["min"] = PlayerNameRule.MinLength, ["max"] = PlayerNameRule.MaxLength });
        _keyboard = new TouchKeyboardHelper(
            onCompletion: ChangePlayerName, onCancellation: () => OnFinished?.Invoke(), maxLength: PlayerNameRule.MaxLength, text: _refusedName ?? name ?? "")
        {
            Prompt = new TextEntryPrompt(_texts.Tr("Profile_Edit_Title"), rule, static text => FindFault(text.Trim()), fault),
        };
    }

    private void CloseKeyboard()
    {
        if (_keyboard is { Active: true }) _keyboard.Close();
        _keyboard = null;
    }

    /// <summary>Says so in the entry, unless the player has left the popup or types again meanwhile.</summary>
    private void OnChangeFailed(string name, Exception exception)
    {
        const string fault = "Could not change player name";
        if (IsDestroyed || !Owner.IsActiveInHierarchy || _keyboard is { Active: true })
        {
            Refuse(name, fault, exception);
            return;
        }

        _logger.Error(exception, fault);
        _refusedName = name;
        OpenEntry(fault);
    }

    private void Refuse(string name, string reason, Exception? exception = null)
    {
        _refusedName = name;
        OnFinished?.Invoke();    // first, because the toast belongs to the screen that is left
        _errorsService.ShowToast(reason, exception: exception);
    }
}
