using Korvex.Engine;

namespace Korvex.Quendel.Core.Extensions;

/// <summary>Keeps authored curves within limits.</summary>
public static class CurveExtensions
{
    public static void ClampKeys(this Curve curve, float minTime, float maxTime, float minValue, float maxValue)
    {
        for (var i = 0; i < curve.Count; i++)
        {
            var key = curve[i];
            curve.RemoveAt(i);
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
