using Korvex.Engine;

namespace Korvex.Quendel.Core.Extensions;

/// <summary>Keeps authored curves within limits.</summary>
public static class CurveExtensions
{
    public static void ClampKeys(this Curve curve, float minTime, float maxTime, float minValue, float maxValue)
    {
        // Clamped keys can change their order or meet, so they are added to an empty curve.
        var keys = new CurveKey[curve.Count];
        for (var i = keys.Length - 1; i >= 0; i--)
        {
            keys[i] = curve[i];
            curve.RemoveAt(i);
        }

        foreach (var key in keys)
        {
            curve.Add(key with
            {
                Time = Math.Clamp(key.Time, minTime, maxTime),
                Value = Math.Clamp(key.Value, minValue, maxValue),
            });
        }
    }

    public static void ClampTime(this Curve curve, float min, float max) =>
        curve.ClampKeys(min, max, float.MinValue, float.MaxValue);

    public static void ClampValues(this Curve curve, float min, float max) =>
        curve.ClampKeys(float.MinValue, float.MaxValue, min, max);
}
