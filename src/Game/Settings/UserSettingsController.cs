using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.UserSettings.Data;
using Korvex.Vantor.Global.UserSettings.Service;
using Korvex.Vantor.System.CustomerSupport;

namespace Korvex.Vantor.Global.UserSettings;

/// <summary>The settings screen: the two sound switches, the FAQ button and the player's id.</summary>
public sealed class UserSettingsController : Component, IController
{
    [Authored] private AnimatedToggle _toggleMusic = null!;
    [Authored] private AnimatedToggle _toggleSounds = null!;
    [Authored] private RichLabel _userId = null!;

    [Inject] private IUserSettingsService? _userSettingsService;
    [Inject] private ICustomerSupportService? _customerSupportService;
    [Inject] private UserSettingsDataReader _settings = null!;
    [Inject] private UserDataReader _users = null!;

    public void InitializeController(ServiceLocator services)
    {
        InitAudioToggles(_settings);
        _userId.Text = Markup.Escape(_users.GetLoggedInUserId() ?? "");
    }

    public void InitAudioToggles(UserSettingsDataReader reader)
    {
        _toggleMusic.IsOn = !reader.IsMusicMuted();
        _toggleSounds.IsOn = !reader.IsSoundMuted();
    }

    /// <summary>Bound to the toggle, so the argument is true when music should be heard.</summary>
    public void SetMuteMusic(bool isOn) => _userSettingsService?.MuteMusic(!isOn);

    /// <summary>Bound to the toggle, so the argument is true when sounds should be heard.</summary>
    public void SetMuteSounds(bool isOn) => _userSettingsService?.MuteSounds(!isOn);

    public void OpenFaq() => _customerSupportService?.ShowFaq();
}
