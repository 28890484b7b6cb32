using System.Numerics;
using Korvex.Engine;

namespace Korvex.Quendel.Core.Utilities;

/// <summary>Unclamped linear interpolation. Not used by the game.</summary>
public static class InterpolationUtility
{
    public static float LerpUnclamped(float a, float b, float t) => Floats.LerpUnclamped(a, b, t);

    public static Vector3 LerpUnclamped(Vector3 a, Vector3 b, float t) => Vectors.LerpUnclamped(a, b, t);
}
