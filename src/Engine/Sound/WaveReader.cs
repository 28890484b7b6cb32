/*
 * Parses a RIFF/WAVE file held in memory and turns its samples into a fully decoded SoundSamples.
 * Read walks the chunks, keeps the format and data spans, and rejects what Convert could not
 * handle. Convert then scales each sample to a float of about -1 to 1 and appends them in one
 * call.
 */
using System.Buffers.Binary;

namespace Korvex.Engine.Sound;

/// <summary>Reads WAV files with 8- to 32-bit integer or 32-bit float samples.</summary>
internal static class WaveReader
{
    private const int Pcm = 1;
    private const int Float = 3;
    private const int Extensible = 0xFFFE;
    private const int HeaderLength = 12;
    private const int ChunkHeaderLength = 8;

    /// <exception cref="InvalidDataException">The file is invalid or unsupported.</exception>
    public static SoundSamples Read(ReadOnlySpan<byte> file)
    {
        if (file.Length < HeaderLength || !file.StartsWith("RIFF"u8) || !file[8..].StartsWith("WAVE"u8))
            throw new InvalidDataException("not a valid WAV file");
        ReadOnlySpan<byte> format = [], data = [];
        for (var at = HeaderLength; at + ChunkHeaderLength <= file.Length;)
        {
            var name = file.Slice(at, 4);
            // The stated length is cut to the bytes that remain, so a truncated chunk yields what
            // is there and the slice below stays in range.
            var length = (int)Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(file[(at + 4)..]), (uint)(file.Length - at - ChunkHeaderLength));
            var chunk = file.Slice(at + ChunkHeaderLength, length);
            if (name.SequenceEqual("fmt "u8)) format = chunk;
            else if (name.SequenceEqual("data"u8)) data = chunk;
            // Chunks start at even offsets: a 5-byte chunk is followed by one padding byte.
            at += ChunkHeaderLength + length + length % 2;
        }

        if (format.Length < 16 || data.IsEmpty) throw new InvalidDataException("the WAV sound is empty");
        int kind = BinaryPrimitives.ReadUInt16LittleEndian(format), channels = BinaryPrimitives.ReadUInt16LittleEndian(format[2..]);
        var rate = BinaryPrimitives.ReadInt32LittleEndian(format[4..]);
        var bits = BinaryPrimitives.ReadUInt16LittleEndian(format[14..]);
        // An extensible header holds the real format in the first two bytes of its sub-format
        // field, at offset 24.
        if (kind == Extensible && format.Length >= 26) kind = BinaryPrimitives.ReadUInt16LittleEndian(format[24..]);
        if (channels is < 1 or > 2 || rate <= 0 || !(kind == Pcm && bits is 8 or 16 or 24 or 32 || kind == Float && bits == 32))
            throw new InvalidDataException($"a WAV sound of format {kind} with {bits} bits and {channels} channels cannot be played");
        return Convert(data, kind == Float, bits / 8, channels, rate);
    }

    private static SoundSamples Convert(ReadOnlySpan<byte> data, bool isFloat, int size, int channels, int rate)
    {
        // Integer division drops an incomplete last frame: 10 bytes of 16-bit stereo give 2
        // frames.
        var samples = new SoundSamples(data.Length / size / channels, channels, rate);
        var values = new float[samples.Frames * channels];
        for (var i = 0; i < values.Length; i++)
        {
            var value = data.Slice(i * size, size);
            // 8-bit samples are unsigned with silence at 128. The 24-bit case fills the top three
            // bytes of an int, so its sign bit lands in the int's: FF FF FF becomes -256, or
            // -1/8388608.
            values[i] = size switch
            {
                1 => (value[0] - 128) / 128f,
                2 => BinaryPrimitives.ReadInt16LittleEndian(value) / 32768f,
                3 => (value[0] << 8 | value[1] << 16 | value[2] << 24) / 2147483648f,
                _ when isFloat => BinaryPrimitives.ReadSingleLittleEndian(value),
                _ => BinaryPrimitives.ReadInt32LittleEndian(value) / 2147483648f,
            };
        }

        samples.Append(values);
        return samples;
    }
}
