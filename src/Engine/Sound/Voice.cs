using System.Numerics;

namespace Korvex.Engine.Sound;

/// <summary>One uninterrupted playback of a source in the mixer. Accessed only by <see cref="SoundMix"/>, under its lock.</summary>
internal sealed class Voice
{
    /// <summary>Gain changes are ramped over this time to avoid clicks.</summary>
    private const float FadeSeconds = 0.008f;

    private SoundSamples? _samples;
    private double _position;
    private double _speed;
    private bool _loops;
    private bool _isFadingOut;
    private int _priority;
    private double _releasedAt;
    private Vector2 _gain;
    private Vector2 _targetGain;

    public static readonly Comparison<Voice> ByImportance = static (a, b) =>
    {
        var order = a._priority.CompareTo(b._priority);
        return order != 0 ? order : (b._targetGain.X + b._targetGain.Y).CompareTo(a._targetGain.X + a._targetGain.Y);
    };

    /// <summary>Null once the voice has been released and is only playing out.</summary>
    public AudioSource? Source { get; private set; }

    public int PlaybackId { get; private set; }

    public void Begin(AudioSource source)
    {
        Source = source;
        PlaybackId = source.PlaybackId;
        _isFadingOut = false;
        _samples = source.Clip!.Samples;
        _samples.BeginDecodingRest();
        _position = (double)source.Position * _samples.Rate;
        Copy(source);

        // Only a one-shot's beginning is silent. A loop, or any other position, would click at full gain.
        _gain = source.Position == 0 && !source.Loops ? _targetGain : Vector2.Zero;
    }

    /// <returns>False if a released voice has timed out and must be removed.</returns>
    public bool Follow(double maxPlayOutSeconds)
    {
        if (Source is null) return Time.ExactRealSeconds < _releasedAt + maxPlayOutSeconds;
        if (Source.IsPlaying && Source.PlaybackId == PlaybackId)
        {
            Copy(Source);
            return true;
        }

        PlayOut();
        _isFadingOut = true;
        _targetGain = Vector2.Zero;
        return true;
    }

    public void PlayOut()
    {
        Source = null;
        _loops = false;
        _releasedAt = Time.ExactRealSeconds;
    }

    public void Silence() => _targetGain = Vector2.Zero;

    public void Clear() => (Source, _samples) = (null, null);

    /// <returns>False when it has ended.</returns>
    public bool AddTo(Span<float> block, int rate)
    {
        var samples = _samples!;
        var step = _speed * samples.Rate / rate;
        var slope = 1 / (FadeSeconds * rate);
        for (var i = 0; i < block.Length; i += SoundMix.Channels)
        {
            if (_position >= samples.Frames)
            {
                if (!_loops || samples.Frames == 0) return false;
                _position %= samples.Frames;
            }

            if (_gain != _targetGain) _gain += Vector2.Clamp(_targetGain - _gain, new Vector2(-slope), new Vector2(slope));
            if (_gain != Vector2.Zero)
            {
                var left = samples.At(_position, 0, _loops);
                block[i] += left * _gain.X;
                block[i + 1] += (samples.Channels == 1 ? left : samples.At(_position, 1, _loops)) * _gain.Y;
            }
            else if (_isFadingOut) return false;

            _position += step;
        }

        return true;
    }

    private void Copy(AudioSource source)
    {
        _targetGain = source.ComputeGains();
        _speed = Math.Max(0, source.Pitch);
        _loops = source.Loops;
        _priority = source.Priority;
    }
}
