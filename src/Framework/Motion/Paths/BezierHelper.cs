/*
 * Evaluates the curves as weighted sums of their control points, and gets the cubic derivative
 * from the quadratic point method.
 */
using System.Numerics;
using Korvex.Engine;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>Points and derivatives of quadratic and cubic Bezier curves.</summary>
public static class BezierHelper
{
    public static Vector3 GetPoint(Vector3 start, Vector3 tangent, Vector3 end, float time)
    {
        var t = Floats.Clamp01(time);
        var u = 1 - t;
        return (u * u * start) + (2 * u * t * tangent) + (t * t * end);
    }

    /// <summary>Unlike the other methods, this one does not clamp the time.</summary>
    public static Vector3 GetFirstDerivative(Vector3 start, Vector3 tangent, Vector3 end, float time) =>
        (2 * (1 - time) * (tangent - start)) + (2 * time * (end - tangent));

    /// <summary>
    /// The weights add up to 1; at time 0.5 they are 0.125, 0.375, 0.375 and 0.125.
    /// </summary>
    public static Vector3 GetPoint(Vector3 start, Vector3 tangentIn, Vector3 tangentOut, Vector3 end, float time)
    {
        var t = Floats.Clamp01(time);
        var u = 1 - t;
        return (u * u * u * start) + (3 * u * u * t * tangentIn) + (3 * u * t * t * tangentOut) + (t * t * t * end);
    }

    /// <summary>
    /// Three times the quadratic curve over the differences of neighbouring points. GetPoint clamps
    /// the time, so time 2 gives 3 * (end - tangentOut), as time 1 does.
    /// </summary>
    public static Vector3 GetFirstDerivative(Vector3 start, Vector3 tangentIn, Vector3 tangentOut, Vector3 end, float time) =>
        3 * GetPoint(tangentIn - start, tangentOut - tangentIn, end - tangentOut, time);
}
