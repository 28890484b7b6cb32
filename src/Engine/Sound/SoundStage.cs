namespace Korvex.Engine.Sound;

/// <summary>The sources that play. They follow the program's clock, and the mix, where one is heard, follows them.</summary>
public sealed class SoundStage
{
    private static readonly HostValue<SoundStage> _current = new(static () => new SoundStage());

    private readonly List<AudioSource> _playing = [];

    public static SoundStage Current => _current.Value;

    /// <summary>Null on a machine without a sound device: everything runs the same, unheard.</summary>
    public SoundMix? Mix { get; set; }

    internal void Add(AudioSource source)
    {
        if (source.IsOnStage) return;
        source.IsOnStage = true;
        _playing.Add(source);
    }

    /// <summary>Before the game's updates, which take back the sources that have ended.</summary>
    internal void Advance()
    {
        for (var i = _playing.Count - 1; i >= 0; i--)
        {
            var source = _playing[i];
            if (source.IsPlaying)
            {
                if (source.IsFresh) continue;
                source.Advance(Time.UnscaledDelta);
                if (source.IsPlaying) continue;
                Mix?.LetRing(source);
            }

            source.IsOnStage = false;
            _playing[i] = _playing[^1];
            _playing.RemoveAt(_playing.Count - 1);
        }
    }

    /// <summary>After all fades and movements of the frame.</summary>
    internal void TellMix()
    {
        Mix?.Follow(_playing);
        for (var i = 0; i < _playing.Count; i++) _playing[i].IsFresh = false;
    }
}
