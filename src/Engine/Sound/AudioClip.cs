namespace Korvex.Engine.Sound;

/// <summary>A sound in memory; an <see cref="AudioSource"/> plays it.</summary>
public sealed class AudioClip : EngineObject
{
    internal AudioClip(SoundSamples samples) => Samples = samples;

    /// <param name="values">Interleaved samples, -1 to 1.</param>
    /// <param name="channels">1 or 2.</param>
    /// <param name="rate">The sample rate in Hz.</param>
    public AudioClip(ReadOnlySpan<float> values, int channels, int rate)
        : this(new SoundSamples(values.Length / channels, channels, rate)) => Samples.Append(values);

    /// <summary>In seconds.</summary>
    public float Length => (float)((double)Samples.Frames / Samples.Rate);

    internal SoundSamples Samples { get; }
}
