using Korvex.Vantor.System.Persistence;

namespace Korvex.Vantor.Global.UserSettings.Data;

/// <summary>The player's sound choices, as stored in the preferences.</summary>
public sealed class UserSettingsData
{
    public bool MusicMuted { get; set; }

    public bool SoundMuted { get; set; }
}

/// <summary>Reads the stored settings; by default nothing is muted.</summary>
public sealed class UserSettingsDataReader(IPersistence persistence) : IDataReader
{
    public bool IsMusicMuted() => persistence.GetPersistedData<UserSettingsData>()?.MusicMuted ?? false;

    public bool IsSoundMuted() => persistence.GetPersistedData<UserSettingsData>()?.SoundMuted ?? false;
}

/// <summary>Changes one stored setting and keeps the others.</summary>
public sealed class UserSettingsDataWriter(IPersistence persistence) : IDataWriter
{
    public void MuteMusic(bool value) => UpdateSetting(settings => settings.MusicMuted = value);

    public void MuteSounds(bool value) => UpdateSetting(settings => settings.SoundMuted = value);

    public void UpdateSetting(Action<UserSettingsData> change)
    {
        var settings = persistence.GetPersistedData<UserSettingsData>() ?? new UserSettingsData();
        change(settings);
        persistence.PersistData(settings);
    }
}
