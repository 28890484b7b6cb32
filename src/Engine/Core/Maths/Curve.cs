namespace Korvex.Engine;

/// <summary>A keyframed cubic Hermite curve, for easing, fades and camera moves.</summary>
public sealed class Curve
{
    private const float HumpSlope = 5.183877f;

    private readonly List<CurveKey> _keys = [];

    public Curve()
    {
    }

    /// <summary>Accepts keys in any order; if two have the same time, the first wins.</summary>
    public Curve(params ReadOnlySpan<CurveKey> keys)
    {
        foreach (var key in keys)
            Add(key);
    }

    public int Count => _keys.Count;

    /// <summary>The time of the last key; 0 if there are no keys.</summary>
    public float Duration => _keys.Count == 0 ? 0f : _keys[^1].Time;

    public CurveKey this[int index] => _keys[index];

    public static Curve Line(float fromTime, float fromValue, float toTime, float toValue)
    {
        var slope = toTime == fromTime ? 0f : (toValue - fromValue) / (toTime - fromTime);
        return new Curve(new(fromTime, fromValue, slope, slope), new(toTime, toValue, slope, slope));
    }

    /// <summary>Linear from (0, 0) to (1, 1).</summary>
    public static Curve Rise() => Line(0f, 0f, 1f, 1f);

    /// <summary>Linear from (0, 1) to (1, 0).</summary>
    public static Curve Fall() => Line(0f, 1f, 1f, 0f);

    /// <summary>From (0, 0) to (1, 1), with zero slope at both ends.</summary>
    public static Curve EaseInOut() => new(new(0f, 0f), new(1f, 1f));

    /// <summary>Rises from 0 to 1 at the midpoint and falls back to 0, like the arc of a jump.</summary>
    public static Curve Hump() => new(
        new(0f, 0f, -HumpSlope, HumpSlope), new(0.5f, 1f), new(1f, 0f, -HumpSlope, HumpSlope));

    /// <summary>Inserts a key, sorted by time.</summary>
    /// <returns>Its index, or -1 when there is a key at that time already.</returns>
    public int Add(CurveKey key)
    {
        var index = IndexAfter(key.Time);
        if (index > 0 && _keys[index - 1].Time == key.Time) return -1;

        _keys.Insert(index, key);
        return index;
    }

    public void RemoveAt(int index) => _keys.RemoveAt(index);

    /// <summary>Returns the value at a time, clamped to the first and last key; 0 if there are no keys.</summary>
    public float Evaluate(float time)
    {
        if (_keys.Count == 0) return 0f;

        var next = IndexAfter(time);
        if (next == 0) return _keys[0].Value;
        if (next == _keys.Count) return _keys[^1].Value;

        return Between(_keys[next - 1], _keys[next], time);
    }

    private static float Between(CurveKey from, CurveKey to, float time)
    {
        var span = to.Time - from.Time;
        var t = (time - from.Time) / span;
        var t2 = t * t;
        var t3 = t2 * t;
        return (2f * t3 - 3f * t2 + 1f) * from.Value
            + (t3 - 2f * t2 + t) * span * from.OutTangent
            + (3f * t2 - 2f * t3) * to.Value
            + (t3 - t2) * span * to.InTangent;
    }

    private int IndexAfter(float time)
    {
        var index = 0;
        while (index < _keys.Count && _keys[index].Time <= time)
            index++;
        return index;
    }
}
