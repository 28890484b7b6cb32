using Korvex.Engine.Assets;

namespace Korvex.Engine.Sound;

/// <summary>Sounds that are turned up and down together, such as the music. Its own level adds to that of the group it runs into.</summary>
public sealed class AudioMixerGroup : DataAsset
{
    private const int MostInARow = 8;

    /// <summary>Null for a group that is heard directly.</summary>
    [Authored] private AudioMixerGroup? _into;

    /// <summary>Under this name the mixer lets the program read and set the level; empty when it does not.</summary>
    [Authored] private string _parameter = "";

    /// <summary>In decibels.</summary>
    [Authored] private float _level;

    private Blend _mood;

    public string Parameter => _parameter;

    /// <summary>In decibels, without what snapshots add.</summary>
    public float Level
    {
        get => _level;
        set => _level = value;
    }

    /// <summary>The factor for a sound of this group, with all that it runs through.</summary>
    internal float Gain
    {
        get
        {
            var (gain, group) = (1f, this);
            // The limit ends a circle of groups, which only a mistake in the content can make.
            for (var i = 0; i < MostInARow && group is not null; i++, group = group._into)
                gain *= group._level <= Decibels.Silence ? 0 : Decibels.ToFactor(group._level + group._mood.Now);
            return gain;
        }
    }

    /// <summary>Changes what snapshots add to the level, in decibels.</summary>
    internal void BlendTo(float level, float seconds) => _mood = new Blend(_mood.Now, level, Time.ExactRealSeconds, seconds);

    private readonly record struct Blend(float From, float To, double Start, float Seconds)
    {
        public float Now => Seconds <= 0 ? To : Floats.Lerp(From, To, (float)(Time.ExactRealSeconds - Start) / Seconds);
    }
}
