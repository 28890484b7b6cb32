/*
 * Maps the world's x and z to a Vector2's X and Y and back, and compares, projects and rotates 3D
 * vectors. ToXz drops the height, so the way back needs a y value or puts the point at 0.
 */
namespace Korvex.Vantor.Utilities;

/// <summary>Converts between world positions and 2D ground positions (x, z).</summary>
public static class VectorExtensions
{
    private const float Tolerance = 0.01f;

    public static Vector2 ToXz(this Vector3 vector) => new(vector.X, vector.Z);

    /// <inheritdoc cref="ToXz"/>
    public static Vector2 ToVector2Horizontal(this Vector3 vector) => vector.ToXz();

    public static Vector3 ToHorizontalVec3(this Vector2 vector) => new(vector.X, 0f, vector.Y);

    public static Vector3 ToVec3WithY(this Vector2 vector, float yValue) => new(vector.X, yValue, vector.Y);

    /// <summary>Whether no axis differs by a centimetre.</summary>
    public static bool NearlyEquals(this Vector3 v, Vector3 arg) =>
        MathF.Abs(v.X - arg.X) < Tolerance && MathF.Abs(v.Y - arg.Y) < Tolerance && MathF.Abs(v.Z - arg.Z) < Tolerance;

    /// <summary>
    /// Normalizing first makes the target's length irrelevant: (3, 4, 0) onto (10, 0, 0) gives (3,
    /// 0, 0).
    /// </summary>
    public static Vector3 ProjectOnto(this Vector3 toProject, Vector3 toProjectOnto)
    {
        var direction = Vectors.Normalize(toProjectOnto);
        return Vector3.Dot(toProject, direction) * direction;
    }

    /// <summary>
    /// Rotates the offset from the pivot, so the pivot itself stays in place.
    /// </summary>
    public static Vector3 RotateAround(this Vector3 point, Vector3 pivot, Quaternion rotation) =>
        Vector3.Transform(point - pivot, rotation) + pivot;
}
