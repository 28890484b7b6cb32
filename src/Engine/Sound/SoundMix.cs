namespace Korvex.Engine.Sound;

/// <summary>
/// The software mixer. The audio device pulls blocks on its own thread, so slow frames cause no dropouts; the main thread updates
/// the gains once per frame.
/// </summary>
/// <param name="rate">The output sample rate in Hz. A frame is one left and one right sample.</param>
public sealed class SoundMix(int rate)
{
    public const int Channels = 2;

    /// <summary>The voice limit. Less important voices keep advancing but are muted.</summary>
    private const int MaxAudibleVoices = 32;

    /// <summary>Samples above this amplitude are soft-clipped to avoid distortion.</summary>
    private const float SoftClipThreshold = 0.8f;

    /// <summary>-1 dBFS, which leaves room for peaks between the samples.</summary>
    private const float MaxAmplitude = 0.89f;

    /// <summary>Seconds after which a released voice is dropped, in case the device has stopped pulling blocks.</summary>
    private const double MaxPlayOutSeconds = 1;

    private readonly Lock _gate = new();
    private readonly List<Voice> _voices = [];
    private readonly Stack<Voice> _spare = [];

    /// <summary>Mixes the next block. Thread-safe and allocation-free.</summary>
    public void Read(Span<float> block)
    {
        block.Clear();
        lock (_gate)
        {
            for (var i = _voices.Count - 1; i >= 0; i--)
                if (!_voices[i].AddTo(block, rate)) Remove(i);
        }

        const float Headroom = MaxAmplitude - SoftClipThreshold;
        foreach (ref var value in block)
        {
            var excess = MathF.Abs(value) - SoftClipThreshold;
            if (excess > 0) value = MathF.CopySign(SoftClipThreshold + Headroom * MathF.Tanh(excess / Headroom), value);
        }
    }

    /// <summary>
    /// Lets the source's voice play out: the source has ended by the host's clock, which runs slightly ahead of the audio.
    /// </summary>
    internal void PlayOut(AudioSource source)
    {
        lock (_gate)
        {
            foreach (var voice in _voices)
                if (ReferenceEquals(voice.Source, source) && voice.PlaybackId == source.PlaybackId) voice.PlayOut();
        }
    }

    internal void Follow(List<AudioSource> playing)
    {
        lock (_gate)
        {
            for (var i = _voices.Count - 1; i >= 0; i--)
                if (!_voices[i].Follow(MaxPlayOutSeconds)) Remove(i);
            for (var i = 0; i < playing.Count; i++)
            {
                var source = playing[i];
                if (!source.IsPlaying || source.MixedPlaybackId == source.PlaybackId) continue;
                source.MixedPlaybackId = source.PlaybackId;
                if (!_spare.TryPop(out var voice)) voice = new Voice();
                voice.Begin(source);
                _voices.Add(voice);
            }

            if (_voices.Count <= MaxAudibleVoices) return;
            _voices.Sort(Voice.ByImportance);
            for (var i = MaxAudibleVoices; i < _voices.Count; i++) _voices[i].Silence();
        }
    }

    private void Remove(int index)
    {
        _voices[index].Clear();
        _spare.Push(_voices[index]);
        _voices[index] = _voices[^1];
        _voices.RemoveAt(_voices.Count - 1);
    }
}
