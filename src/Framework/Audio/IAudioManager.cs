using Korvex.Engine;
using Korvex.Engine.Sound;

namespace Korvex.Quendel.Audio.AudioManager;

/// <summary>
/// Plays every sound of the program. The play methods take an audio asset's GUID; loops and soundscapes return an identifier
/// for pausing, resuming and stopping, which is empty if the asset is unknown. Volumes are factors and times are seconds. With
/// an anchor a sound is positional, and <c>attach</c> makes it follow the anchor.
/// </summary>
public interface IAudioManager
{
    AudioMixer? Mixer { get; }

    /// <summary>Recycles the sources that have ended. Called once per frame.</summary>
    void Update();

    void PlayOneshot(string id, float volume = 1, float fadeIn = 0, object? condition = null);

    void PlayOneshot(string id, Transform? anchor, bool attach, float volume = 1, float fadeIn = 0, object? condition = null);

    /// <summary>Playing an asset that already loops adds a reference to the same loop; each play needs its own stop.</summary>
    string PlayLoop(string id, float volume = 1, float fadeIn = 0, float loopStartTime = 0, object? condition = null);

    /// <inheritdoc cref="PlayLoop(string, float, float, float, object)"/>
    string PlayLoop(string id, Transform? anchor, bool attach, float volume = 1, float fadeIn = 0, float loopStartTime = 0, object? condition = null);

    /// <summary>Replaces the music: the old piece fades out while the new one fades in.</summary>
    void PlayMusic(string id, float volume = 1, float fadeIn = 0, float fadeOut = 0, float musicStartTime = 0, bool ignoreIfAlreadyPlaying = false);

    /// <inheritdoc cref="PlayMusic(string, float, float, float, float, bool)"/>
    void PlayMusic(
        string id, Transform? anchor, bool attach, float volume = 1, float fadeInTime = 0, float fadeOutTime = 0, float musicStartTime = 0,
        bool ignoreIfAlreadyPlaying = false);

    string PlaySoundscape(string id, float volume = 1, float fadeInTime = 0);

    string PlaySoundscape(string id, Transform? anchor, bool attach, float volume = 1, float fadeInTime = 0);

    void PauseLoop(string? loopId, float fadeOut = 0);

    void PauseMusic(float fadeOut = 0);

    void PauseSoundscape(string soundscapeId, float fadeOut = 0);

    void PauseAllOneshots(float fadeOut = 0);

    /// <summary>Leaves the music playing.</summary>
    void PauseAllLoops(float fadeOut = 0);

    void PauseAllSources(bool includeMusic, float fadeOut = 0);

    void PauseAllSoundscapes(float fadeOut = 0);

    void ResumeLoop(string? loopId, float fadeIn = 0);

    void ResumeMusic(float fadeIn = 0);

    void ResumeSoundscape(string soundscapeId, float fadeIn = 0);

    void ResumeAllOneshots(float fadeIn = 0);

    /// <summary>Leaves the music paused.</summary>
    void ResumeAllLoops(float fadeIn = 0);

    void ResumeAllSources(bool includeMusic, float fadeIn = 0);

    void ResumeAllSoundscapes(float fadeIn = 0);

    void StopLoop(string? loopId, float fadeOut = 0);

    void StopMusic(float fadeOut = 0);

    void StopSoundscape(string soundscapeId, float fadeOut = 0);

    void StopAllOneshots(float fadeOut = 0);

    /// <summary>Leaves the music playing.</summary>
    void StopAllLoops(float fadeOut = 0);

    void StopAllSoundscapes(float fadeOut = 0);

    void StopAllSources(bool includeMusic, float fadeOut = 0);

    /// <summary>Does nothing if the mixer has no such snapshot.</summary>
    void TransitionToSnapshot(string snapshot, float time);

    /// <summary>Does nothing if the mixer lacks any of the snapshots.</summary>
    void TransitionToMultipleSnapshots(string[] snapshots, float[] weights, float time);

    /// <summary>A mixer parameter as 0 to 1 of the volume range; 1 if it does not exist.</summary>
    float GetVolume(string parameterName);

    /// <returns>False if the mixer has no such parameter.</returns>
    bool SetVolume(string parameterName, float normalizedVolume);

    float GetCurrentTimeOfLoop(string? loopId);

    float GetCurrentTimeOfMusic();
}
