/*
 * Checks the sound mixer by playing sources with known sample values and comparing the mixed
 * floats with hand-computed gains. A game frame has to run before `SoundStage.Current.Mix` is
 * read, because changes to sources and groups are made on the game side and `Read` then fills a
 * block with interleaved stereo. Tests built on `SoundScene` mix at 1000 Hz, so times convert
 * easily to sample counts. The others open a `ContentFolder` to go through asset loading, or call
 * the Vorbis decoder directly. The mix is shared through `SoundStage.Current`, so a test installs
 * its own before reading.
 */
using Korvex.Engine.Sound;
using Korvex.Testing;

namespace Korvex.Engine.Tests.Sound;

public sealed class SoundMixTests
{
    [Fact]
    public void Levels_and_snapshots_turn_groups_up_and_down()
    {
        using var folder = new ContentFolder(
            ("First.scene", "objects: []"),
            ("All.asset", "type: AudioMixerGroup"),
            ("Music.asset", "type: AudioMixerGroup\n_output: { asset: All }\n_parameter: VolumeMusic"),
            ("Mixer.asset", "type: AudioMixer\n_groups: [{ asset: All }, { asset: Music }]\n_snapshots: { Usual: {}, Menu: { Music: -12.04 } }"));
        using var host = folder.Open();
        SoundStage.Current.Mix = new SoundMix(SoundScene.Rate);
        var mixer = host.Load<AudioMixer>("Mixer")!;
        Assert.Empty(folder.Messages);
        var source = SoundScene.ConstantSource();
        source.Group = mixer.Groups[1];
        source.Play();

        // The assertion passes only if all three calls return false, so none is skipped by the
        // short circuit. Unknown parameter and snapshot names are refused, and the next line shows
        // that the output is still the plain 0.5.
        Assert.False(mixer.SetLevel("VolumeSounds", -80) || mixer.TryGetLevel("VolumeSounds", out _) || mixer.BlendTo("Night", 1));
        Assert.Equal(0.5f, Now(), 0.005f);

        // Blending runs in decibels, not in gain. Halfway to -12.04 dB is -6.02 dB, a factor of
        // one half, so 0.5 becomes 0.25 after one second and 0.125 at the end.
        mixer.BlendTo("Menu", 2);
        Assert.Equal(0.25f, Now(1), 0.005f);
        Assert.Equal(0.125f, Now(1), 0.005f);

        // Equal weights average the two snapshots: 0 and -12.04 dB give -6.02 dB, and a duration
        // of 0 applies that at once.
        mixer.BlendTo(["Usual", "Menu"], [1, 1], 0);
        Assert.Equal(0.25f, Now(), 0.005f);

        // Music outputs into All, so the parent's -6.02 dB halves the 0.25 once more.
        mixer.Groups[0].Level = -6.02f;
        Assert.Equal(0.125f, Now(), 0.005f);

        Assert.True(mixer.SetLevel("VolumeMusic", -80));
        Assert.Equal(0, Now());

        // Fifty frames make a second here. Zero seconds still runs one frame of no duration, so
        // that changes reach the mix without moving a blend forward. The last float is taken
        // because gain changes may ramp within the block.
        float Now(float seconds = 0)
        {
            if (seconds > 0) host.Run((int)(seconds * 50));
            else host.Run(1, 0);
            var block = new float[100];
            SoundStage.Current.Mix!.Read(block);
            return block[^1];
        }
    }

    [Fact]
    public void Many_sounds_do_not_clip_and_high_priority_ones_stay_audible()
    {
        using var scene = new SoundScene();
        // Unlimited, 40 sources of -0.9 would add up to -36; the output has to settle just inside
        // -0.89 instead.
        for (var i = 0; i < 40; i++) SoundScene.ConstantSource(value: -0.9f).Play();
        var important = SoundScene.ConstantSource(value: 0.9f);
        important.Priority = 0;
        Assert.InRange(scene.Now().Left, -0.89f, -0.88f);

        important.Play();
        var all = scene.Record(0.1f);
        // The others are turned down only after the loud passage was recorded. What remains is 0.9
        // * 0.5 = 0.45 from the important source and -0.009 from each other audible one, together
        // 0.171.
        foreach (var source in Find.All<AudioSource>())
            if (source != important) source.Volume = 0.01f;
        important.Volume = 0.5f;

        Assert.All(all, static value => Assert.InRange(value, -0.89f, 0.89f));
        // The voice limit leaves room for 31 of the 40 others.
        Assert.Equal(0.45f - 31 * 0.009f, scene.Now().Left, 0.005f);
    }

    [Fact]
    public void After_the_device_was_lost_sounds_continue_where_they_are_by_now()
    {
        using var scene = new SoundScene();
        var source = new SceneObject("source").AddComponent<AudioSource>();
        // The clip is a ramp over ten seconds, so a sample value times ten is the playing position
        // in seconds.
        source.Clip = new AudioClip([.. Enumerable.Range(0, 10_000).Select(static i => i / 10_000f)], 1, SoundScene.Rate);
        source.Play();
        scene.Record(1);
        // Four seconds of game time pass while nobody reads the mix. With the second before and
        // the 0.1 after, the position is 5.1 s, which is the 0.51 expected at the end.
        scene.Host.Run(400, 0.01f);

        SoundStage.Current.Mix = new SoundMix(SoundScene.Rate);
        var output = scene.Record(0.1f);

        Assert.InRange(output[0], 0, 0.08f); // faded in, as a jump would click
        Assert.Equal(0.51f, output[^1], 0.002f);
    }

