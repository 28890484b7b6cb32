/*
 * Forwards each request to the handler for its kind of sound and itself remembers only which loop
 * is the current music. The constructor builds one source manager and one playback manager that
 * the three handlers share, and Update has to be called repeatedly to drive them. Music runs
 * through the loop handler, so the calls for all loops pass the music's id along, and the calls
 * for all sources treat music as a separate, optional step. Volumes and snapshots go to the mixer
 * from the settings.
 */
using Korvex.Engine;
using Korvex.Engine.Sound;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Audio.AudioManager.Models;
using Korvex.Quendel.Audio.AudioManager.SubAudioManager;
using Korvex.Quendel.Core;

namespace Korvex.Quendel.Audio.AudioManager;

/// <summary>A facade over the source pools and the handlers for one-shots, loops and soundscapes. Music is one tracked loop.</summary>
public sealed class AudioManager : IAudioManager
{
    private readonly AudioAssetReferences _audioAssetReferences;
    private readonly PlaybackManager _playbackManager;
    private readonly LoopAudioHandler _loopAudioHandler;
    private readonly OneShotAudioHandler _oneShotAudioHandler;
    private readonly SoundscapeAudioHandler _soundscapeAudioHandler;
    /// <summary>
    /// Id of the loop last started as music. PauseMusic leaves it in place so that ResumeMusic can
    /// address the same loop; PlayMusic replaces it and StopMusic resets it.
    /// </summary>
    private string _musicLoopId = "";

    public AudioManager(IAddressableAssetsProvider assetProvider, AudioAssetReferences references, IRoutineRunner routineRunner, Transform audioSourceRoot)
    {
        _audioAssetReferences = references;
        var sources = new AudioSourceManager(audioSourceRoot, references, this);
        _playbackManager = new PlaybackManager(routineRunner, sources);
        _loopAudioHandler = new LoopAudioHandler(assetProvider, sources, _playbackManager, references);
        _oneShotAudioHandler = new OneShotAudioHandler(assetProvider, sources, _playbackManager, references);
        // Takes the loop handler as an argument, so that one has to be created first.
        _soundscapeAudioHandler = new SoundscapeAudioHandler(assetProvider, sources, _playbackManager, references, null, _loopAudioHandler, routineRunner);
        // The source manager was given this object while its handler fields were still unset.
        // Creating the pools last means that all of them are set by then.
        sources.CreateAudioSourcePools();
    }

    /// <summary>
    /// Null when the references are missing, which carries through the class: Mixer is then null
    /// too, snapshot transitions do nothing, GetVolume returns 1 and SetVolume returns false.
    /// </summary>
    public AudioManagerSettings? Settings => EngineObject.IsMissing(_audioAssetReferences) ? null : _audioAssetReferences.Settings;

    public AudioMixer? Mixer => Settings?.Mixer;

    /// <summary>
    /// Called from AudioManagerInitializer.OnUpdate. The one-shot sources, the fades and the
    /// repeated one-shots of soundscapes get their updates from here.
    /// </summary>
    public void Update()
    {
        _oneShotAudioHandler.UpdateOneshotSources();
        _playbackManager.UpdateFadingRoutines();
        _soundscapeAudioHandler.UpdateRepeatedOneShots();
    }

    public void PlayOneshot(string id, float volume = 1, float fadeIn = 0, object? condition = null) =>
        PlayOneshot(id, null, false, volume, fadeIn, condition);

    public void PlayOneshot(string id, Transform? anchor, bool attach, float volume = 1, float fadeIn = 0, object? condition = null) =>
        _oneShotAudioHandler.PlayOneShot(id, anchor, attach, volume, fadeIn, null, condition);

    /// <summary>
    /// The returned id is the one to pass to PauseLoop, ResumeLoop, StopLoop and
    /// GetCurrentTimeOfLoop.
    /// </summary>
    public string PlayLoop(string id, float volume = 1, float fadeIn = 0, float loopStartTime = 0, object? condition = null) =>
        PlayLoop(id, null, false, volume, fadeIn, loopStartTime, condition);

    public string PlayLoop(string id, Transform? anchor, bool attach, float volume = 1, float fadeIn = 0, float loopStartTime = 0, object? condition = null) =>
        _loopAudioHandler.PlayLoop(id, anchor, attach, volume, fadeIn, loopStartTime, null, loop: true, condition);

    public void PlayMusic(string id, float volume = 1, float fadeIn = 0, float fadeOut = 0, float musicStartTime = 0, bool ignoreIfAlreadyPlaying = false) =>
        PlayMusic(id, null, false, volume, fadeIn, fadeOut, musicStartTime, ignoreIfAlreadyPlaying);

    public void PlayMusic(
        string id, Transform? anchor, bool attach, float volume = 1, float fadeInTime = 0, float fadeOutTime = 0, float musicStartTime = 0,
        bool ignoreIfAlreadyPlaying = false)
    {
        // Looks the id up among the loop handler's playing loops, not in _musicLoopId, so an entry
        // under that key makes the call return whether or not it was started as music. The current
        // music is then left untouched.
        if (ignoreIfAlreadyPlaying && _loopAudioHandler.PlayingLoopAudioSourcesCache.ContainsKey(id)) return;
        // The old loop is stopped before its id is overwritten, because afterwards StopMusic could
        // no longer reach it. PlayLoop is called without waiting for the fade-out, so two fade
        // times above 0 give a crossfade.
        StopLoop(_musicLoopId, fadeOutTime);
        _musicLoopId = PlayLoop(id, anchor, attach, volume, fadeInTime, musicStartTime);
    }

    public string PlaySoundscape(string id, float volume = 1, float fadeInTime = 0) => PlaySoundscape(id, null, false, volume, fadeInTime);

