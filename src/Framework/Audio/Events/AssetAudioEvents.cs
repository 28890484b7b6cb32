/*
 * Turns authored audio events into calls on the audio manager, one class for each way of playing
 * an asset. The handler's positioning picks the overload: local sounds get the anchor and follow
 * it, global ones get none. Loops and soundscapes record the identifier of each play with the
 * handler under the event's name, and later pause, resume and stop calls get it back from there.
 * One-shots and music record nothing and return null.
 */
using Korvex.Engine;
using Korvex.Quendel.Audio.AudioManager;
using Korvex.Quendel.EditorExtensions.Attributes;

namespace Korvex.Quendel.Audio.AudioEventHandler;

/// <summary>Plays an asset once.</summary>
[CustomDisplayName("Oneshot", 1)]
public sealed class OneShotAudioEvent : AssetAudioEvent
{
    public override string? Play(IAudioManager audioManager, AudioEventHandler audioEventHandler, Transform? anchor)
    {
        if (IsLocal(audioEventHandler)) audioManager.PlayOneshot(AudioAssetGuid, anchor, true, Volume);
        else audioManager.PlayOneshot(AudioAssetGuid, Volume);
        // There is no identifier to hand back, and the inherited pause, resume and stop do
        // nothing, so a one-shot started here cannot be ended through its event.
        return null;
    }
}

/// <summary>Loops an asset; each play needs its own stop. It starts at full volume, and fades in only on resume.</summary>
[CustomDisplayName("Loop", 2)]
public class LoopAudioEvent : AssetAudioEvent
{
    private float _fadeOutTimeInSeconds = 1;
    private float _fadeInTimeInSeconds = 1;

    public float FadeOutTimeInSeconds => _fadeOutTimeInSeconds;

    public float FadeInTimeInSeconds => _fadeInTimeInSeconds;

    public override string? Play(IAudioManager audioManager, AudioEventHandler audioEventHandler, Transform? anchor)
    {
        var id = IsLocal(audioEventHandler) ? audioManager.PlayLoop(AudioAssetGuid, anchor, true, Volume) : audioManager.PlayLoop(AudioAssetGuid, Volume);
        // RecordPlay drops an empty identifier, so an unknown asset leaves no play behind to pause
        // or stop. Two plays of one looping asset record the same identifier twice, which keeps
        // the record in step with the loop's references.
        audioEventHandler.RecordPlay(Name, id);
        return id;
    }

    public override void Pause(IAudioManager audioManager, AudioEventHandler audioEventHandler, string? loopIdentifier)
    {
        // One call per play, because each releases one reference and the loop pauses with the last.
        foreach (var id in audioEventHandler.GetPlays(Name, loopIdentifier)) audioManager.PauseLoop(id, _fadeOutTimeInSeconds);
    }

    public override void Resume(IAudioManager audioManager, AudioEventHandler audioEventHandler, string? loopIdentifier)
    {
        foreach (var id in audioEventHandler.GetPlays(Name, loopIdentifier)) audioManager.ResumeLoop(id, _fadeInTimeInSeconds);
    }

    public override void Stop(IAudioManager audioManager, AudioEventHandler audioEventHandler, string? loopIdentifier)
    {
        // Without an identifier this ends the oldest recorded play, so three plays need three
        // calls. TakePlay returns null if nothing is recorded and none was given, and then no stop
        // is sent; a given identifier is passed on even if it was not recorded.
        if (audioEventHandler.TakePlay(Name, loopIdentifier) is { } id) audioManager.StopLoop(id, _fadeOutTimeInSeconds);
    }
}

