using Korvex.Engine.Sound;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Core.DataManager;
using Korvex.Quendel.EditorExtensions.Attributes;

namespace Korvex.Quendel.Audio.AudioManager.Models.Assets;

/// <summary>Plays the clips whose condition equals that of the play, or all of them for a play without a condition.</summary>
[CustomDisplayName("Conditional")]
public sealed class ConditionalAudioAsset : AudioAsset
{
    internal const string ConditionParameter = "condition";

    private List<string>? _conditions = [];

    public ConditionalAudioAsset()
    {
    }

    public ConditionalAudioAsset(int index, string objectName, string guid)
        : base(index, objectName, guid)
    {
    }

    public ConditionalAudioAsset(AudioAssetBase data)
        : base(data)
    {
    }

    /// <summary>One per clip.</summary>
    public List<string>? Conditions
    {
        get => _conditions;
        set => _conditions = value;
    }

    public override void Evaluate(
        IAddressableAssetsProvider assetProvider, Action<List<AudioClip?>?>? callback, Dictionary<string, object>? parameters)
    {
        if (callback is null) return;
        var keys = parameters?.GetValueOrDefault(ConditionParameter) is { } condition ? SelectClips(condition.ToString()) : Clips;
        if (Clips is { Count: > 0 }) LoadClips(assetProvider, keys!, callback);
        else callback(null);
    }

    /// <summary>Null when there are no clips; all clips when the conditions do not pair up with them.</summary>
    public List<string>? SelectClips(string? condition)
    {
        if (Clips is not { Count: > 0 } clips) return null;
        return _conditions?.Count == clips.Count ? [.. clips.Where((_, i) => _conditions[i] == condition)] : clips;
    }

    public override void CopyData(StringData data)
    {
        base.CopyData(data);
        if (data is ConditionalAudioAsset asset) _conditions = asset._conditions?.ToList();
    }
}
