namespace Korvex.Engine.Sound;

/// <summary>Interleaved 16-bit PCM. One thread may still be decoding while another plays; frames not yet decoded are silent.</summary>
internal sealed class SoundSamples(int frames, int channels, int rate)
{
    private const float FullScale = short.MaxValue;

    private short[] _values = [];
    private int _ready;
    private bool _isWhole;

    public int Channels => channels;

    public int Rate => rate;

    /// <summary>The length in frames; a frame is one sample per channel.</summary>
    public int Frames => frames;

    public int ReadyFrames => Volatile.Read(ref _ready);

    /// <summary>Starts decoding the remaining frames; null if there are none or decoding has begun.</summary>
    public Action? DecodeRest { get; set; }

    public void BeginDecodingRest()
    {
        var decode = DecodeRest;
        if (decode is null) return;
        DecodeRest = null;
        _isWhole = true;
        decode();
    }

    public void Append(ReadOnlySpan<float> values)
    {
        var at = _ready * channels;

        // Only the beginning is allocated until the rest is needed. A reader sees the larger array before the larger frame count.
        var capacity = _isWhole ? frames * channels : Math.Min(frames * channels, at + values.Length);
        if (_values.Length < capacity) Array.Resize(ref _values, capacity);
        var count = Math.Min(values.Length, _values.Length - at);
        for (var i = 0; i < count; i++) _values[at + i] = (short)MathF.Round(Math.Clamp(values[i], -1, 1) * FullScale);
        Volatile.Write(ref _ready, (at + count) / channels);
    }

    /// <summary>Samples at a fractional position with Catmull-Rom interpolation.</summary>
    /// <param name="position">In frames.</param>
    /// <param name="channel">0 is left; a mono sound returns the same value for both channels.</param>
    /// <param name="loops">The last frame is followed by the first.</param>
    public float At(double position, int channel, bool loops)
    {
        var frame = (int)position;
        var t = (float)(position - frame);
        channel = Math.Min(channel, channels - 1);
        if (t == 0) return Value(frame, channel, loops);
        var (a, b) = (Value(frame - 1, channel, loops), Value(frame, channel, loops));
        var (c, d) = (Value(frame + 1, channel, loops), Value(frame + 2, channel, loops));
        return b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
    }

    private float Value(int frame, int channel, bool loops)
    {
        if ((uint)frame >= (uint)frames)
        {
            if (!loops) return 0;
            frame = (frame + frames) % frames;
        }

        return frame < ReadyFrames ? _values[frame * channels + channel] / FullScale : 0;
    }
}
