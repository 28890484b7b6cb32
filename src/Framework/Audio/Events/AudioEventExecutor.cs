using Korvex.Engine;

namespace Korvex.Quendel.Audio.AudioEventHandler;

/// <summary>A blend event and the blend to play it with. Not used by the game.</summary>
public record struct SnapshotBlendData(string AudioEventName, float BlendValue);

/// <summary>Plays audio events when its object starts. Not used by the game.</summary>
public sealed class AudioEventExecutor : Component
{
    /// <summary>Defaults to the handler on this object.</summary>
    [Authored] private AudioEventHandler? _audioEventHandler;

    [Authored] private List<string> _audioEventsToExecute = [];
    [Authored] private List<SnapshotBlendData> _snapshotBlendEventsToExecute = [];

    protected override void OnStarted()
    {
        _audioEventHandler ??= GetComponent<AudioEventHandler>() ?? throw new InvalidOperationException($"{this} has no AudioEventHandler.");
        foreach (var name in _audioEventsToExecute) _audioEventHandler.PlayAudioEvent(name);
        foreach (var (name, blend) in _snapshotBlendEventsToExecute) _audioEventHandler.PlayBlendSnapshotAudioEvent(name, blend);
    }
}
