/*
 * Boxes are stored as two corners, from which centre, size, union, containment and transformed
 * bounds are computed; nothing orders the corners, so callers must pass Min no greater than Max on
 * each axis.
 */
using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>An axis-aligned bounding box.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Center => (Min + Max) * 0.5f;

    public Vector3 Size => Max - Min;

    public static Bounds Around(Vector3 center, Vector3 size) => new(center - size * 0.5f, center + size * 0.5f);

    public Bounds Union(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>
    /// Points on the faces count as inside.
    /// </summary>
    public bool Contains(Vector3 point) =>
        point.X >= Min.X && point.Y >= Min.Y && point.Z >= Min.Z && point.X <= Max.X && point.Y <= Max.Y && point.Z <= Max.Z;

    /// <summary>One of the eight corners, from 0 to 7.</summary>
    public Vector3 Corner(int index) =>
        new((index & 1) == 0 ? Min.X : Max.X, (index & 2) == 0 ? Min.Y : Max.Y, (index & 4) == 0 ? Min.Z : Max.Z);

    /// <summary>The axis-aligned bounds of this box after a transformation.</summary>
    public Bounds Transformed(in Matrix4x4 matrix)
    {
        var center = Vector3.Transform(Center, matrix);
        var half = Size * 0.5f;
        // Each row is where a local axis lands; absolute values add up its greatest reach. Half
        // sizes (2, 1, 0) turned 90 degrees about Z give extents (1, 2, 0).
        var extents = Vector3.Abs(new Vector3(matrix.M11, matrix.M12, matrix.M13)) * half.X +
                    Vector3.Abs(new Vector3(matrix.M21, matrix.M22, matrix.M23)) * half.Y +
                    Vector3.Abs(new Vector3(matrix.M31, matrix.M32, matrix.M33)) * half.Z;
        return new Bounds(center - extents, center + extents);
    }
}
