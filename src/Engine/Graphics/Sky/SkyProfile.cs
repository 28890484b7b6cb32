using Korvex.Engine.Assets;

namespace Korvex.Engine.Graphics;

/// <summary>Keyframes of a scene's lighting over the day.</summary>
public sealed class SkyProfile : DataAsset
{
    [Authored] private List<Hour> _hours = [];

    /// <summary>Interpolates between the two nearest keyframes, wrapping at midnight.</summary>
    public SkyLight At(float time)
    {
        if (_hours.Count == 0) return SkyLight.Day;
        var next = 0;
        while (next < _hours.Count && _hours[next].Time <= time) next++;
        var (before, after) = (_hours[(next + _hours.Count - 1) % _hours.Count], _hours[next % _hours.Count]);
        var span = Wrap(after.Time - before.Time);
        return span <= 0 ? before.Light : SkyLight.Mix(before.Light, after.Light, Wrap(time - before.Time) / span);
    }

    private static float Wrap(float hours) => hours < 0 ? hours + 24 : hours;

    /// <summary>The lighting at a time of day, 0 to 24. Keyframes must be in ascending order.</summary>
    public sealed class Hour
    {
        public float Time;
        public SkyLight Light = new();
    }
}
