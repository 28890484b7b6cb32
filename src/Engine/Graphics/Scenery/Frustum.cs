/*
 * Tests whether an axis-aligned box may be visible. The constructor derives six planes from a
 * matrix, and `Intersects` rejects a box once it lies wholly behind one of them. A box outside
 * near a corner can still pass, so true means "perhaps visible".
 */
using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>A view frustum as six inward-facing planes.</summary>
public readonly struct Frustum
{
    private readonly Vector4 _left;
    private readonly Vector4 _right;
    private readonly Vector4 _bottom;
    private readonly Vector4 _top;
    private readonly Vector4 _near;
    private readonly Vector4 _far;

    /// <summary>From world to clip space, for row vectors, depth -1 to 1.</summary>
    public Frustum(in Matrix4x4 m)
    {
        // With row vectors, each clip coordinate is the dot product of the point and a matrix
        // column, hence columns here. The left plane `w + x` restates -w <= x.
        var x = new Vector4(m.M11, m.M21, m.M31, m.M41);
        var y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        var z = new Vector4(m.M13, m.M23, m.M33, m.M43);
        var w = new Vector4(m.M14, m.M24, m.M34, m.M44);
        (_left, _right, _bottom, _top, _near, _far) = (w + x, w - x, w + y, w - y, w + z, w - z);
    }

    public bool Intersects(in Bounds box)
    {
        var center = box.Center;
        var half = box.Size * 0.5f;
        return IsInFront(_left, center, half) && IsInFront(_right, center, half) && IsInFront(_bottom, center, half) &&
               IsInFront(_top, center, half) && IsInFront(_near, center, half) && IsInFront(_far, center, half);
    }

    private static bool IsInFront(Vector4 plane, Vector3 center, Vector3 half)
    {
        // The absolute normal gives the box's reach towards the plane. For plane (1, 0, 0, 1),
        // centre x -1.5 and half 0.5, the sum is 0: touching counts as in front. Only the sign
        // matters, so planes stay unnormalized.
        var normal = new Vector3(plane.X, plane.Y, plane.Z);
        return Vector3.Dot(normal, center) + Vector3.Dot(Vector3.Abs(normal), half) + plane.W >= 0;
    }
}
