using Korvex.Quendel.Audio.AudioManager;

namespace Korvex.Vantor.Global.Audio;

/// <summary>The names of the volume parameters that the game's mixer exposes.</summary>
public static class AudioMixerConstants
{
    public const string Sounds = "VolumeSounds";
    public const string Music = "VolumeMusic";
}

/// <summary>Lets the audio service mute groups of sounds without knowing the mixer's parameters.</summary>
public interface IAudioMixerAdapter
{
    void SetMuteSound(bool value);

    void SetMuteMusic(bool value);
}

/// <summary>Mutes mixer parameters, remembering their levels for unmuting.</summary>
public sealed class AudioManagerAdapter(IAudioManager audioManager) : IAudioMixerAdapter
{
    public const float MIN_VOLUME = -80;

    private static readonly ILogger _logger = LoggerProvider.Get<AudioManagerAdapter>();

    private float _previousSoundValueDb;
    private float _previousMusicValueDb;

    public void SetMuteSound(bool value) => Mute(AudioMixerConstants.Sounds, value);

    public void SetMuteMusic(bool value) => Mute(AudioMixerConstants.Music, value);

    public void Mute(string mixerGroup, bool value)
    {
        var mixer = audioManager.Mixer;
        ref var previous = ref mixerGroup == AudioMixerConstants.Music ? ref _previousMusicValueDb : ref _previousSoundValueDb;
        if (!value)
        {
            mixer?.SetLevel(mixerGroup, previous);
            return;
        }

        var current = 0f;
        if (mixer?.TryGetLevel(mixerGroup, out current) != true) _logger.Error("{0} constant not found in audio mixer!", mixerGroup);
        if (current == MIN_VOLUME) return;
        previous = current;
        mixer?.SetLevel(mixerGroup, MIN_VOLUME);
    }
}