    [Fact]
    public void Playing_and_mixing_allocates_nothing()
    {
        using var scene = new SoundScene();
        var sources = Enumerable.Range(0, 40).Select(static _ => SoundScene.ConstantSource(0.1f)).ToArray();
        var block = new float[40];
        // A first run gets one-time allocations out of the way, so that the measured run shows
        // only what playing costs repeatedly.
        Play();

        Assert.Equal(0, Allocations.Of(Play));

        void Play()
        {
            for (var frame = 0; frame < 50; frame++)
            {
                foreach (var source in sources) source.Play();
                scene.Host.Run();
                SoundStage.Current.Mix!.Read(block);
            }
        }
    }

    [Fact]
    public void The_rest_of_a_sound_continues_where_its_beginning_ended()
    {
        var bytes = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Sound", "tone.ogg"));
        using var reader = new NVorbis.VorbisReader(new MemoryStream(bytes));
        // NVorbis decodes the whole file as the reference. Its samples are interleaved, so `frame
        // * Channels` below picks the first channel.
        var expected = new float[reader.TotalSamples * reader.Channels];
        reader.ReadSamples(expected, 0, expected.Length);
        var samples = VorbisDecoder.Begin(bytes, "tone.ogg");
        // The range proves that `Begin` left a part undecoded; otherwise the comparison would not
        // cross the seam between the two decoding steps.
        Assert.InRange(samples.ReadyFrames, 1, samples.Frames - 1);

        samples.BeginDecodingRest();

        // The rest arrives asynchronously, so samples may be compared only once `ReadyFrames` has
        // reached `Frames`.
        Assert.True(SpinWait.SpinUntil(() => samples.ReadyFrames == samples.Frames, TimeSpan.FromMinutes(1)));
        for (var frame = 0; frame < samples.Frames; frame++)
            Assert.Equal(expected[frame * samples.Channels], samples.At(frame, 0, loops: false), 0.0001f);
    }

    [Theory]
    [InlineData("tone.ogg", 1)]
    [InlineData("tone.ogg", 2)]
    [InlineData("tone.wav", 1)]
    public void Resampling_preserves_a_files_frequency(string name, float pitch)
    {
        using var folder = new ContentFolder(("First.scene", "objects: []"));
        var file = Path.Combine(AppContext.BaseDirectory, "Sound", "tone.ogg");
        if (name.EndsWith("ogg", StringComparison.Ordinal)) File.Copy(file, Path.Combine(folder.Path, name));
        else File.WriteAllBytes(Path.Combine(folder.Path, name), Wave());
        using var host = folder.Open();
        var mix = SoundStage.Current.Mix = new SoundMix(48000);
        var source = new SceneObject("source").AddComponent<AudioSource>();
        source.Clip = host.Load<AudioClip>("tone");
        Assert.Equal(1, source.Clip!.Length, 0.005f);
        source.Pitch = pitch;
        source.Play();
        host.Run();
        // The end of a long sound is decoded on another thread.
        host.RunUntil(() => source.Clip.Samples.ReadyFrames == source.Clip.Samples.Frames, seconds: 0);

        // 19,200 floats are 9,600 stereo frames, or 0.2 s at 48,000 Hz. A 500 Hz tone has 100
        // periods in that time, and 200 at pitch 2.
        var output = new float[48000 * 2 / 5];
        mix.Read(output);

        var left = output.Where(static (_, i) => i % 2 == 0).ToArray();
        // A 500 Hz tone: count the rising zero crossings.
        Assert.InRange(left.Zip(left.Skip(1)).Count(static p => p.First < 0 && p.Second >= 0), 100 * pitch - 2, 100 * pitch + 1);
        Assert.InRange(left.Max(), 0.45f, 0.55f);
    }

    [Fact]
    public void Broken_sounds_are_reported_and_stay_silent()
    {
        using var folder = new ContentFolder(("First.scene", "objects: []"), ("a.ogg", "OggS and then nothing"), ("b.wav", "RIFF____WAVEfmt "));
        using var host = folder.Open();
        var source = new SceneObject("source").AddComponent<AudioSource>();

        // A failed load gives null, so `??` goes on to the second file. Both messages are
        // therefore expected, in this order, and the source ends up with no clip.
        source.Clip = host.Load<AudioClip>("a") ?? host.Load<AudioClip>("b");
        source.Play();

        Assert.False(source.IsPlaying);
        Assert.Collection(folder.Messages, static m => Assert.StartsWith("content/a.ogg", m), static m => Assert.StartsWith("content/b.wav", m));
    }

    /// <summary>The same tone as a 24-bit stereo WAV file at 8000 Hz.</summary>
    private static byte[] Wave()
    {
        // Serves as both frame count and sample rate, which makes the tone one second long. A
        // frame has 6 bytes: two channels of three bytes.
        const int Count = 8000;
        var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write("RIFF"u8);
        // The RIFF size counts everything after this field: 36 bytes of remaining header and
        // 48,000 bytes of samples.
        writer.Write(Count * 6 + 36);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)2);
        writer.Write(Count);
        writer.Write(Count * 6);
        writer.Write((short)6);
        writer.Write((short)24);
        writer.Write("data"u8);
        writer.Write(Count * 6);
        for (var i = 0; i < Count; i++)
        {
            // The peak of 4,000,000 out of 2^23 is about 0.48, inside the 0.45 to 0.55 the test
            // accepts. WAV stores the low byte first, and the lower three bytes of a negative int
            // are its 24-bit two's complement form.
            var value = (int)(4_000_000 * Math.Sin(Math.Tau * 500 * i / Count));
            for (var channel = 0; channel < 2; channel++) writer.Write([(byte)value, (byte)(value >> 8), (byte)(value >> 16)]);
        }

        return stream.ToArray();
    }
}
