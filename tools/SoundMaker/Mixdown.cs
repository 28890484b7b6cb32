/*
 * Renders one variant of a recipe into a single buffer at the full rate. The voices go through the
 * MIDI synthesizer first, then the noises and chirps are added, each as often as its options ask.
 * One random generator serves all steps, so changing their order changes the sound. Fading,
 * halving the rate and setting the level come last, because they act on the finished mix.
 */
namespace Korvex.SoundMaker;

/// <summary>Mixes a recipe's instruments and synthesized parts, closes the loop or fades the end, and sets the level.</summary>
internal static class Mixdown
{
    /// <summary>-8 dBFS: two effects that start together, over the music and a soundscape, stay below -3 dBFS.</summary>
    private const float MaxPeak = 0.4f;

    /// <summary>What rings on past the end of a loop is added to its start.</summary>
    private const float TailSeconds = 6;

    public static Signal Render(Recipe recipe, int variant)
    {
        // Seeded from the name's characters because string hash codes change between runs. Each
        // variant gets a different seed.
        var random = new Random(recipe.Name.Sum(static c => c) + variant);
        var loops = recipe.LoopBeats > 0;
        var seconds = loops ? recipe.LoopBeats * recipe.BeatSeconds : recipe.MaxSeconds;
        var mix = new Signal(new float[Signal.FrameAt(seconds) * recipe.Channels], recipe.Channels);
        var semitones = recipe.Variants[variant];
        if (recipe.Voices.Count > 0)
        {
            // A loop is played longer than the mix, and Add wraps the extra seconds round to its
            // start. The cast drops fractions of a semitone for voices; the synthesized parts
            // below keep them.
            var played = ExternalTools.Play(MidiFile.Write(recipe, (int)semitones, seconds + (loops ? TailSeconds : 0), random));
            // Bringing the voices to a peak of 1 makes their balance with the other parts
            // independent of the synthesizer's output level.
            played.Scale(1 / played.Peak);
            Add(mix, played, 0, 1, loops);
        }

        var pitch = MathF.Pow(2, semitones / 12);
        foreach (var noise in recipe.Noises) AddRepeats(mix, noise, loops, random, detune => Synthesis.Noise(noise, pitch * detune, seconds, random));
        foreach (var chirp in recipe.Chirps) AddRepeats(mix, chirp, loops, random, detune => Synthesis.Chirp(chirp, pitch * detune));
        if (!loops) FadeEnds(mix);
        if (recipe.Rate < Signal.FullRate) mix = mix.Halve(loops);
        // Takes the smaller gain, so the peak limit wins over the wanted level. At level -20 the
        // target RMS is 0.1: a mix with RMS 0.2 and peak 1 would get 0.5, but the limit allows
        // only 0.4.
        mix.Scale(Math.Min(MathF.Pow(10, recipe.Level / 20) / mix.Loudness(loops), MaxPeak / mix.Peak));
        return mix;
    }

    private static void AddRepeats(Signal mix, Options options, bool loops, Random random, Func<float, float[]> render)
    {
        var scatter = options["scatter", 0];
        for (var i = 0; i < options["count", 1]; i++)
        {
            // With at 1, every 0.5 and no scatter, the repeats start at 1, 1.5 and 2 seconds.
            // Scatter delays each by up to that share of the interval.
            var start = options["at", 0] + options["every", 0] * (i + scatter * random.NextSingle());
            // Each repeat moves on by step semitones, and a scatter of 1 adds up to 4 semitones
            // either way.
            var detune = MathF.Pow(2, (options["step", 0] * i + 8 * scatter * (random.NextSingle() - 0.5f)) / 12);
            Add(mix, new Signal(render(detune), 1), Signal.FrameAt(start), 1 - 0.8f * scatter * random.NextSingle(), loops);
        }
    }

    private static void Add(Signal mix, Signal part, int start, float gain, bool wraps)
    {
        // Without wrapping, whatever passes the end of the mix is cut. With it, the modulo below
        // folds even a part longer than the loop back in.
        for (var frame = 0; frame < part.Frames && (wraps || start + frame < mix.Frames); frame++)
        {
            var left = part.Samples[frame * part.Channels];
            // For a mono part this is the same sample as the left one, so it reaches both sides of
            // a stereo mix equally.
            var right = part.Samples[frame * part.Channels + part.Channels - 1];
            var at = (start + frame) % mix.Frames * mix.Channels;
            mix.Samples[at] += gain * (mix.Channels == 1 ? (left + right) / 2 : left);
            if (mix.Channels == 2) mix.Samples[at + 1] += gain * right;
        }
    }

    private static void FadeEnds(Signal mix)
    {
        // 2 ms are 64 frames, enough to start from 0 without a click.
        var fadeIn = Signal.FrameAt(0.002f);
        var fadeOut = mix.Frames / 3;
        for (var i = 0; i < mix.Samples.Length; i++)
        {
            var frame = i / mix.Channels;
            var remaining = Math.Min(1, (float)(mix.Frames - 1 - frame) / fadeOut);
            // Squaring makes the fade drop faster at first: halfway through the last third the
            // gain is 0.25. The last frame ends at exactly 0.
            mix.Samples[i] *= Math.Min(1, (float)frame / fadeIn) * remaining * remaining;
        }
    }
}
