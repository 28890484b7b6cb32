/*
 * Breaks a circle, a vertical marker and an upright box into line segments and hands each to
 * DebugLines with the caller's colour and duration. DrawCircle gets its points from AngleToVector,
 * DrawBox its base corners from Quadrilateral.CreateRectangle.
 */
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Utilities;

/// <summary>Draws simple shapes out of <see cref="DebugLines"/>.</summary>
public static class DebugDrawUtils
{
    private const int CircleSegments = 20;
    private const float UpwardLength = 30;

    /// <summary>A circle with a gap, which shows where it begins.</summary>
    public static void DrawCircle(Vector3 position, float radius, Color color, float duration = 0.5f)
    {
        // Stops one chord early: of 20 parts of 18 degrees, 19 are drawn, from +x (0 degrees)
        // through +z to 342 degrees.
        for (var i = 0; i < CircleSegments - 1; i++) DebugLines.Draw(OnCircle(i), OnCircle(i + 1), color, duration);

        Vector3 OnCircle(int part) => position + AngleToVector(part * MathF.Tau / CircleSegments, position.Y + 1, radius);
    }

    /// <param name="angle">In radians.</param>
    /// <param name="yValue">Also scaled by the magnitude.</param>
    /// <param name="magnitude">The radius.</param>
    public static Vector3 AngleToVector(float angle, float yValue, float magnitude) =>
        new Vector3(MathF.Cos(angle), yValue, MathF.Sin(angle)) * magnitude;

    public static void DebugDrawLineUpFromPosition(Vector3 position, Color color, float duration) =>
        DebugLines.Draw(position, position + new Vector3(0, UpwardLength, 0), color, duration);

    public static void DrawBox(Vector3 position, Quaternion rotation, Vector3 size, Color color, float duration = 0)
    {
        var ground = Quadrilateral.CreateRectangle(position, rotation, size.X, size.Z);
        // Listed around the edge, not row by row as the constructor takes them, so that neighbours
        // share an edge; the modulo below joins the last corner to the first.
        ReadOnlySpan<Vector3> corners = [ground.BottomLeft, ground.BottomRight, ground.TopRight, ground.TopLeft];
        // Follows the world's y axis whatever the rotation, so the position is the centre of the
        // base, not of the box.
        var up = new Vector3(0, size.Y, 0);
        for (var i = 0; i < corners.Length; i++)
        {
            var next = corners[(i + 1) % corners.Length];
            DebugLines.Draw(corners[i], next, color, duration);
            DebugLines.Draw(corners[i], corners[i] + up, color, duration);
            DebugLines.Draw(corners[i] + up, next + up, color, duration);
        }
    }
}
