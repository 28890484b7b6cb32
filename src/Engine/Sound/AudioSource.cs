using System.Numerics;

namespace Korvex.Engine.Sound;

/// <summary>
/// Plays one sound at a time, from a place in the world or from nowhere. Its time is the program's clock, so it ends when
/// it should on a machine without any loudspeaker too. The time scale does not slow it down.
/// </summary>
public sealed class AudioSource : Component
{
    [Authored] private AudioClip? _clip;

    /// <summary>Null for sounds that no mixer turns up or down.</summary>
    [Authored] private AudioMixerGroup? _group;

    [Authored] private bool _playsAtOnce;
    [Authored] private bool _loops;
    [Authored] private float _volume = 1;
    [Authored] private float _pitch = 1;

    /// <summary>When too many sounds play, those with the highest numbers fall silent first.</summary>
    [Authored] private int _priority = 128;

    /// <summary>0 is heard everywhere alike, 1 comes from the object's place.</summary>
    [Authored] private float _spatialBlend;

    [Authored] private float _nearDistance = 10;
    [Authored] private float _farDistance = 500;

    private double _position;
    private bool _hasEnded;

    /// <summary>Another one stops what plays.</summary>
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

    /// <summary>Metres up to which it has its full volume.</summary>
    public float NearDistance
    {
        get => _nearDistance;
        set => _nearDistance = value;
    }

    /// <summary>Metres from which on it is not heard.</summary>
    public float FarDistance
    {
        get => _farDistance;
        set => _farDistance = value;
    }

    /// <summary>Sounds now; false again once the clip has come to its end.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Seconds from the clip's beginning; what plays jumps there.</summary>
    public float Position
    {
        get => (float)_position;
        set
        {
            _position = Math.Clamp(value, 0, IsMissing(_clip) ? 0 : _clip.Length);
            _hasEnded = false;
            IsFresh = true;
            Take++;
        }
    }

    /// <summary>Another number for each stretch that is heard without a break.</summary>
    internal int Take { get; private set; }

    /// <summary>The take that the mix has begun.</summary>
    internal int HeardTake { get; set; }

    /// <summary>Began since the mix was told last; the frame's time before that is not its own.</summary>
    internal bool IsFresh { get; set; }

    /// <summary>Is in the stage's list.</summary>
    internal bool IsOnStage { get; set; }

    /// <summary>Begins at <see cref="Position"/>; what has come to its end begins anew. What plays already goes on.</summary>
    public void Play()
    {
        if (IsPlaying || !IsActiveAndEnabled || IsMissing(_clip)) return;
        if (_hasEnded) Position = 0;
        Take++;
        IsPlaying = IsFresh = true;
        SoundStage.Current.Add(this);
    }

    /// <summary>The next <see cref="Play"/> goes on from here.</summary>
    public void Pause()
    {
        if (!IsPlaying) return;
        IsPlaying = false;
        Take++;
    }

    public void Stop()
    {
        Pause();
        Position = 0;
    }

    protected override void OnEnabled()
    {
        if (_playsAtOnce) Play();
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
        // A hair less, because frames rarely add up to a whole second exactly.
        if (_position < length - 1e-6) return;
        if (_loops) _position = length > 0 ? _position % length : 0;
        else (_position, _hasEnded, IsPlaying) = (length, true, false);
    }

    /// <summary>How loud it is on the left and on the right.</summary>
    internal Vector2 Hear()
    {
        var loudness = Math.Max(0, _volume) * (IsMissing(_group) ? 1 : _group.Gain);
        if (_spatialBlend <= 0 || AudioListener.Current is not { } ears) return new Vector2(loudness);
        var offset = ears.Transform.InverseDirection(Transform.Position - ears.Transform.Position);
        var distance = Math.Max(offset.Length(), Math.Max(_nearDistance, 0.01f));
        var left = Floats.Clamp01((_farDistance - distance) / Math.Max(_farDistance - _nearDistance, 0.01f)) * _nearDistance / distance;
        // Close by it is all around; far to one side the other ear hardly hears it.
        var side = offset.X / distance;
        var heard = left * new Vector2(MathF.Sqrt(1 - Math.Max(0, side)), MathF.Sqrt(1 + Math.Min(0, side)));
        return loudness * Vector2.Lerp(Vector2.One, heard, Floats.Clamp01(_spatialBlend));
    }
}
