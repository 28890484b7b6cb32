using System.Diagnostics.CodeAnalysis;
using Korvex.Engine;
using Korvex.Quendel.Audio.AudioManager;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Audio.AudioEventHandler;

/// <summary>Whether a handler's sounds come from its anchor or have no position.</summary>
public enum AudioPositioning
{
    Local = 0,
    Global = 1,
}

/// <summary>Plays, pauses, resumes and stops its authored audio events by name. Controls and clip events can call it.</summary>
public sealed class AudioEventHandler : Component
{
    [Authored] private AudioPositioning _audioPositioning = AudioPositioning.Global;
    [Authored] private bool _useCustomAnchor;
    [Authored] private Transform? _anchorTransform;
    [Authored] private List<AudioEvent> _audioEvents = [];

    private readonly Dictionary<string, List<string>> _audioEventNameToLoopIdentifier = [];
    private Dictionary<string, AudioEvent>? _audioEventsDictionary;

    public IReadOnlyList<AudioEvent> AudioEvents => _audioEvents;

    public AudioPositioning AudioPositioning => _audioPositioning;

    public IAudioManager AudioManager => field ??= QuendelContainer.Get<IAudioManager>();

    /// <summary>Event name to the loop or soundscape identifier of each play that has not been stopped, oldest first.</summary>
    public IReadOnlyDictionary<string, List<string>> AudioEventNameToLoopIdentifier => _audioEventNameToLoopIdentifier;

    private Transform? Anchor => _useCustomAnchor ? _anchorTransform : Transform;

    /// <summary>Plays an event of any kind.</summary>
    public void PlayAudioEvent(string eventName)
    {
        InvokeSnapshotAudioEvent(eventName);
        PlayAudioEventWithLoopIdentifier(eventName);
    }

    /// <summary>Plays an asset event; other kinds are ignored.</summary>
    public string? PlayAudioEventWithLoopIdentifier(string eventName) => FindAssetEvent(eventName)?.Play(AudioManager, this, Anchor);

    /// <summary>Invokes a snapshot or multi event; asset events are ignored.</summary>
    public void InvokeSnapshotAudioEvent(string eventName)
    {
        if (!TryGetAudioEvent(eventName, out var audioEvent)) return;
        (audioEvent as InvokableAudioEvent)?.Invoke(AudioManager, this);
        (audioEvent as BlendSnapshotsAudioEvent)?.Invoke(AudioManager);
    }

    public void PlayBlendSnapshotAudioEvent(string eventName, float blend)
    {
        if (TryGetAudioEvent(eventName, out var audioEvent)) (audioEvent as BlendSnapshotsAudioEvent)?.Invoke(AudioManager, blend);
    }

    public void StopAudioEvent(string eventName) => StopAudioEvent(eventName, null);

    public void StopAudioEvent(string eventName, string? loopIdentifier) => FindAssetEvent(eventName)?.Stop(AudioManager, this, loopIdentifier);

    public void PauseAudioEvent(string eventName) => PauseAudioEvent(eventName, null);

    public void PauseAudioEvent(string eventName, string? loopIdentifier) => FindAssetEvent(eventName)?.Pause(AudioManager, this, loopIdentifier);

    public void ResumeLoopingAudioEvent(string eventName) => ResumeLoopingAudioEvent(eventName, null);

    public void ResumeLoopingAudioEvent(string eventName, string? loopIdentifier) => FindAssetEvent(eventName)?.Resume(AudioManager, this, loopIdentifier);

    /// <summary>Plays an event that need not be in this handler's list. A blend event gets the blend 0.</summary>
    public void TriggerAudioEvent(AudioEvent? audioEvent)
    {
        (audioEvent as AssetAudioEvent)?.Play(AudioManager, this, Anchor);
        (audioEvent as BlendSnapshotsAudioEvent)?.Invoke(AudioManager, 0);
        (audioEvent as InvokableAudioEvent)?.Invoke(AudioManager, this);
    }

    public void StopMusic(float fadeOutTimeInSeconds) => AudioManager.StopMusic(fadeOutTimeInSeconds);

    public void PauseMusic(float fadeOutTimeInSeconds) => AudioManager.PauseMusic(fadeOutTimeInSeconds);

    public void ResumeMusic(float fadeInTimeInSeconds) => AudioManager.ResumeMusic(fadeInTimeInSeconds);

    public void StopAudio(float fadeOutTimeInSeconds) => AudioManager.StopAllSources(includeMusic: true, fadeOutTimeInSeconds);

    public void PauseAudio(float fadeOutTimeInSeconds) => AudioManager.PauseAllSources(includeMusic: true, fadeOutTimeInSeconds);

    public void ResumeAudio(float fadeInTimeInSeconds) => AudioManager.ResumeAllSources(includeMusic: true, fadeInTimeInSeconds);

    /// <summary>Logs a warning for an unknown name.</summary>
    public bool TryGetAudioEvent(string eventName, [NotNullWhen(true)] out AudioEvent? audioEventRet)
    {
        if ((_audioEventsDictionary ??= IndexEvents()).TryGetValue(eventName, out audioEventRet)) return true;
        QuendelLogger.Instance.Warn("AudioEventHandler: Tried to fetch audio event, but " + eventName + " was non-existent");
        return false;
    }

    internal void RecordPlay(string eventName, string loopIdentifier)
    {
        if (loopIdentifier.Length == 0) return;
        if (!_audioEventNameToLoopIdentifier.TryAdd(eventName, [loopIdentifier])) _audioEventNameToLoopIdentifier[eventName].Add(loopIdentifier);
    }

    /// <summary>The given identifier, or without one all that are recorded for the event.</summary>
    internal List<string> GetPlays(string eventName, string? loopIdentifier) =>
        loopIdentifier is null ? _audioEventNameToLoopIdentifier.GetValueOrDefault(eventName, []) : [loopIdentifier];

    /// <summary>Forgets one play and returns its identifier: the given one, or without one the oldest.</summary>
    internal string? TakePlay(string eventName, string? loopIdentifier)
    {
        if (!_audioEventNameToLoopIdentifier.TryGetValue(eventName, out var plays)) return loopIdentifier;
        loopIdentifier ??= plays[0];
        plays.Remove(loopIdentifier);
        if (plays.Count == 0) _audioEventNameToLoopIdentifier.Remove(eventName);
        return loopIdentifier;
    }

    protected override void OnCreated() => _audioEventsDictionary ??= IndexEvents();

    private AssetAudioEvent? FindAssetEvent(string eventName) => TryGetAudioEvent(eventName, out var audioEvent) ? audioEvent as AssetAudioEvent : null;

    private Dictionary<string, AudioEvent> IndexEvents()
    {
        var events = new Dictionary<string, AudioEvent>();
        foreach (var audioEvent in _audioEvents)
        {
            if (events.TryAdd(audioEvent.Name, audioEvent)) continue;
            QuendelLogger.Instance.Warn(
                "AudioEventHandler: Multiple Audio Events with the same name (" + audioEvent.Name + ") found on object " + Name + "! Will be ignored!");
        }

        return events;
    }
}
