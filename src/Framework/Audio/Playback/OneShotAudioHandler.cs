/*
 * Plays pooled sources that are expected to end by themselves and keeps each one in a playing or a
 * paused list. PlayOneShot fills the playing list, pausing and resuming move the whole content
 * from one list to the other, and StopAllOneShots empties both. UpdateOneshotSources has to be
 * called repeatedly: within this class, nothing else notices that a sound has ended and gives its
 * source back through the playback manager.
 */
using Korvex.Engine;
using Korvex.Engine.Sound;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Audio.AudioManager.Models;

namespace Korvex.Quendel.Audio.AudioManager.SubAudioManager;

/// <summary>Plays sounds once and returns their sources to the pools when they end.</summary>
public sealed class OneShotAudioHandler(
    IAddressableAssetsProvider assetProvider, AudioSourceManager audioSourceManager, PlaybackManager playbackManager,
    AudioAssetReferences audioAssetReferences)
    : AudioHandlerBase(assetProvider, audioSourceManager, playbackManager, audioAssetReferences)
{
    private readonly List<AudioSourceWrapper> _playingOneshotAudioSources = [];
    private readonly List<AudioSourceWrapper> _pausedOneshotAudioSources = [];

    /// <summary>Without <paramref name="clips"/>, the asset chooses and loads its own.</summary>
    public void PlayOneShot(string id, Transform? anchor, bool attach, float volume, float fadeInTime, List<AudioClip?>? clips, object? condition)
    {
        if (FindAsset(id) is not { } asset) return;
        if (clips is null) asset.Evaluate(AssetProvider, Start, CreateParameters(condition));
        else Start(clips);

        // Runs at once for given clips, otherwise when the asset delivers its own; a null result
        // is handled as an empty list.
        void Start(List<AudioClip?>? loaded)
        {
            foreach (var wrapper in Sources.PrepareAudioSources(asset, loaded ?? [], anchor, attach))
            {
                _playingOneshotAudioSources.Add(wrapper);
                Playback.StartPlayback(wrapper, volume * asset.Volume, fadeInTime, loop: false, 0);
            }
        }
    }

    public void PauseAllOneShots(float fadeOutTime)
    {
        StopSources(_playingOneshotAudioSources, fadeOutTime, pause: true);
        // Paused wrappers leave the playing list so that UpdateOneshotSources can't take them for
        // ended sounds and reclaim them.
        _pausedOneshotAudioSources.AddRange(_playingOneshotAudioSources);
        _playingOneshotAudioSources.Clear();
    }

    public void ResumeAllOneShots(float fadeInTime)
    {
        ResumeSources(_pausedOneshotAudioSources, fadeInTime);
        _playingOneshotAudioSources.AddRange(_pausedOneshotAudioSources);
        _pausedOneshotAudioSources.Clear();
    }

    public void StopAllOneShots(float fadeOutTime)
    {
        StopSources(_playingOneshotAudioSources, fadeOutTime, pause: false);
        _playingOneshotAudioSources.Clear();
        // Paused sounds are stopped with a fade of 0, whatever fadeOutTime is.
        StopSources(_pausedOneshotAudioSources, 0, pause: false);
        _pausedOneshotAudioSources.Clear();
    }

    public void UpdateOneshotSources()
    {
        // Runs backwards because RemoveAt shifts the entries behind i, which have been checked by
        // then.
        for (var i = _playingOneshotAudioSources.Count - 1; i >= 0; i--)
        {
            var wrapper = _playingOneshotAudioSources[i];
            if (wrapper.IsAlive && wrapper.Source.IsPlaying) continue;

            // This also ends a fade-in that is longer than the clip, which would go on to change the source's next sound.
            Playback.StopPlayback(wrapper, 0, pause: false);
            _playingOneshotAudioSources.RemoveAt(i);
        }
    }
}
