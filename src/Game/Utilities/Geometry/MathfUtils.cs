/*
 * Picks bounds by plain comparisons, folding the longer forms through the private two-value
 * versions; Quadrilateral gets its extents this way.
 */
namespace Korvex.Vantor.Utilities;

/// <summary>Minimum, maximum and clamping helpers.</summary>
public static class MathfUtils
{
    /// <summary>Clamps the number to a lower bound.</summary>
    public static float ClampAbove(float a, float value) => a < value ? value : a;

    public static float Min(float a, float b, float c) => Min(Min(a, b), c);

    public static float Min(float a, float b, float c, float d) => Min(Min(Min(a, b), c), d);

    public static float Max(float a, float b, float c) => Max(Max(a, b), c);

    public static float Max(float a, float b, float c, float d) => Max(Max(Max(a, b), c), d);

    /// <summary>
    /// A NaN on either side makes the comparison false and returns b, so in a chain it survives
    /// only as the last argument.
    /// </summary>
    private static float Min(float a, float b) => a < b ? a : b;

    private static float Max(float a, float b) => a > b ? a : b;
}
