namespace Korvex.SoundMaker;

/// <summary>The sounds that no instrument makes: filtered noise for wind, water and leaves, and chirps for birds and bubbles.</summary>
internal static class Synthesis
{
    /// <summary>Band-limited noise with a peak of about its gain.</summary>
    public static float[] Noise(Options options, float pitch, float defaultSeconds, Random random)
    {
        var samples = new float[Signal.FrameAt(options["length", defaultSeconds])];
        var low = Coefficient(options["low", 100] * pitch);
        var swell = new SlowRandom(options["period", 1], random);
        var depth = options["swell", 0];
        float smooth1 = 0, smooth2 = 0, rumble1 = 0, rumble2 = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            // A gust or a wave is both louder and brighter.
            var strength = 1 - depth * swell.Next();
            var high = Coefficient(options["high", 2000] * pitch * (0.5f + 0.5f * strength));
            smooth1 += high * (random.NextSingle() * 2 - 1 - smooth1);
            smooth2 += high * (smooth1 - smooth2);
            rumble1 += low * (smooth2 - rumble1);
            rumble2 += low * (smooth2 - rumble1 - rumble2);
            samples[i] = (smooth2 - rumble1 - rumble2) * strength * Envelope(options, i, samples.Length);
        }

        new Signal(samples, 1).Scale(options["gain", 1] / samples.Max(Math.Abs));
        return samples;
    }

    /// <summary>A tone that glides between two frequencies, with an arch in between, vibrato and a weak second harmonic.</summary>
    public static float[] Chirp(Options options, float pitch)
    {
        var samples = new float[Signal.FrameAt(options["length", 0.1f])];
        var from = options["from", 3000];
        var phase = 0.0;
        for (var i = 0; i < samples.Length; i++)
        {
            var progress = (float)i / samples.Length;
            var frequency = from * MathF.Pow(options["to", from] / from, progress) + options["arch", 0] * MathF.Sin(MathF.PI * progress);
            frequency *= pitch * (1 + 0.05f * MathF.Sin(MathF.Tau * options["vibrato", 0] * i / Signal.FullRate));
            phase += Math.Tau * frequency / Signal.FullRate;
            var tone = (float)(Math.Sin(phase) + options["harmonic", 0.1f] * Math.Sin(2 * phase));
            samples[i] = options["gain", 1] * tone * Envelope(options, i, samples.Length);
        }

        return samples;
    }

    private static float Coefficient(float frequency) => 1 - MathF.Exp(-MathF.Tau * frequency / Signal.FullRate);

    /// <summary>With a <c>release</c>, equal-power fades at both ends; otherwise an attack and a decay to the end.</summary>
    private static float Envelope(Options options, int frame, int frames)
    {
        var attack = MathF.Sin(MathF.PI / 2 * Math.Min(1, frame / (options["attack", 0.004f] * Signal.FullRate)));
        var release = options["release", 0];
        if (release <= 0) return attack * MathF.Pow(1 - (float)frame / frames, 2);
        return attack * MathF.Sin(MathF.PI / 2 * Math.Min(1, (frames - frame) / (release * Signal.FullRate)));
    }

    /// <summary>Wanders smoothly between random values of 0 to 1.</summary>
    private sealed class SlowRandom(float period, Random random)
    {
        private float _from = random.NextSingle();
        private float _to = random.NextSingle();
        private float _progress;

        public float Next()
        {
            _progress += 1 / (period * Signal.FullRate);
            if (_progress >= 1)
            {
                _progress = 0;
                _from = _to;
                _to = random.NextSingle();
            }

            return _from + (_to - _from) * _progress * _progress * (3 - 2 * _progress);
        }
    }
}
