/*
 * Describes one triangle to the collision library by its three corners: the farthest one along a
 * given direction, and their mean as the center.
 */
using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Korvex.Engine.Terrain;

/// <summary>A terrain triangle as a support-mapped shape for the physics library.</summary>
internal readonly struct TriangleSupport(Vector3 a, Vector3 b, Vector3 c) : ISupportMappable
{
    public void SupportMap(in JVector direction, out JVector result)
    {
        Vector3 towards = direction;
        // Only dot products are compared, so the direction needs no unit length; ties keep the
        // earlier corner.
        var farthest = Vector3.Dot(towards, a) >= Vector3.Dot(towards, b) ? a : b;
        result = Vector3.Dot(towards, farthest) >= Vector3.Dot(towards, c) ? farthest : c;
    }

    public void GetCenter(out JVector point) => point = (a + b + c) / 3f;
}
