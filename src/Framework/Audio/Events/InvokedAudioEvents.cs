using Korvex.Quendel.Audio.AudioManager;
using Korvex.Quendel.EditorExtensions.Attributes;

namespace Korvex.Quendel.Audio.AudioEventHandler;

/// <summary>Triggers several events in order.</summary>
[CustomDisplayName("Multi", 3)]
public sealed class MultiAudioEvent : InvokableAudioEvent
{
    private List<AudioEvent> _audioEvents = [];

    public IReadOnlyList<AudioEvent> AudioEvents => _audioEvents;

    public override void Invoke(IAudioManager audioManager, AudioEventHandler audioEventHandler)
    {
        foreach (var audioEvent in _audioEvents) audioEventHandler.TriggerAudioEvent(audioEvent);
    }
}

/// <summary>Fades the mixer to one snapshot.</summary>
[CustomDisplayName("Snapshot/Single", 6)]
public sealed class SingleSnapshotAudioEvent : InvokableAudioEvent
{
    private string _snapshot = "";
    private float _transitionTime = 0;

    public override void Invoke(IAudioManager audioManager, AudioEventHandler audioEventHandler) =>
        audioManager.TransitionToSnapshot(_snapshot, _transitionTime);
}

/// <summary>Fades the mixer to a weighted mix of at least two snapshots. Not used by the game.</summary>
[CustomDisplayName("Snapshot/MultipleWeighted", 6)]
public sealed class MultipleWeightSnapshotAudioEvent : InvokableAudioEvent
{
    private string[] _snapshots = [];
    private float[] _snapShotWeights = [];
    private float _transitionTime = 0;

    public override void Invoke(IAudioManager audioManager, AudioEventHandler audioEventHandler)
    {
        if (_snapshots.Length > 1) audioManager.TransitionToMultipleSnapshots(_snapshots, _snapShotWeights, _transitionTime);
    }
}

/// <summary>Fades the mixer to a point between two snapshots.</summary>
[CustomDisplayName("Snapshot/Blend", 6)]
public sealed class BlendSnapshotsAudioEvent : AudioEvent
{
    private string _snapshotZero = "";
    private string _snapshotOne = "";
    private float _transitionTime = 0;
    private float _blendValue = 0;

    /// <summary>Without a <paramref name="blend"/>, the authored one is used.</summary>
    public void Invoke(IAudioManager audioManager, float? blend = null)
    {
        var weight = blend ?? _blendValue;
        audioManager.TransitionToMultipleSnapshots([_snapshotZero, _snapshotOne], [1 - weight, weight], _transitionTime);
    }
}