    public string PlaySoundscape(string id, Transform? anchor, bool attach, float volume = 1, float fadeInTime = 0) =>
        _soundscapeAudioHandler.PlaySoundscape(id, anchor, attach, volume, fadeInTime);

    /// <summary>
    /// Pausing and stopping share the handler's StopLoop and differ only in the pause flag, so a
    /// change there affects both.
    /// </summary>
    public void PauseLoop(string? loopId, float fadeOut = 0) => _loopAudioHandler.StopLoop(loopId, fadeOut, pause: true);

    public void PauseMusic(float fadeOut = 0) => PauseLoop(_musicLoopId, fadeOut);

    public void PauseSoundscape(string soundscapeId, float fadeOut = 0) => _soundscapeAudioHandler.PauseSoundscape(soundscapeId, fadeOut);

    public void PauseAllOneshots(float fadeOut = 0) => _oneShotAudioHandler.PauseAllOneShots(fadeOut);

    /// <summary>
    /// The handler gets the music's id along with the request, because to it music is a loop like
    /// the others. ResumeAllLoops and StopAllLoops do the same.
    /// </summary>
    public void PauseAllLoops(float fadeOut = 0) => _loopAudioHandler.PauseAllLoops(_musicLoopId, fadeOut);

    public void PauseAllSources(bool includeMusic, float fadeOut = 0)
    {
        PauseAllOneshots(fadeOut);
        PauseAllLoops(fadeOut);
        PauseAllSoundscapes(fadeOut);
        if (includeMusic) PauseMusic(fadeOut);
    }

    public void PauseAllSoundscapes(float fadeOut = 0) => _soundscapeAudioHandler.PauseAllSoundscapes(fadeOut);

    public void ResumeLoop(string? loopId, float fadeIn = 0) => _loopAudioHandler.ResumeLoop(loopId, fadeIn);

    public void ResumeMusic(float fadeIn = 0) => ResumeLoop(_musicLoopId, fadeIn);

    public void ResumeSoundscape(string soundscapeId, float fadeIn = 0) => _soundscapeAudioHandler.ResumeSoundscape(soundscapeId, fadeIn);

    public void ResumeAllOneshots(float fadeIn = 0) => _oneShotAudioHandler.ResumeAllOneShots(fadeIn);

    public void ResumeAllLoops(float fadeIn = 0) => _loopAudioHandler.ResumeAllLoops(_musicLoopId, fadeIn);

    public void ResumeAllSources(bool includeMusic, float fadeIn = 0)
    {
        ResumeAllOneshots(fadeIn);
        ResumeAllLoops(fadeIn);
        ResumeAllSoundscapes(fadeIn);
        if (includeMusic) ResumeMusic(fadeIn);
    }

    public void ResumeAllSoundscapes(float fadeIn = 0) => _soundscapeAudioHandler.ResumeAllSoundscapes(fadeIn);

    public void StopLoop(string? loopId, float fadeOut = 0) => _loopAudioHandler.StopLoop(loopId, fadeOut, pause: false);

    public void StopMusic(float fadeOut = 0)
    {
        StopLoop(_musicLoopId, fadeOut);
        // The id is dropped at once, even if a fade-out was requested, so a later ResumeMusic or
        // GetCurrentTimeOfMusic no longer refers to that loop.
        _musicLoopId = "";
    }

    public void StopSoundscape(string soundscapeId, float fadeOut = 0) => _soundscapeAudioHandler.StopSoundscape(soundscapeId, fadeOut);

    public void StopAllOneshots(float fadeOut = 0) => _oneShotAudioHandler.StopAllOneShots(fadeOut);

    public void StopAllLoops(float fadeOut = 0) => _loopAudioHandler.StopAllLoops(_musicLoopId, fadeOut);

    public void StopAllSoundscapes(float fadeOut = 0) => _soundscapeAudioHandler.StopAllSoundscapes(fadeOut);

    public void StopAllSources(bool includeMusic, float fadeOut = 0)
    {
        StopAllOneshots(fadeOut);
        StopAllLoops(fadeOut);
        StopAllSoundscapes(fadeOut);
        // Goes through StopMusic rather than StopLoop, so that the remembered id is reset as well.
        if (includeMusic) StopMusic(fadeOut);
    }

    public void TransitionToSnapshot(string snapshot, float time) => Mixer?.BlendTo(snapshot, time);

    public void TransitionToMultipleSnapshots(string[] snapshots, float[] weights, float time) => Mixer?.BlendTo(snapshots, weights, time);

    /// <summary>
    /// A result of 1 can mean full volume, but also that there is no mixer or that it has no level
    /// for the parameter. Settings cannot be null in the conversion, since a mixer is only found
    /// through it.
    /// </summary>
    public float GetVolume(string parameterName) =>
        Mixer is { } mixer && mixer.TryGetLevel(parameterName, out var decibels) ? AudioHelper.GetNormalizedVolume(decibels, Settings!) : 1;

    /// <summary>
    /// False without a mixer, otherwise the mixer's own answer. The volume is clamped to 0 to 1
    /// before conversion, so with the default range 0.5 sets -25 dB and 2 sets 0 dB.
    /// </summary>
    public bool SetVolume(string parameterName, float normalizedVolume) =>
        Mixer is { } mixer && mixer.SetLevel(parameterName, AudioHelper.GetVolumeInDecibel(normalizedVolume, Settings!));

    public float GetCurrentTimeOfLoop(string? loopId) => _loopAudioHandler.GetCurrentTimeOfLoop(loopId);

    public float GetCurrentTimeOfMusic() => GetCurrentTimeOfLoop(_musicLoopId);
}
