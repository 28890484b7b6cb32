/*
 * Drives the volume and the play state of single sources, either at once or through a routine that
 * changes the volume frame by frame. StartPlayback and StopPlayback first end the fade that is
 * registered for the wrapper, then act directly for a time of 0 or less, or register a new fade. A
 * fade that completes removes its own entry; UpdateFadingRoutines clears those whose source was
 * destroyed.
 */
using System.Collections;
using Korvex.Engine;
using Korvex.Quendel.Core;

namespace Korvex.Quendel.Audio.AudioManager.SubAudioManager;

/// <summary>Starts and stops single sources, with linear fades in scaled time. A new fade replaces the one that is running.</summary>
public sealed class PlaybackManager(IRoutineRunner routineRunner, AudioSourceManager audioSourceManager)
{
    /// <summary>
    /// Keyed by wrapper, not by source: a later use of the same source under a new wrapper would
    /// not find an old fade here, so fades must end before the source is reclaimed.
    /// </summary>
    private readonly Dictionary<AudioSourceWrapper, RoutineHandle?> _fadingRoutines = [];

    public void StartPlayback(AudioSourceWrapper source, float volume, float fadeInTime, bool loop, float playbackStartTime)
    {
        EndFade(source);
        if (!source.IsAlive) return;
        source.Source.Loops = loop;
        if (fadeInTime <= 0) Play(source, volume, playbackStartTime);
        else _fadingRoutines[source] = routineRunner.StartRoutine(FadeIn(source, volume, fadeInTime, playbackStartTime));
    }

    /// <summary>Pauses the source, or returns it to its pool.</summary>
    public void StopPlayback(AudioSourceWrapper? source, float fadeOutTime, bool pause)
    {
        if (source is null) return;
        EndFade(source);
        if (!source.IsAlive) return;
        if (fadeOutTime <= 0) Halt(source, reclaim: !pause);
        else _fadingRoutines[source] = routineRunner.StartRoutine(FadeOut(source, fadeOutTime, reclaim: !pause));
    }

    public IEnumerator FadeIn(AudioSourceWrapper source, float volume, float fadeTime, float clipStartTime)
    {
        var start = Time.ExactSeconds;
        Play(source, 0, clipStartTime);
        while (source.IsAlive && Time.ExactSeconds - start < fadeTime)
        {
            // Linear from 0: for a volume of 0.8 and a fade of 2 seconds, 0.5 seconds give 0.2.
            source.Source.Volume = volume * (float)(Time.ExactSeconds - start) / fadeTime;
            yield return null;
        }

        if (!source.IsAlive) yield break;
        source.Source.Volume = volume;
        _fadingRoutines.Remove(source);
    }

    public IEnumerator FadeOut(AudioSourceWrapper source, float fadeTime, bool reclaim)
    {
        var start = Time.ExactSeconds;
        // Starting from the current volume avoids a jump when this replaces an unfinished fade-in.
        var volume = source.Source.Volume;
        while (source.IsAlive && Time.ExactSeconds - start < fadeTime)
        {
            source.Source.Volume = volume * (1 - (float)(Time.ExactSeconds - start) / fadeTime);
            yield return null;
        }

        if (!source.IsAlive) yield break;
        source.Source.Volume = 0;
        // The entry goes before the halt, so no finished routine stays registered for a source
        // that is paused or back in its pool.
        _fadingRoutines.Remove(source);
        Halt(source, reclaim);
    }

    /// <summary>Forgets the fades of destroyed sources.</summary>
    public void UpdateFadingRoutines()
    {
        foreach (var (source, _) in _fadingRoutines)
        {
            // Dictionary permits Remove during its enumeration on current .NET; adding a key here
            // would throw.
            if (!source.IsAlive) _fadingRoutines.Remove(source);
        }
    }

    private static void Play(AudioSourceWrapper source, float volume, float position)
    {
        source.Source.Volume = volume;
        source.Source.Position = position;
        source.Source.Play();
    }

    private void Halt(AudioSourceWrapper source, bool reclaim)
    {
        if (reclaim) audioSourceManager.ReclaimAudioSource(source);
        else source.Source.Pause();
    }

    private void EndFade(AudioSourceWrapper source)
    {
        if (_fadingRoutines.Remove(source, out var fade)) routineRunner.StopRoutine(fade);
    }
}
