/*
 * Runs soundscapes, each a set of layers that either loop or repeat at random intervals, under
 * generated identifiers. PlaySoundscape registers the state first and starts the layers when the
 * asset delivers them; looping layers start directly, the others get a RepeatOneShot routine each.
 * PlayLayer hands every sound to the loop handler and records the loop's identifier, through which
 * pausing, resuming and stopping reach it. UpdateRepeatedOneShots must run regularly, since ended
 * sounds otherwise keep counting against the asset's layer limit.
 */
using System.Collections;
using Korvex.Engine;
using Korvex.Engine.Sound;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Audio.AudioManager.Models;
using Korvex.Quendel.Audio.AudioManager.Models.Assets;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Audio.AudioManager.SubAudioManager;

/// <summary>Plays soundscapes. Every layer sound, also a repeated one-shot, goes through the loop handler.</summary>
public sealed class SoundscapeAudioHandler : AudioHandlerBase
{
    private readonly LoopAudioHandler _loopAudioHandler;
    private readonly IRoutineRunner _routineRunner;
    private readonly Dictionary<string, Soundscape> _soundscapes = [];

    public SoundscapeAudioHandler(
        IAddressableAssetsProvider assetProvider, AudioSourceManager audioSourceManager, PlaybackManager playbackManager,
        AudioAssetReferences audioAssetReferences, OneShotAudioHandler? oneShotAudioHandler, LoopAudioHandler loopAudioHandler,
        IRoutineRunner routineRunner)
        : base(assetProvider, audioSourceManager, playbackManager, audioAssetReferences)
    {
        _loopAudioHandler = loopAudioHandler;
        _routineRunner = routineRunner;
    }

    public string PlaySoundscape(string id, Transform? anchor, bool attach, float volume, float fadeInTime)
    {
        if (FindAsset(id) is not { } found) return "";
        if (found is not SoundScapeAudioAsset asset)
        {
            QuendelLogger.Instance.Warn("Audio Asset with id: " + id + " is not an soundscape!");
            return "";
        }

        var soundscapeId = Guid.NewGuid().ToString();
        // Registered before the layers are requested, so the callback finds the entry even if it
        // is called immediately.
        var soundscape = _soundscapes[soundscapeId] = new Soundscape();
        asset.EvaluateWithLayerData(AssetProvider, layers =>
        {
            // StopSoundscape removes the entry, so layers that arrive after a stop are dropped
            // here.
            if (layers is null || !_soundscapes.ContainsKey(soundscapeId)) return;
            // If the soundscape was paused and resumed before the layers arrive, they start
            // normally with the fade-in of the play call.
            if (soundscape.IsPaused) soundscape.DeferredStart = fade => Start(layers, fade);
            else Start(layers, fadeInTime);
        });
        return soundscapeId;

        void Start(List<(AudioLayerData Layer, AudioClip? Clip)> layers, float fade)
        {
            foreach (var (layer, clip) in layers)
            {
                // Only looping layers use the fade; a repeated layer first waits for a random
                // interval and then starts at full layer volume.
                if (layer.PlayType == PlayType.Loop) PlayLayer(soundscape, id, anchor, attach, volume, fade, clip, layer);
                else soundscape.Routines.Add(_routineRunner.StartRoutine(RepeatOneShot(soundscapeId, asset, id, anchor, attach, volume, clip, layer)));
            }
        }
    }

    public void PauseSoundscape(string id, float fadeOut)
    {
        if (!_soundscapes.TryGetValue(id, out var soundscape) || soundscape.IsPaused) return;
        // Also holds back the waits in RepeatOneShot and layers that are still loading, which no
        // loop identifier covers yet.
        soundscape.IsPaused = true;
        foreach (var loopId in soundscape.Loops)
        {
            // Pausing all loops may have reached it first, and a second pause would stop it permanently.
            if (_loopAudioHandler.GetAudioSourceWrappers(loopId) is not null) _loopAudioHandler.StopLoop(loopId, fadeOut, pause: true);
        }
    }

    public void ResumeSoundscape(string id, float fadeIn)
    {
        if (!_soundscapes.TryGetValue(id, out var soundscape) || !soundscape.IsPaused) return;
        soundscape.IsPaused = false;
        // Loops that ResumeAllLoops has already brought back are no longer paused, and ResumeLoop
        // leaves them as they are.
        foreach (var loopId in soundscape.Loops) _loopAudioHandler.ResumeLoop(loopId, fadeIn);
        soundscape.DeferredStart?.Invoke(fadeIn);
        // Cleared so that the next pause and resume doesn't start all layers a second time.
        soundscape.DeferredStart = null;
    }

