using System.Numerics;

namespace Korvex.Engine.Sound;

/// <summary>One stretch of a source as it is mixed. Only the <see cref="SoundMix"/> touches it, under its lock.</summary>
internal sealed class Voice
{
    /// <summary>A jump in loudness is a click; it takes this long instead.</summary>
    private const float FadeSeconds = 0.008f;

    private SoundSamples? _samples;
    private double _position;
    private double _speed;
    private bool _loops;
    private bool _leaves;
    private int _priority;
    private double _letGoAt;
    private Vector2 _loudness;
    private Vector2 _wanted;

    public static readonly Comparison<Voice> ByImportance = static (a, b) =>
    {
        var order = a._priority.CompareTo(b._priority);
        return order != 0 ? order : (b._wanted.X + b._wanted.Y).CompareTo(a._wanted.X + a._wanted.Y);
    };

    /// <summary>Null once it only rings out.</summary>
    public AudioSource? Source { get; private set; }

    public int Take { get; private set; }

    public void Begin(AudioSource source)
    {
        (Source, Take, _leaves) = (source, source.Take, false);
        _samples = source.Clip!.Samples;
        _position = (double)source.Position * _samples.Rate;
        Copy(source);
        // The first note comes at full strength, the middle of a sound does not.
        _loudness = source.Position == 0 ? _wanted : Vector2.Zero;
    }

    /// <returns>False when it has to go although it was not heard to its end.</returns>
    public bool Follow(double longestRing)
    {
        if (Source is null) return Time.ExactRealSeconds < _letGoAt + longestRing;
        if (Source.IsPlaying && Source.Take == Take)
        {
            Copy(Source);
            return true;
        }

        LetRing();
        _leaves = true;
        _wanted = Vector2.Zero;
        return true;
    }

    public void LetRing() => (Source, _loops, _letGoAt) = (null, false, Time.ExactRealSeconds);

    public void Silence() => _wanted = Vector2.Zero;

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

            if (_loudness != _wanted) _loudness += Vector2.Clamp(_wanted - _loudness, new Vector2(-slope), new Vector2(slope));
            if (_loudness != Vector2.Zero)
            {
                var left = samples.At(_position, 0, _loops);
                block[i] += left * _loudness.X;
                block[i + 1] += (samples.Channels == 1 ? left : samples.At(_position, 1, _loops)) * _loudness.Y;
            }
            else if (_leaves) return false;

            _position += step;
        }

        return true;
    }

    private void Copy(AudioSource source)
    {
        _wanted = source.Hear();
        _speed = Math.Max(0, source.Pitch);
        _loops = source.Loops;
        _priority = source.Priority;
    }
}
