using Korvex.Engine.Assets;

namespace Korvex.Engine.Sound;

/// <summary>A mixer bus for sounds that share a volume, such as music. Its level adds to that of its output group.</summary>
public sealed class AudioMixerGroup : DataAsset
{
    private const int MaxDepth = 8;

    /// <summary>The output group; null for a top-level group.</summary>
    [Authored] private AudioMixerGroup? _output;

    /// <summary>The name under which the mixer exposes the level; empty if it is not exposed.</summary>
    [Authored] private string _parameter = "";

    /// <summary>In decibels.</summary>
    [Authored] private float _level;

    private Blend _snapshotOffset;

    public string Parameter => _parameter;

    /// <summary>In decibels, excluding snapshot offsets.</summary>
    public float Level
    {
        get => _level;
        set => _level = value;
    }

    /// <summary>The linear gain of this group, including all its output groups.</summary>
    internal float Gain
    {
        get
        {
            var (gain, group) = (1f, this);
            // The limit guards against a cycle of groups in faulty content.
            for (var i = 0; i < MaxDepth && group is not null; i++, group = group._output)
                gain *= group._level <= Decibels.Silence ? 0 : Decibels.ToFactor(group._level + group._snapshotOffset.Now);
            return gain;
        }
    }

    /// <summary>Fades the snapshot offset to a level in decibels.</summary>
    internal void BlendTo(float level, float seconds) => _snapshotOffset = new Blend(_snapshotOffset.Now, level, Time.ExactRealSeconds, seconds);

    private readonly record struct Blend(float From, float To, double Start, float Seconds)
    {
        public float Now => Seconds <= 0 ? To : Floats.Lerp(From, To, (float)(Time.ExactRealSeconds - Start) / Seconds);
    }
}
