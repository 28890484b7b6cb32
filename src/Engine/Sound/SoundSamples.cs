namespace Korvex.Engine.Sound;

/// <summary>
/// A sound as 16-bit values, one for each channel in turn. One thread may still decode its end while another plays its
/// beginning; what is not there yet is silent.
/// </summary>
internal sealed class SoundSamples(int frames, int channels, int rate)
{
    private const float Most = short.MaxValue;

    private readonly short[] _values = new short[frames * channels];
    private int _ready;

    public int Channels => channels;

    public int Rate => rate;

    /// <summary>A frame is one value for each channel.</summary>
    public int Frames => frames;

    public int ReadyFrames => Volatile.Read(ref _ready);

    public void Append(ReadOnlySpan<float> values)
    {
        var at = _ready * channels;
        var count = Math.Min(values.Length, _values.Length - at);
        for (var i = 0; i < count; i++) _values[at + i] = (short)MathF.Round(Math.Clamp(values[i], -1, 1) * Most);
        Volatile.Write(ref _ready, (at + count) / channels);
    }

    /// <summary>The value between two frames, on a smooth curve through the four around it.</summary>
    /// <param name="position">In frames.</param>
    /// <param name="channel">0 is left; a sound with one channel has it on both sides.</param>
    /// <param name="loops">The last frame is followed by the first.</param>
    public float At(double position, int channel, bool loops)
    {
        var frame = (int)position;
        var share = (float)(position - frame);
        channel = Math.Min(channel, channels - 1);
        if (share == 0) return Value(frame, channel, loops);
        var (a, b) = (Value(frame - 1, channel, loops), Value(frame, channel, loops));
        var (c, d) = (Value(frame + 1, channel, loops), Value(frame + 2, channel, loops));
        return b + 0.5f * share * (c - a + share * (2 * a - 5 * b + 4 * c - d + share * (3 * (b - c) + d - a)));
    }

    private float Value(int frame, int channel, bool loops)
    {
        if ((uint)frame >= (uint)frames)
        {
            if (!loops) return 0;
            frame = (frame + frames) % frames;
        }

        return frame < ReadyFrames ? _values[frame * channels + channel] / Most : 0;
    }
}
