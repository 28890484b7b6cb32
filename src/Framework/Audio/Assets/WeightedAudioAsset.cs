/*
 * Draws one clip address by cumulative weight and loads just that clip. Evaluate takes the address
 * from SelectClip and reports a list of one, or null when there is no address or an empty one.
 * When the number of weights differs from the number of clips, SelectClip has AdjustWeightList
 * change the stored weights before it draws.
 */
using Korvex.Engine.Sound;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Core.DataManager;
using Korvex.Quendel.EditorExtensions.Attributes;

namespace Korvex.Quendel.Audio.AudioManager.Models.Assets;

/// <summary>Plays one of its clips, chosen at random by weight. Gives sounds that repeat some variation.</summary>
[CustomDisplayName("Randomized")]
public sealed class WeightedAudioAsset : AudioAsset
{
    private List<float>? _weights = [];

    public WeightedAudioAsset()
    {
    }

    public WeightedAudioAsset(int index, string objectName, string guid)
        : base(index, objectName, guid)
    {
    }

    public WeightedAudioAsset(AudioAssetBase data)
        : base(data)
    {
    }

    public List<float>? Weights
    {
        get => _weights;
        set => _weights = value;
    }

    public override void Evaluate(
        IAddressableAssetsProvider assetProvider, Action<List<AudioClip?>?>? callback, Dictionary<string, object>? parameters)
    {
        if (callback is null) return;
        if (SelectClip() is { Length: > 0 } key) LoadClip(assetProvider, key, clip => callback([clip]));
        else callback(null);
    }

    /// <summary>Null when there are no clips; the first clip when all weights are 0.</summary>
    public string? SelectClip()
    {
        if (Clips is not { Count: > 0 } clips) return null;
        // Clips is not null here, so AdjustWeightList leaves a list with one weight per clip,
        // which the sum and the loop below rely on.
        if (_weights?.Count != clips.Count) AdjustWeightList();
        var drawn = RandomBetween(0, _weights!.Sum());
        var sum = 0f;
        for (var i = 0; i < clips.Count; i++)
        {
            sum += _weights![i];
            // With weights 1, 3 and 6 the draw lies between 0 and 10; a draw of 3.5 passes the
            // first clip (sum 1) and stops at the second (sum 4).
            if (sum >= drawn) return clips[i];
        }

        // Rounding can leave the running sum just short of the draw, so the loop may end without a
        // choice.
        return clips[0];
    }

    /// <summary>Trims the weights, or pads them with 0, to one per clip.</summary>
    public void AdjustWeightList()
    {
        if (Clips is null)
        {
            _weights = null;
            return;
        }

        _weights ??= [];
        if (_weights.Count > Clips.Count) _weights.RemoveRange(Clips.Count, _weights.Count - Clips.Count);
        while (_weights.Count < Clips.Count) _weights.Add(0);
    }

    public override void CopyData(StringData data)
    {
        base.CopyData(data);
        if (data is WeightedAudioAsset asset) _weights = asset._weights?.ToList();
    }
}
