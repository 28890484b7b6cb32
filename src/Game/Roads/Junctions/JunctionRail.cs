using Korvex.Quendel.Gameplay.MotionSystem;
using Korvex.Vantor.Utilities;

namespace Korvex.Utilities.Scenario.Roads;

/// <summary>Where the strip of a road ends at a junction, in the world, and its direction away from the junction.</summary>
/// <param name="HidesCrossing">Leaves out the arm's zebra crossing.</param>
public readonly record struct ArmEnd(Vector3 Position, Vector3 Direction, bool HidesCrossing = false);

/// <summary>
/// The line that a junction's strips follow from one arm to the next: a straight lead, a cubic Bézier curve and another lead.
/// Blending the arm matrices alone would dent a straight kerb and pinch the sidewalk wherever arms leave their reference angles.
/// </summary>
/// <param name="LeadIn">Metres of straight line before <paramref name="P0"/>.</param>
/// <param name="LeadOut">Metres of straight line after <paramref name="P3"/>.</param>
public readonly record struct JunctionRail(Vector2 P0, Vector2 P1, Vector2 P2, Vector2 P3, float LeadIn, float LeadOut)
{
    private const float LeadShare = 0.03f;
    private const float LeastTurnDegrees = 10f;
    private const float LeastTangentLength = 0.5f;

    // Long arms would otherwise round a wide corner far into the land beside the roads.
    private const float LargestKerbRadius = 12f;

    /// <summary>An estimate, accurate enough to compute the number of dashes.</summary>
    public float CurveLength =>
        (Vector2.Distance(P0, P3) + Vector2.Distance(P0, P1) + Vector2.Distance(P1, P2) + Vector2.Distance(P2, P3)) * 0.5f;

    /// <param name="fromOffset">Metres to the left of the first arm, looking outwards.</param>
    /// <param name="toOffset">Metres to the right of the second arm.</param>
    public static JunctionRail Between(ArmEnd from, float fromOffset, ArmEnd to, float toOffset)
    {
        var entering = -Vectors.Normalize(from.Direction.ToXz());
        var leaving = Vectors.Normalize(to.Direction.ToXz());
        var start = from.Position.ToXz() + RightOf(entering) * fromOffset;
        var end = to.Position.ToXz() + RightOf(leaving) * toOffset;
        var turn = Vectors.Angle(entering, leaving);
        var leadIn = Vector2.Distance(start, end) * LeadShare;
        var leadOut = leadIn;

        // Where the two edges would meet in a corner, the longer one runs straight on until a circular arc fits.
        if (turn is > LeastTurnDegrees and < 180f - LeastTurnDegrees)
        {
            var toCorner = Cross(end - start, leaving) / Cross(entering, leaving);
            var fromCorner = Cross(entering, end - start) / Cross(entering, leaving);
            var tangentLength = MathF.Min(toCorner, fromCorner) * (1f - LeadShare);
            if (fromOffset > 0f) tangentLength = MathF.Min(tangentLength, LargestKerbRadius * MathF.Tan(float.DegreesToRadians(turn) * 0.5f));
            if (tangentLength > LeastTangentLength)
            {
                leadIn = toCorner - tangentLength;
                leadOut = fromCorner - tangentLength;
            }
        }

        start += entering * leadIn;
        end -= leaving * leadOut;
        var cos = MathF.Cos(float.DegreesToRadians(turn) * 0.25f);
        var handle = Vector2.Distance(start, end) / (3 * cos * cos);
        return new JunctionRail(start, start + entering * handle, end - leaving * handle, end, leadIn, leadOut);
    }

    /// <summary>A position on the curve at ground level, from 0 at <see cref="P0"/> to 1 at <see cref="P3"/>.</summary>
    public Vector3 PositionAt(float t) =>
        BezierHelper.GetPoint(P0.ToHorizontalVec3(), P1.ToHorizontalVec3(), P2.ToHorizontalVec3(), P3.ToHorizontalVec3(), t);

    private static Vector2 RightOf(Vector2 direction) => new(direction.Y, -direction.X);

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