    public void StopSoundscape(string id, float fadeOut)
    {
        // Removing the entry first also ends the condition that RepeatOneShot loops on.
        if (!_soundscapes.Remove(id, out var soundscape)) return;
        foreach (var loopId in soundscape.Loops) _loopAudioHandler.StopLoop(loopId, fadeOut, pause: false);
        foreach (var routine in soundscape.Routines) _routineRunner.StopRoutine(routine);
    }

    public void PauseAllSoundscapes(float fadeOut)
    {
        foreach (var id in _soundscapes.Keys) PauseSoundscape(id, fadeOut);
    }

    public void ResumeAllSoundscapes(float fadeIn)
    {
        foreach (var id in _soundscapes.Keys) ResumeSoundscape(id, fadeIn);
    }

    public void StopAllSoundscapes(float fadeOut)
    {
        // Works on a copy of the keys because StopSoundscape removes entries from the dictionary.
        foreach (var id in _soundscapes.Keys.ToList()) StopSoundscape(id, fadeOut);
    }

    /// <summary>Recycles the layer sounds that have ended, which makes room for the next repeat.</summary>
    public void UpdateRepeatedOneShots()
    {
        foreach (var (_, soundscape) in _soundscapes)
        {
            for (var i = soundscape.Loops.Count - 1; i >= 0; i--)
            {
                var loopId = soundscape.Loops[i];
                // A paused sound must keep its identifier, or ResumeSoundscape could not find it
                // again.
                if (_loopAudioHandler.PausedLoopAudioSources.ContainsKey(loopId)) continue;
                // Matches exactly one live, playing source, as PlayLayer passes a single clip. It
                // fails for a null list too, so a loop that was stopped elsewhere is also dropped
                // from the soundscape.
                if (_loopAudioHandler.GetAudioSourceWrappers(loopId) is [{ IsAlive: true, Source.IsPlaying: true }]) continue;
                _loopAudioHandler.StopLoop(loopId, 0, pause: false);
                soundscape.Loops.RemoveAt(i);
            }
        }
    }

    /// <summary>
    /// Plays one layer repeatedly. The waits use unscaled time and are suspended while the soundscape is paused.
    /// </summary>
    public IEnumerator RepeatOneShot(
        string soundscapeIdentifier, SoundScapeAudioAsset soundScapeAudioAsset, string id, Transform? anchor, bool attach, float volume,
        AudioClip? clip, AudioLayerData layerData)
    {
        while (_soundscapes.TryGetValue(soundscapeIdentifier, out var soundscape))
        {
            // Drawn anew for each repeat, also after one that was skipped because of the layer
            // limit.
            var wait = AudioAssetBase.RandomBetween(layerData.Frequency.MinRepeatTime, layerData.Frequency.MaxRepeatTime);

            // At least one frame passes, or a wait of 0 would never yield.
            do
            {
                yield return null;
                // A pause keeps the rest of the wait: of 2 seconds, 1.5 remain if the pause comes
                // after 0.5.
                if (!soundscape.IsPaused) wait -= Time.UnscaledDelta;
            }
            while (wait > 0 || soundscape.IsPaused);

            // Looping layers count as well: with a limit of 3, two loops leave room for one
            // repeated sound at a time. A repeat without room is skipped, not queued.
            if (soundscape.Loops.Count < soundScapeAudioAsset.MaxActiveLayers) PlayLayer(soundscape, id, anchor, attach, volume, 0, clip, layerData);
        }
    }

    private void PlayLayer(Soundscape soundscape, string id, Transform? anchor, bool attach, float volume, float fadeIn, AudioClip? clip, AudioLayerData layer)
    {
        // A factor around 1: with an offset of 0.2, a draw of -0.1 gives 0.9, so a volume of 0.5
        // and a layer volume of 0.8 result in 0.36. PlayLoop then multiplies by the asset's
        // volume.
        var variation = 1 + AudioAssetBase.RandomBetween(-layer.PercentageVolumeOffset, layer.PercentageVolumeOffset);
        var loops = layer.PlayType == PlayType.Loop;
        // Passing the clip keeps the loop out of reference counting, so each sound gets its own
        // identifier although all layers share one asset id.
        soundscape.Loops.Add(_loopAudioHandler.PlayLoop(id, anchor, attach, volume * layer.Volume * variation, fadeIn, 0, [clip], loops, null));
    }

    private sealed class Soundscape
    {
        /// <summary>The identifiers of the active layer sounds, playing or paused.</summary>
        public List<string> Loops { get; } = [];

        /// <summary>
        /// Stopped with the soundscape; during a pause they keep running but don't count down.
        /// </summary>
        public List<RoutineHandle?> Routines { get; } = [];

        public bool IsPaused { get; set; }

        /// <summary>Starts the layers if they arrived during a pause; the argument is the fade-in time.</summary>
        public Action<float>? DeferredStart { get; set; }
    }
}
