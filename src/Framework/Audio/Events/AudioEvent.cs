using Korvex.Engine;
using Korvex.Quendel.Audio.AudioManager;

namespace Korvex.Quendel.Audio.AudioEventHandler;

/// <summary>A named request to the audio manager, authored on an <see cref="AudioEventHandler"/>.</summary>
public abstract class AudioEvent
{
    private string _name = "";
    private bool _foldout = true;

    /// <summary>Unique within its handler.</summary>
    public string Name
    {
        get => _name;
        init => _name = value;
    }

    /// <summary>Whether an authoring tool shows the event's fields.</summary>
    public bool Foldout
    {
        get => _foldout;
        set => _foldout = value;
    }
}

/// <summary>An event that happens at once and cannot be paused or stopped.</summary>
public abstract class InvokableAudioEvent : AudioEvent
{
    public abstract void Invoke(IAudioManager audioManager, AudioEventHandler audioEventHandler);
}

/// <summary>An event that plays an audio asset.</summary>
public abstract class AssetAudioEvent : AudioEvent
{
    private string _audioAssetGuid = "";
    private bool _overrideAssetSettings = false;
    private float _volume = 0;

    public string AudioAssetGuid => _audioAssetGuid;

    /// <summary>The asset's own volume applies on top of this.</summary>
    protected float Volume => _overrideAssetSettings ? Math.Max(0, _volume) : 1;

    /// <returns>The identifier of the loop or soundscape; null for other kinds.</returns>
    public abstract string? Play(IAudioManager audioManager, AudioEventHandler audioEventHandler, Transform? anchor);

    public virtual void Pause(IAudioManager audioManager, AudioEventHandler audioEventHandler, string? loopIdentifier)
    {
    }

    public virtual void Resume(IAudioManager audioManager, AudioEventHandler audioEventHandler, string? loopIdentifier)
    {
    }

    public virtual void Stop(IAudioManager audioManager, AudioEventHandler audioEventHandler, string? loopIdentifier)
    {
    }

    protected static bool IsLocal(AudioEventHandler handler) => handler.AudioPositioning == AudioPositioning.Local;
}
