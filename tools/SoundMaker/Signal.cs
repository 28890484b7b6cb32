namespace Korvex.SoundMaker;

/// <summary>Interleaved samples and their measurements.</summary>
internal sealed record Signal(float[] Samples, int Channels, int Rate = Signal.FullRate)
{
    /// <summary>The sample rate in Hz at which sounds are rendered and mixed.</summary>
    public const int FullRate = 32000;

    private const int FilterReach = 32;

    public int Frames => Samples.Length / Channels;

    public float Seconds => (float)Frames / Rate;

    public float Peak => Samples.Max(Math.Abs);

    /// <summary>The larger of the first and last samples; a clip that starts or ends far from 0 clicks.</summary>
    public float EndLevel => Math.Max(Math.Abs(Samples[0]), Math.Abs(Samples[^1]));

    /// <summary>How far the first frame is from where the last two frames point; a loop with a large step clicks.</summary>
    public float SeamStep => Enumerable.Range(0, Channels)
        .Max(c => Math.Abs(Samples[c] - (2 * Samples[^(Channels - c)] - Samples[^(2 * Channels - c)])));

    public static int FrameAt(float seconds) => (int)MathF.Round(seconds * FullRate);

    /// <summary>The RMS of the whole signal, or of its loudest 100 ms.</summary>
    public float Loudness(bool whole)
    {
        var window = whole ? Samples.Length : Math.Min(Samples.Length, Rate / 10 * Channels);
        double sum = 0, loudest = 0;
        for (var i = 0; i < Samples.Length; i++)
        {
            sum += Samples[i] * Samples[i] - (i < window ? 0 : Samples[i - window] * Samples[i - window]);
            loudest = Math.Max(loudest, sum);
        }

        return (float)Math.Sqrt(loudest / window);
    }

    /// <summary>Halves the sample rate. A loop stays seamless, because the low-pass filter reads across its ends.</summary>
    public Signal Halve(bool loops)
    {
        var taps = new float[2 * FilterReach + 1];
        for (var i = 0; i < taps.Length; i++) taps[i] = LowPassTap(i - FilterReach);
        var halved = new float[Frames / 2 * Channels];
        for (var i = 0; i < halved.Length; i++)
        {
            var (centre, channel) = (i / Channels * 2, i % Channels);
            for (var tap = 0; tap < taps.Length; tap++)
            {
                var frame = centre + tap - FilterReach;
                if (loops) frame = (frame + Frames) % Frames;
                if (frame >= 0 && frame < Frames) halved[i] += taps[tap] * Samples[frame * Channels + channel];
            }
        }

        return new Signal(halved, Channels, Rate / 2);
    }

    public void Scale(float factor)
    {
        foreach (ref var sample in Samples.AsSpan()) sample *= factor;
    }

    /// <summary>A sinc under a Hann window. It passes everything up to 0.23 of the old sample rate.</summary>
    private static float LowPassTap(int distance)
    {
        const float Cutoff = 0.24f;
        var sinc = distance == 0 ? 2 * Cutoff : MathF.Sin(MathF.Tau * Cutoff * distance) / (MathF.PI * distance);
        return sinc * (0.5f + 0.5f * MathF.Cos(MathF.PI * distance / (FilterReach + 1)));
    }
}
