namespace Korvex.Engine.Sound;

/// <summary>
/// Mixes what the game plays into blocks for a loudspeaker. The sound device takes them on a thread of its own, so a slow
/// frame does not stutter; the main thread says once a frame how loud everything is.
/// </summary>
/// <param name="rate">Frames a second; a frame is a value for the left and one for the right.</param>
public sealed class SoundMix(int rate)
{
    public const int Channels = 2;

    /// <summary>More at once are noise; the least important ones go on unheard.</summary>
    private const int MostHeard = 32;

    /// <summary>Up to here nothing is changed; many loud sounds together are bent softly instead of crackling.</summary>
    private const float Loud = 0.8f;

    /// <summary>A device that stopped taking blocks must not keep what has long ended.</summary>
    private const double LongestRing = 1;

    private readonly Lock _gate = new();
    private readonly List<Voice> _voices = [];
    private readonly Stack<Voice> _spare = [];

    public int Rate => rate;

    /// <summary>Fills the block with what comes next. For any thread; allocates nothing.</summary>
    public void Read(Span<float> block)
    {
        block.Clear();
        lock (_gate)
        {
            for (var i = _voices.Count - 1; i >= 0; i--)
                if (!_voices[i].AddTo(block, rate)) Remove(i);
        }

        foreach (ref var value in block)
        {
            var size = MathF.Abs(value);
            if (size > Loud) value = MathF.CopySign(Loud + (1 - Loud) * MathF.Tanh((size - Loud) / (1 - Loud)), value);
        }
    }

    /// <summary>The source has ended by the program's clock, which is a little ahead of what is heard.</summary>
    internal void LetRing(AudioSource source)
    {
        lock (_gate)
        {
            foreach (var voice in _voices)
                if (ReferenceEquals(voice.Source, source) && voice.Take == source.Take) voice.LetRing();
        }
    }

    internal void Follow(List<AudioSource> playing)
    {
        lock (_gate)
        {
            for (var i = _voices.Count - 1; i >= 0; i--)
                if (!_voices[i].Follow(LongestRing)) Remove(i);
            for (var i = 0; i < playing.Count; i++)
            {
                var source = playing[i];
                if (!source.IsPlaying || source.HeardTake == source.Take) continue;
                source.HeardTake = source.Take;
                if (!_spare.TryPop(out var voice)) voice = new Voice();
                voice.Begin(source);
                _voices.Add(voice);
            }

            if (_voices.Count <= MostHeard) return;
            _voices.Sort(Voice.ByImportance);
            for (var i = MostHeard; i < _voices.Count; i++) _voices[i].Silence();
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
