using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Audio.AudioManager.Models;
using Korvex.Quendel.Audio.AudioManager.Models.Assets;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Audio.AudioManager.SubAudioManager;

/// <summary>Base class of the handlers for one-shots, loops and soundscapes.</summary>
public abstract class AudioHandlerBase(
    IAddressableAssetsProvider assetProvider, AudioSourceManager audioSourceManager, PlaybackManager playbackManager,
    AudioAssetReferences audioAssetReferences)
{
    protected IAddressableAssetsProvider AssetProvider => assetProvider;

    protected AudioSourceManager Sources => audioSourceManager;

    protected PlaybackManager Playback => playbackManager;

    protected static Dictionary<string, object>? CreateParameters(object? condition) =>
        string.IsNullOrEmpty(condition?.ToString()) ? null : new() { [ConditionalAudioAsset.ConditionParameter] = condition };

    /// <summary>Logs a warning for an unknown id.</summary>
    protected AudioAssetBase? FindAsset(string id)
    {
        if (audioAssetReferences.TryGetData(id, out var asset)) return asset;
        QuendelLogger.Instance.Warn("Couldn't find Audio Asset with id: " + id);
        return null;
    }

    /// <summary>Pauses or stops the sources, remembering their volumes for <see cref="ResumeSources"/>.</summary>
    protected void StopSources(List<AudioSourceWrapper> wrappers, float fadeOutTime, bool pause)
    {
        foreach (var wrapper in wrappers)
        {
            if (wrapper.IsAlive) wrapper.Volume = wrapper.Source.Volume;
            playbackManager.StopPlayback(wrapper, fadeOutTime, pause);
        }
    }

    /// <summary>Each source keeps its loop flag: a soundscape's bird call must not start looping because it was paused.</summary>
    protected void ResumeSources(List<AudioSourceWrapper> wrappers, float fadeInTime)
    {
        foreach (var wrapper in wrappers)
        {
            if (wrapper.IsAlive) playbackManager.StartPlayback(wrapper, wrapper.Volume, fadeInTime, wrapper.Source.Loops, wrapper.Source.Position);
        }
    }
}
