namespace Korvex.Vantor.Global.Audio;

/// <summary>Mutes and unmutes music and sounds for the user settings.</summary>
public interface IAudioService : IService
{
    void MuteMusic(bool value);

    void MuteSounds(bool value);
}

/// <inheritdoc cref="IAudioService"/>
public sealed class AudioService(AudioDataWriter audioDataWriter) : IAudioService
{
    public void MuteMusic(bool value) => audioDataWriter.SetMuteMusic(value);

    public void MuteSounds(bool value) => audioDataWriter.SetMuteSound(value);
}

/// <summary>Writes the mute flags to the mixer, which is the only place that holds them.</summary>
public sealed class AudioDataWriter(IAudioMixerAdapter audioMixerAdapter) : IDataWriter
{
    public void SetMuteSound(bool value) => audioMixerAdapter.SetMuteSound(value);

    public void SetMuteMusic(bool value) => audioMixerAdapter.SetMuteMusic(value);
}
