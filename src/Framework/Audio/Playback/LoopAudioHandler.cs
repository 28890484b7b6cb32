using Korvex.Engine;
using Korvex.Engine.Sound;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Audio.AudioManager.Models;

namespace Korvex.Quendel.Audio.AudioManager.SubAudioManager;

/// <summary>
/// Keeps loops under identifiers. Loops that are started by asset id are reference-counted: every play adds a reference, every
/// pause or stop releases one, and the sound ends with the last.
/// </summary>
public sealed class LoopAudioHandler(
    IAddressableAssetsProvider assetProvider, AudioSourceManager audioSourceManager, PlaybackManager playbackManager,
    AudioAssetReferences audioAssetReferences)
    : AudioHandlerBase(assetProvider, audioSourceManager, playbackManager, audioAssetReferences)
{
    private readonly Dictionary<string, List<AudioSourceWrapper>> _playingLoopAudioSources = [];
    private readonly Dictionary<string, List<AudioSourceWrapper>> _pausedLoopAudioSources = [];
    private readonly Dictionary<string, List<string>> _playingLoopAudioSourcesCache = [];

    /// <summary>The asset id of each reference-counted loop, playing or paused.</summary>
    private readonly Dictionary<string, string> _assetIds = [];

    /// <summary>Per loop, how many references were released by a pause and come back with a resume.</summary>
    private readonly Dictionary<string, int> _pausedReferences = [];

    /// <summary>Starts the loops whose clips arrived while they were paused; the argument is the fade-in time.</summary>
    private readonly Dictionary<string, Action<float>> _deferredStarts = [];

    public IReadOnlyDictionary<string, List<AudioSourceWrapper>> PlayingLoopAudioSources => _playingLoopAudioSources;

    public IReadOnlyDictionary<string, List<AudioSourceWrapper>> PausedLoopAudioSources => _pausedLoopAudioSources;

    /// <summary>Asset id to its loop's identifier, once per reference.</summary>
    public IReadOnlyDictionary<string, List<string>> PlayingLoopAudioSourcesCache => _playingLoopAudioSourcesCache;

    /// <summary>Without <paramref name="clips"/>, the asset chooses and loads its own and the loop is reference-counted.</summary>
    public string PlayLoop(
        string id, Transform? anchor, bool attach, float volume, float fadeInTime, float loopStartTime, List<AudioClip?>? clips, bool loop,
        object? condition)
    {
        if (FindAsset(id) is not { } asset) return "";
        if (clips is null && _playingLoopAudioSourcesCache.TryGetValue(id, out var references))
        {
            references.Add(references[0]);
            return references[0];
        }

        var loopId = Guid.NewGuid().ToString();
        var wrappers = _playingLoopAudioSources[loopId] = [];
        if (clips is not null)
        {
            Start(clips, fadeInTime);
            return loopId;
        }

        _playingLoopAudioSourcesCache[id] = [loopId];
        _assetIds[loopId] = id;
        asset.Evaluate(AssetProvider, OnLoaded, CreateParameters(condition));
        return loopId;

        void OnLoaded(List<AudioClip?>? loaded)
        {
            if (loaded is null) return;
            if (_playingLoopAudioSources.ContainsKey(loopId)) Start(loaded, fadeInTime);
            else if (_pausedLoopAudioSources.ContainsKey(loopId)) _deferredStarts[loopId] = fade => Start(loaded, fade);
        }

        void Start(List<AudioClip?> loaded, float fade)
        {
            foreach (var wrapper in Sources.PrepareAudioSources(asset, loaded, anchor, attach))
            {
                wrappers.Add(wrapper);
                Playback.StartPlayback(wrapper, volume * asset.Volume, fade, loop, loopStartTime);
            }
        }
    }

    /// <summary>A loop that is already paused is stopped at once, regardless of <paramref name="pause"/>.</summary>
    public void StopLoop(string? id, float fadeOutTime, bool pause)
    {
        if (string.IsNullOrEmpty(id)) return;
        if (pause && ReferencesOf(id) is not null) _pausedReferences[id] = _pausedReferences.GetValueOrDefault(id) + 1;
        RemoveCachedLoop(id, out var stillExistsInCache);
        if (stillExistsInCache) return;
        if (_playingLoopAudioSources.Remove(id, out var playing))
        {
            StopSources(playing, fadeOutTime, pause);
            if (pause)
            {
                _pausedLoopAudioSources[id] = playing;
                return;
            }
        }
        else if (_pausedLoopAudioSources.Remove(id, out var paused)) StopSources(paused, 0, pause: false);

        _assetIds.Remove(id);
        _pausedReferences.Remove(id);
        _deferredStarts.Remove(id);
    }

    public void ResumeLoop(string? id, float fadeInTime)
    {
        if (id is null) return;
        RestoreReference(id);
        if (!_pausedLoopAudioSources.Remove(id, out var wrappers)) return;
        _playingLoopAudioSources[id] = wrappers;
        ResumeSources(wrappers, fadeInTime);
        if (_deferredStarts.Remove(id, out var start)) start(fadeInTime);
    }

    /// <summary>Also pauses loops with several holders; they keep their references for the resume.</summary>
    public void PauseAllLoops(string musicLoopId, float fadeOutTime)
    {
        foreach (var id in Except(_playingLoopAudioSources, musicLoopId))
        {
            var references = ReferencesOf(id);
            if (references is { Count: > 1 })
            {
                _playingLoopAudioSources.Remove(id, out var wrappers);
                StopSources(wrappers!, fadeOutTime, pause: true);
                _pausedLoopAudioSources[id] = wrappers!;
            }
            else StopLoop(id, fadeOutTime, pause: true);
        }
    }

    public void ResumeAllLoops(string musicLoopId, float fadeInTime)
    {
        foreach (var id in Except(_pausedLoopAudioSources, musicLoopId))
        {
            // This resumes the loop for every holder that paused it, so each gets its reference back.
            while (_pausedReferences.GetValueOrDefault(id) > 0) RestoreReference(id);
            ResumeLoop(id, fadeInTime);
        }
    }

    public void StopAllLoops(string musicLoopId, float fadeOutTime)
    {
        _playingLoopAudioSourcesCache.Clear();
        foreach (var id in Except(_playingLoopAudioSources, musicLoopId)) StopLoop(id, fadeOutTime, pause: false);
        foreach (var id in Except(_pausedLoopAudioSources, musicLoopId)) StopLoop(id, fadeOutTime, pause: false);
    }

    public float GetCurrentTimeOfLoop(string? id)
    {
        if (id is null) return 0;
        var wrappers = _playingLoopAudioSources.GetValueOrDefault(id) ?? _pausedLoopAudioSources.GetValueOrDefault(id);
        return wrappers is [{ IsAlive: true } first, ..] ? first.Source.Position : 0;
    }

    /// <summary>Null unless the loop is playing.</summary>
    public List<AudioSourceWrapper>? GetAudioSourceWrappers(string id) => _playingLoopAudioSources.GetValueOrDefault(id);

    /// <summary>Releases one reference to the loop.</summary>
    public void RemoveCachedLoop(string id, out bool stillExistsInCache)
    {
        var references = ReferencesOf(id);
        references?.RemoveAt(references.Count - 1);
        stillExistsInCache = references is { Count: > 0 };
        if (references is { Count: 0 }) _playingLoopAudioSourcesCache.Remove(_assetIds[id]);
    }

    private static List<string> Except(Dictionary<string, List<AudioSourceWrapper>> loops, string musicLoopId) =>
        [.. loops.Keys.Where(id => id != musicLoopId)];

    /// <summary>Without its reference, the next play of a resumed loop's asset would start a second copy.</summary>
    private void RestoreReference(string id)
    {
        if (_pausedReferences.GetValueOrDefault(id) == 0) return;
        _pausedReferences[id]--;
        if (!_playingLoopAudioSourcesCache.TryAdd(_assetIds[id], [id])) ReferencesOf(id)?.Add(id);
    }

    private List<string>? ReferencesOf(string id) =>
        _assetIds.TryGetValue(id, out var assetId) && _playingLoopAudioSourcesCache.TryGetValue(assetId, out var references) && references[0] == id
            ? references
            : null;
}
