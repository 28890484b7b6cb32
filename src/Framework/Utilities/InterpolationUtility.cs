using System.Numerics;

namespace Korvex.Quendel.Core.Utilities;

/// <summary>Linear interpolation that goes on beyond both ends.</summary>
public static class InterpolationUtility
{
    // The order of the terms is part of the result: stored values are compared after the same rounding.
    public static float LerpUnclamped(float a, float b, float t) => (b * t) + ((1 - t) * a);

    public static Vector3 LerpUnclamped(Vector3 a, Vector3 b, float t) => (b * t) + ((1 - t) * a);
}
