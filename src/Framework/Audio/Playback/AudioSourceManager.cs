/*
 * Lends out audio sources and takes them back, so that sounds can reuse them.
 * CreateAudioSourcePools fills one idle list per template, PrepareAudioSources takes a source for
 * each clip and configures it, and ReclaimAudioSource resets it and returns it to its list. The
 * template index carried by each wrapper ties these steps together, since it selects both the idle
 * list and the parent object.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Sound;
using Korvex.Quendel.Audio.AudioManager.Models;
using Korvex.Quendel.Audio.AudioManager.Models.Assets;

namespace Korvex.Quendel.Audio.AudioManager.SubAudioManager;

/// <summary>Keeps one pool of audio sources per source template. A pool grows on demand and never shrinks.</summary>
public sealed class AudioSourceManager(Transform globalAudioSourceRoot, AudioAssetReferences audioAssetReferences, AudioManager audioManager)
{
    /// <summary>
    /// Holds idle sources only, keyed by template index. A source in use is in no list until it is
    /// reclaimed.
    /// </summary>
    private readonly Dictionary<int, List<AudioSourceWrapper>> _availableAudioSources = [];
    private readonly Dictionary<int, Transform> _specificAudioSourceRoots = [];

    private List<AudioSourceTemplate> SourceTemplates => audioAssetReferences?.SourceTemplates.Data ?? [];

    public void CreateAudioSourcePools()
    {
        for (var index = 0; index < SourceTemplates.Count; index++)
        {
            var template = SourceTemplates[index];
            var idle = _availableAudioSources[index] = [];
            var parent = new SceneObject(template.TemplateSource!.Name + " Clones");
            parent.SetParent(globalAudioSourceRoot.Owner, keepWorldPlacement: false);
            // Must be set before the loop below, which looks up this parent for each new source.
            _specificAudioSourceRoots[index] = parent.Transform;
            for (var i = 0; i < template.PoolingCapacity; i++)
            {
                // Forcing a new source matters here: otherwise each pass would take back the one
                // just added, and a capacity of 3 would leave a single source.
                var wrapper = GetAvailableAudioSource(index, forceInstantiation: true);
                wrapper.Source.Owner.SetActive(false);
                idle.Add(wrapper);
            }
        }
    }

    /// <summary>Always returns a new wrapper, so that a stale one cannot be mistaken for the source's current use.</summary>
    public AudioSourceWrapper GetAvailableAudioSource(int index, bool forceInstantiation)
    {
        if (!forceInstantiation && _availableAudioSources.TryGetValue(index, out var idle))
        {
            while (idle.Count > 0)
            {
                var pooled = idle[0];
                idle.RemoveAt(0);
                // Sources that died while idle are dropped, and the search goes on to the next.
                if (pooled.IsAlive) return new AudioSourceWrapper(index, pooled.Source);
            }
        }

        // An index outside the template list, such as -1, uses the template from the settings and
        // the global root as parent.
        var template = index >= 0 && index < SourceTemplates.Count ? SourceTemplates[index].TemplateSource : audioManager.Settings?.SourceTemplate;
        return new AudioSourceWrapper(index, Templates.Instantiate(template!, GetAudioSourceParent(index).Owner));
    }

    /// <summary>Sets up one source per clip without starting it.</summary>
    public List<AudioSourceWrapper> PrepareAudioSources(AudioAssetBase asset, List<AudioClip?> clips, Transform? anchor, bool attach)
    {
        var wrappers = new List<AudioSourceWrapper>(clips.Count);

        // Clips and soundscape repeats can arrive after a soft reset has destroyed the pools.
        if (EngineObject.IsMissing(globalAudioSourceRoot)) return wrappers;
        if (EngineObject.IsMissing(anchor)) anchor = null;
        foreach (var clip in clips)
        {
            var wrapper = GetAvailableAudioSource(asset.SourceTemplate, forceInstantiation: false);
            var source = wrapper.Source;
            source.Owner.SetActive(true);
            if (anchor is not null && attach) source.Owner.SetParent(anchor.Owner);
            // Without attach the source stays under its present parent and is placed once, so it
            // does not follow the anchor.
            if (anchor is not null) source.Transform.SetPositionAndRotation(anchor.Position, Quaternion.Identity);
            source.Clip = clip;
            source.Group = GetMixerGroup(asset.MixerGroup);
            source.Priority = (int)asset.Priority;
            source.SpatialBlend = anchor is null ? 0 : 1;
            wrappers.Add(wrapper);
        }

        return wrappers;
    }

    public void ReclaimAudioSource(AudioSourceWrapper wrapper)
    {
        var parent = GetAudioSourceParent(wrapper.Index);
        // Once the source or its pool's parent is gone there is nothing to return, so the wrapper
        // is left alone.
        if (!wrapper.IsAlive || EngineObject.IsMissing(parent)) return;
        var source = wrapper.Source;
        source.Stop();
        source.Clip = null;
        source.Group = null;
        source.Owner.SetActive(false);
        // Undoes the move under an anchor that PrepareAudioSources made for an attached sound.
        if (source.Owner.Parent != parent.Owner) source.Owner.SetParent(parent.Owner);
        // Indexes without a template get their idle list here, on the first return.
        if (!_availableAudioSources.TryGetValue(wrapper.Index, out var idle)) idle = _availableAudioSources[wrapper.Index] = [];
        // Reclaiming a wrapper twice must not list it twice, or two later sounds would share one
        // source.
        if (!idle.Contains(wrapper)) idle.Add(wrapper);
    }

    public Transform GetAudioSourceParent(int index) => _specificAudioSourceRoots.GetValueOrDefault(index, globalAudioSourceRoot);

    public AudioMixerGroup GetMixerGroup(int index)
    {
        var groups = audioAssetReferences.MixerGroups.Data!;
        // An index out of range falls back to the first group, so the list needs at least one
        // entry.
        return groups[index >= 0 && index < groups.Count ? index : 0];
    }
}
