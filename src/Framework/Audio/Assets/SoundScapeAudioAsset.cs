/*
 * Loads the clips of an ambience's layers and keeps each clip paired with the layer that describes
 * its volume and timing. EvaluateWithLayerData does the loading, and Evaluate wraps it and drops
 * the layers for callers that want only clips. The layer limit is merely stored here and plays no
 * part in loading.
 */
using Korvex.Engine.Sound;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Core.DataManager;
using Korvex.Quendel.EditorExtensions.Attributes;

namespace Korvex.Quendel.Audio.AudioManager.Models.Assets;

/// <summary>An ambience made of loops and of one-shots that repeat after random waits.</summary>
[CustomDisplayName("Soundscape")]
public sealed class SoundScapeAudioAsset : AudioAssetBase
{
    private int _maxActiveLayers = 10;
    private List<AudioLayerData>? _audioLayers = [];

    public SoundScapeAudioAsset()
    {
    }

    public SoundScapeAudioAsset(int index, string objectName, string guid)
        : base(index, objectName, guid)
    {
    }

    public SoundScapeAudioAsset(AudioAssetBase data)
        : base(data)
    {
    }

    /// <summary>A repeated one-shot skips its turn while this many layers play. Loops count, but always start.</summary>
    public int MaxActiveLayers
    {
        get => _maxActiveLayers;
        set => _maxActiveLayers = value;
    }

    public List<AudioLayerData>? AudioLayers
    {
        get => _audioLayers;
        set => _audioLayers = value;
    }

    internal override IEnumerable<string> ClipKeys => (_audioLayers ?? []).Select(static layer => layer.AudioClip);

    public override void Evaluate(
        IAddressableAssetsProvider assetProvider, Action<List<AudioClip?>?>? callback, Dictionary<string, object>? parameters)
    {
        // The callback is tested here because the wrapping lambda is itself never null, so the
        // check in EvaluateWithLayerData could not catch a missing one.
        if (callback is not null) EvaluateWithLayerData(assetProvider, layers => callback(layers?.ConvertAll(static pair => pair.Clip)));
    }

    /// <summary>Calls back once every layer's clip has arrived, in the order of arrival.</summary>
    public void EvaluateWithLayerData(IAddressableAssetsProvider assetProvider, Action<List<(AudioLayerData Layer, AudioClip? Clip)>?>? callback)
    {
        if (callback is null) return;
        if (_audioLayers is not { Count: > 0 } layers)
        {
            callback(null);
            return;
        }

        var loaded = new List<(AudioLayerData, AudioClip?)>(layers.Count);
        foreach (var layer in layers)
        {
            LoadClip(assetProvider, layer.AudioClip, clip =>
            {
                loaded.Add((layer, clip));
                // A failed load adds a pair with a null clip and so still counts: with three
                // layers and one failure, the callback comes at the third arrival, with three
                // pairs.
                if (loaded.Count == layers.Count) callback(loaded);
            });
        }
    }

    public override void CopyData(StringData data)
    {
        base.CopyData(data);
        if (data is not SoundScapeAudioAsset asset) return;
        _maxActiveLayers = asset._maxActiveLayers;
        // Each layer is cloned along with the list, so the two assets share no layer object.
        _audioLayers = asset._audioLayers?.ConvertAll(static layer => layer with { });
    }
}
