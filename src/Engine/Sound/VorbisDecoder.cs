using NVorbis;

namespace Korvex.Engine.Sound;

/// <summary>
/// Decodes Ogg Vorbis files. The beginning is decoded synchronously. The rest follows on a background thread, much faster than it
/// plays, once the sound is first heard: without an audio device that work and its memory are saved.
/// </summary>
internal static class VorbisDecoder
{
    private const float SecondsAtOnce = 0.5f;
    private const int BlockFrames = 4096;

    /// <exception cref="InvalidDataException">The file is invalid or unsupported.</exception>
    public static SoundSamples Begin(byte[] bytes, string path)
    {
        using var reader = Open(bytes);
        var (frames, channels, rate) = (reader.TotalSamples, reader.Channels, reader.SampleRate);
        if (channels is < 1 or > 2 || rate <= 0 || frames * channels is <= 0 or > int.MaxValue / 2)
            throw new InvalidDataException($"a sound of {frames} samples in {channels} channels cannot be played");

        var samples = new SoundSamples((int)frames, channels, rate);
        if (Decode(reader, samples, (int)(rate * SecondsAtOnce), path))
            samples.DecodeRest = () => Task.Run(() => DecodeRest(bytes, samples, path));
        return samples;
    }

    private static VorbisReader Open(byte[] bytes)
    {
        try
        {
            return new VorbisReader(new MemoryStream(bytes));
        }
        catch (Exception exception) when (exception is not OutOfMemoryException)
        {
            // The library throws many different exception types for corrupt files.
            throw new InvalidDataException($"not a valid Ogg Vorbis file ({exception.Message})", exception);
        }
    }

    /// <summary>Opens the file again, because a reader's tables take more than half a megabyte for every sound that is waiting.</summary>
    private static void DecodeRest(byte[] bytes, SoundSamples samples, string path)
    {
        using var reader = Open(bytes);
        var beginning = new float[samples.ReadyFrames * samples.Channels];
        reader.ReadSamples(beginning, 0, beginning.Length);
        Decode(reader, samples, int.MaxValue, path);
    }

    /// <returns>True if more remains to be decoded.</returns>
    private static bool Decode(VorbisReader reader, SoundSamples samples, int untilFrame, string path)
    {
        var block = new float[BlockFrames * samples.Channels];
        try
        {
            while (samples.ReadyFrames < Math.Min(untilFrame, samples.Frames))
            {
                var count = reader.ReadSamples(block, 0, block.Length);
                if (count == 0) break;
                samples.Append(block.AsSpan(0, count));
                if (samples.ReadyFrames >= untilFrame) return true;
            }
        }
        catch (Exception exception) when (exception is not OutOfMemoryException)
        {
            EngineLog.Error($"{path}: the sound is corrupt after {(float)samples.ReadyFrames / samples.Rate:0.0} seconds ({exception.Message})");
        }

        return false;
    }
}
