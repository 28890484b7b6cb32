/*
 * Keeps the stored sound choices and the audio service in step: each change is written and then
 * applied, while loading only reads and applies.
 */
using Korvex.Vantor.Global.Audio;
using Korvex.Vantor.Global.UserSettings.Data;

namespace Korvex.Vantor.Global.UserSettings.Service;

/// <summary>Stores the player's sound choices and applies them.</summary>
public interface IUserSettingsService : IService
{
    void MuteSounds(bool value);

    void MuteMusic(bool value);
}

/// <inheritdoc cref="IUserSettingsService"/>
public sealed class UserSettingsService(IAudioService audioService, UserSettingsDataReader reader, UserSettingsDataWriter writer) : IUserSettingsService
{
    public void MuteSounds(bool value)
    {
        writer.MuteSounds(value);
        audioService.MuteSounds(value);
    }

    public void MuteMusic(bool value)
    {
        writer.MuteMusic(value);
        audioService.MuteMusic(value);
    }

    /// <summary>
    /// Writes nothing back. With nothing stored the reader returns false for both, so music and
    /// sounds are unmuted.
    /// </summary>
    public void LoadSettings()
    {
        audioService.MuteMusic(reader.IsMusicMuted());
        audioService.MuteSounds(reader.IsSoundMuted());
    }
}
