/*
 * Keeps authored playback parameters that a test panel can read and partly change, and looks up
 * the audio manager on demand. The values are passed on as they are, without range checks.
 */
using Korvex.Engine;
using Korvex.Quendel.Audio.AudioManager.Models;
using Korvex.Quendel.Core;

namespace Korvex.Quendel.Audio.AudioManager.Testing;

/// <summary>Holds the parameters with which an <see cref="AudioTestPanel"/> tries out a sound. It plays nothing by itself.</summary>
public sealed class AudioManagerTester : Component
{
    [Authored] private AudioAssetReferences? _references;
    [Authored] private Transform? _target;
    [Authored] private bool _attach;
    [Authored] private float _volume;
    [Authored] private float _fadeInTime;
    [Authored] private float _fadeOutTime;
    [Authored] private string _audioAssetId = "";

    /// <summary>
    /// Looked up on first access and then kept, so the manager must be bound in the container by
    /// then, as AudioManagerInitializer.Register does. A manager bound later is not picked up.
    /// </summary>
    public IAudioManager AudioManager => field ??= QuendelContainer.Get<IAudioManager>();

    public AudioAssetReferences? References => _references;

    public Transform? Target => _target;

    public bool Attach => _attach;

    public float Volume
    {
        get => _volume;
        set => _volume = value;
    }

    public float FadeInTime
    {
        get => _fadeInTime;
        set => _fadeInTime = value;
    }

    public float FadeOutTime
    {
        get => _fadeOutTime;
        set => _fadeOutTime = value;
    }

    public string AudioAssetId
    {
        get => _audioAssetId;
        set => _audioAssetId = value;
    }
}
