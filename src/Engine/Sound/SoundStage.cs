namespace Korvex.Engine.Sound;

/// <summary>Tracks the playing sources. They advance with the host's clock, and the mix, if any, follows them.</summary>
public sealed class SoundStage
{
    private static readonly HostValue<SoundStage> _current = new(static () => new SoundStage());

    private readonly List<AudioSource> _playing = [];

    public static SoundStage Current => _current.Value;

    /// <summary>Null if there is no audio device; playback then runs silently.</summary>
    public SoundMix? Mix
    {
        get;
        set
        {
            field = value;
            // A new mix continues the playing sources at their current position.
            foreach (var source in _playing) source.MixedPlaybackId = 0;
        }
    }

    internal void Add(AudioSource source)
    {
        if (source.IsRegistered) return;
        source.IsRegistered = true;
        _playing.Add(source);
    }

    /// <summary>Runs before component updates, which recycle the sources that have ended.</summary>
    internal void Advance()
    {
        for (var i = _playing.Count - 1; i >= 0; i--)
        {
            var source = _playing[i];
            if (source.IsPlaying)
            {
                if (source.JustStarted) continue;
                source.Advance(Time.UnscaledDelta);
                if (source.IsPlaying) continue;
                Mix?.PlayOut(source);
            }

            source.IsRegistered = false;
            _playing[i] = _playing[^1];
            _playing.RemoveAt(_playing.Count - 1);
        }
    }

    /// <summary>Runs after all fades and movement of the frame.</summary>
    internal void UpdateMix()
    {
        Mix?.Follow(_playing);
        for (var i = 0; i < _playing.Count; i++) _playing[i].JustStarted = false;
    }
}
