using System.Numerics;

namespace Korvex.Engine.Sound;

/// <summary>
/// Plays one clip at a time, in 2D or 3D. Playback follows the host's unscaled clock, so it ends on time even without an audio
/// device.
/// </summary>
public sealed class AudioSource : Component
{
    [Authored] private AudioClip? _clip;

    /// <summary>Null to bypass the mixer.</summary>
    [Authored] private AudioMixerGroup? _group;

    [Authored] private bool _playsOnEnable;
    [Authored] private bool _loops;
    [Authored] private float _volume = 1;
    [Authored] private float _pitch = 1;

    /// <summary>When too many sounds play, those with the highest values are muted first.</summary>
    [Authored] private int _priority = 128;

    /// <summary>0 is fully 2D, 1 is fully 3D.</summary>
    [Authored] private float _spatialBlend;

    [Authored] private float _nearDistance = 10;
    [Authored] private float _farDistance = 500;

    private double _position;
    private bool _hasEnded;

    /// <summary>Assigning a different clip stops playback.</summary>
    public AudioClip? Clip
    {
        get => _clip;
        set
        {
            if (ReferenceEquals(_clip, value)) return;
            Stop();
            _clip = value;
        }
    }

    public AudioMixerGroup? Group
    {
        get => _group;
        set => _group = value;
    }

    public bool Loops
    {
        get => _loops;
        set => _loops = value;
    }

    public float Volume
    {
        get => _volume;
        set => _volume = value;
    }

    /// <summary>2 is twice as fast and an octave higher.</summary>
    public float Pitch
    {
        get => _pitch;
        set => _pitch = value;
    }

    public int Priority
    {
        get => _priority;
        set => _priority = value;
    }

    public float SpatialBlend
    {
        get => _spatialBlend;
        set => _spatialBlend = value;
    }

    /// <summary>The distance in metres within which the sound plays at full volume.</summary>
    public float NearDistance
    {
        get => _nearDistance;
        set => _nearDistance = value;
    }

    /// <summary>The distance in metres beyond which the sound is silent.</summary>
    public float FarDistance
    {
        get => _farDistance;
        set => _farDistance = value;
    }

    /// <summary>True while playing; false once the clip has ended.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>The playback position in seconds. Setting it seeks.</summary>
    public float Position
    {
        get => (float)_position;
        set
        {
            _position = Math.Clamp(value, 0, IsMissing(_clip) ? 0 : _clip.Length);
            _hasEnded = false;
            JustStarted = true;
            PlaybackId++;
        }
    }

    /// <summary>Changes on every play, pause and seek, so it identifies one uninterrupted playback.</summary>
    internal int PlaybackId { get; private set; }

    /// <summary>The playback for which the mix last started a voice.</summary>
    internal int MixedPlaybackId { get; set; }

    /// <summary>True if playback started since the mix was last updated; this frame's elapsed time then does not apply.</summary>
    internal bool JustStarted { get; set; }

    /// <summary>True while the source is registered with the <see cref="SoundStage"/>.</summary>
    internal bool IsRegistered { get; set; }

    /// <summary>Plays from <see cref="Position"/>, or from the start if the clip has ended. Does nothing if already playing.</summary>
    public void Play()
    {
        if (IsPlaying || !IsActiveAndEnabled || IsMissing(_clip)) return;
        if (_hasEnded) Position = 0;
        PlaybackId++;
        IsPlaying = JustStarted = true;
        SoundStage.Current.Add(this);
    }

    /// <summary>The next <see cref="Play"/> resumes from the current position.</summary>
    public void Pause()
    {
        if (!IsPlaying) return;
        IsPlaying = false;
        PlaybackId++;
    }

    public void Stop()
    {
        Pause();
        Position = 0;
    }

    protected override void OnEnabled()
    {
        if (_playsOnEnable) Play();
    }

    protected override void OnDisabled() => Stop();

    internal void Advance(double seconds)
    {
        if (IsMissing(_clip))
        {
            Stop();
            return;
        }

        _position += seconds * Math.Max(0, _pitch);
        var length = (double)_clip.Samples.Frames / _clip.Samples.Rate;
        // Allow for rounding: frame times rarely sum to the exact length.
        if (_position < length - 1e-6) return;
        if (_loops) _position = length > 0 ? _position % length : 0;
        else (_position, _hasEnded, IsPlaying) = (length, true, false);
    }

    /// <summary>Computes the left and right channel gains.</summary>
    internal Vector2 ComputeGains()
    {
        var gain = Math.Max(0, _volume) * (IsMissing(_group) ? 1 : _group.Gain);
        if (_spatialBlend <= 0 || AudioListener.Current is not { } listener) return new Vector2(gain);
        var offset = listener.Transform.InverseDirection(Transform.Position - listener.Transform.Position);
        var distance = Math.Max(offset.Length(), Math.Max(_nearDistance, 0.01f));
        var attenuation = Floats.Clamp01((_farDistance - distance) / Math.Max(_farDistance - _nearDistance, 0.01f)) * _nearDistance / distance;
        // Panning is weak close to the listener and strong far to one side.
        var pan = offset.X / distance;
        var spatial = attenuation * new Vector2(MathF.Sqrt(1 - Math.Max(0, pan)), MathF.Sqrt(1 + Math.Min(0, pan)));
        return gain * Vector2.Lerp(Vector2.One, spatial, Floats.Clamp01(_spatialBlend));
    }
}