/// <summary>Fades a soundscape in. Each play starts another one and needs its own stop.</summary>
[CustomDisplayName("Soundscape", 5)]
public sealed class SoundScapeAudioEvent : LoopAudioEvent
{
    /// <summary>
    /// Records plays as the base class does, but the identifiers belong to soundscapes. Pause,
    /// Resume and Stop must therefore be overridden along with Play, or they would reach the
    /// manager's loop methods.
    /// </summary>
    public override string? Play(IAudioManager audioManager, AudioEventHandler audioEventHandler, Transform? anchor)
    {
        var id = IsLocal(audioEventHandler)
            ? audioManager.PlaySoundscape(AudioAssetGuid, anchor, true, Volume, FadeInTimeInSeconds)
            : audioManager.PlaySoundscape(AudioAssetGuid, Volume, FadeInTimeInSeconds);
        audioEventHandler.RecordPlay(Name, id);
        return id;
    }

    public override void Pause(IAudioManager audioManager, AudioEventHandler audioEventHandler, string? loopIdentifier)
    {
        foreach (var id in audioEventHandler.GetPlays(Name, loopIdentifier)) audioManager.PauseSoundscape(id, FadeOutTimeInSeconds);
    }

    public override void Resume(IAudioManager audioManager, AudioEventHandler audioEventHandler, string? loopIdentifier)
    {
        foreach (var id in audioEventHandler.GetPlays(Name, loopIdentifier)) audioManager.ResumeSoundscape(id, FadeInTimeInSeconds);
    }

    public override void Stop(IAudioManager audioManager, AudioEventHandler audioEventHandler, string? loopIdentifier)
    {
        if (audioEventHandler.TakePlay(Name, loopIdentifier) is { } id) audioManager.StopSoundscape(id, FadeOutTimeInSeconds);
    }
}

/// <summary>How new music replaces the old.</summary>
public enum AudioTransition
{
    CrossFade = 0,
    Instant = 1,

    /// <summary>The new music takes twice as long to fade in as the old one takes to fade out.</summary>
    SuccessiveFading = 2,
}

/// <summary>Replaces the music.</summary>
[CustomDisplayName("Music", 4)]
public sealed class MusicAudioEvent : AssetAudioEvent
{
    private AudioTransition _transition = AudioTransition.CrossFade;
    private float _crossFadeTimeInSeconds = 1;
    /// <summary>
    /// Used by Pause and Stop, as the fade-in time is by Resume. Play takes both of its fades from
    /// the cross-fade time instead.
    /// </summary>
    private float _fadeOutTimeInSeconds = 1;
    private float _fadeInTimeInSeconds = 1;

    public override string? Play(IAudioManager audioManager, AudioEventHandler audioEventHandler, Transform? anchor)
    {
        var fadeOut = _transition == AudioTransition.Instant ? 0 : _crossFadeTimeInSeconds;
        // With a cross-fade time of 1, CrossFade gives 1 second out and 1 in, Instant gives 0 and
        // 0, and SuccessiveFading gives 1 out and 2 in.
        var fadeIn = _transition == AudioTransition.SuccessiveFading ? 2 * fadeOut : fadeOut;
        if (IsLocal(audioEventHandler)) audioManager.PlayMusic(AudioAssetGuid, anchor, true, Volume, fadeIn, fadeOut);
        else audioManager.PlayMusic(AudioAssetGuid, Volume, fadeIn, fadeOut);
        return null;
    }

    /// <summary>
    /// The manager's music calls take no identifier, so this one is ignored. Pause, Resume and Stop
    /// act on the current music, even if another event started it.
    /// </summary>
    public override void Pause(IAudioManager audioManager, AudioEventHandler audioEventHandler, string? loopIdentifier) =>
        audioManager.PauseMusic(_fadeOutTimeInSeconds);

    public override void Resume(IAudioManager audioManager, AudioEventHandler audioEventHandler, string? loopIdentifier) =>
        audioManager.ResumeMusic(_fadeInTimeInSeconds);

    public override void Stop(IAudioManager audioManager, AudioEventHandler audioEventHandler, string? loopIdentifier) =>
        audioManager.StopMusic(_fadeOutTimeInSeconds);
}
