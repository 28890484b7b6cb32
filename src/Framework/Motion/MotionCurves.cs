using System.Numerics;
using Korvex.Engine;
using Korvex.Quendel.Core.Extensions;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>Curve evaluation shared by point motion and scaling.</summary>
internal static class MotionCurves
{
    public static Vector3 Evaluate(Curve x, Curve y, Curve z, float progress) =>
        new(x.Evaluate(progress), y.Evaluate(progress), z.Evaluate(progress));

    /// <summary>The offset of an arc or swell from the straight interpolation.</summary>
    public static Vector3 Bulge(Vector3 axis, Curve curve, float height, float progress) =>
        Vectors.Normalize(axis) * (curve.Evaluate(progress) * height);

    public static void ClampTimes(params ReadOnlySpan<Curve> curves)
    {
        foreach (var curve in curves) curve.ClampTime(0, 1);
    }
}
