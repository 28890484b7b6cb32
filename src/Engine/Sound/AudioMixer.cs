using Korvex.Engine.Assets;

namespace Korvex.Engine.Sound;

/// <summary>
/// Holds the mixer groups, their exposed level parameters, and snapshots: presets of level offsets that apply on top of the
/// player's settings.
/// </summary>
public sealed class AudioMixer : DataAsset
{
    [Authored] private List<AudioMixerGroup> _groups = [];

    /// <summary>Snapshot name to group name to offset in decibels. Groups that a snapshot omits get 0.</summary>
    [Authored] private Dictionary<string, Dictionary<string, float>> _snapshots = [];

    public IReadOnlyList<AudioMixerGroup> Groups => _groups;

    public bool HasSnapshot(string name) => _snapshots.ContainsKey(name);

    /// <returns>False when no group has such a parameter.</returns>
    public bool TryGetLevel(string parameter, out float decibels)
    {
        var group = Find(parameter);
        decibels = group?.Level ?? 0;
        return group is not null;
    }

    /// <inheritdoc cref="TryGetLevel"/>
    public bool SetLevel(string parameter, float decibels)
    {
        if (Find(parameter) is not { } group) return false;
        group.Level = decibels;
        return true;
    }

    /// <returns>False when there is no such snapshot; then nothing changes.</returns>
    public bool BlendTo(string snapshot, float seconds) => BlendTo([snapshot], [1], seconds);

    /// <summary>Blends to a weighted mix of several snapshots.</summary>
    /// <returns>False when one of them does not exist, or none has any weight; then nothing changes.</returns>
    public bool BlendTo(IReadOnlyList<string> snapshots, IReadOnlyList<float> weights, float seconds)
    {
        var total = weights.Take(snapshots.Count).Sum();
        if (total <= 0 || weights.Count < snapshots.Count || !snapshots.All(HasSnapshot)) return false;
        foreach (var group in _groups)
        {
            var level = 0f;
            for (var i = 0; i < snapshots.Count; i++)
                level += _snapshots[snapshots[i]].GetValueOrDefault(group.Name) * weights[i] / total;
            group.BlendTo(level, seconds);
        }

        return true;
    }

    private AudioMixerGroup? Find(string parameter)
    {
        foreach (var group in _groups)
            if (parameter.Length > 0 && group.Parameter == parameter) return group;
        return null;
    }
}
