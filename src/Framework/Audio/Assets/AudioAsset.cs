/*
 * Resolves a list of clip addresses into loaded clips for one play. Evaluate hands the whole list
 * to the inherited LoadClips, which reports every result together, with null for a clip that
 * failed.
 */
using Korvex.Engine.Sound;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Core.DataManager;
using Korvex.Quendel.EditorExtensions.Attributes;

namespace Korvex.Quendel.Audio.AudioManager.Models.Assets;

/// <summary>Plays all its clips at once, each on its own source.</summary>
[CustomDisplayName("Default")]
public class AudioAsset : AudioAssetBase
{
    private List<string>? _clips = [];

    public AudioAsset()
    {
    }

    public AudioAsset(int index, string objectName, string guid)
        : base(index, objectName, guid)
    {
    }

    public AudioAsset(AudioAssetBase data)
        : base(data)
    {
    }

    /// <summary>The addresses of the clips.</summary>
    public List<string>? Clips
    {
        get => _clips;
        set => _clips = value;
    }

    internal override IEnumerable<string> ClipKeys => _clips ?? [];

    public override void Evaluate(
        IAddressableAssetsProvider assetProvider, Action<List<AudioClip?>?>? callback, Dictionary<string, object>? parameters)
    {
        if (callback is null) return;
        // LoadClips calls back only from inside its per-clip handler, so an empty list would never
        // get an answer; null is reported for it instead.
        if (_clips is { Count: > 0 }) LoadClips(assetProvider, _clips, callback);
        else callback(null);
    }

    public override void CopyData(StringData data)
    {
        base.CopyData(data);
        // The list is copied, so later edits to one asset's clips leave the other's alone.
        if (data is AudioAsset asset) _clips = asset._clips?.ToList();
    }
}
