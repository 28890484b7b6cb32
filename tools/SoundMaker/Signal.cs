namespace Korvex.SoundMaker;

/// <summary>Interleaved samples and their measurements.</summary>
internal sealed record Signal(float[] Samples, int Channels)
{
    public const int Rate = 32000;

    public int Frames => Samples.Length / Channels;

    public float Seconds => (float)Frames / Rate;

    public float Peak => Samples.Max(Math.Abs);

    /// <summary>The larger of the first and last samples; a clip that starts or ends far from 0 clicks.</summary>
    public float EndLevel => Math.Max(Math.Abs(Samples[0]), Math.Abs(Samples[^1]));

    /// <summary>How far the first frame is from where the last two frames point; a loop with a large step clicks.</summary>
    public float SeamStep => Enumerable.Range(0, Channels)
        .Max(c => Math.Abs(Samples[c] - (2 * Samples[^(Channels - c)] - Samples[^(2 * Channels - c)])));

    public static int FrameAt(float seconds) => (int)MathF.Round(seconds * Rate);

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

    public void Scale(float factor)
    {
        foreach (ref var sample in Samples.AsSpan()) sample *= factor;
    }
}
