/*
 * Casts the ray at each candidate body on a matching layer and appends hits in visiting order,
 * which ColliderTree.CastAll then sorts.
 */
using System.Numerics;

namespace Korvex.Engine.Physics;

/// <summary>Collects all hits along a ray.</summary>
internal readonly struct CollectingTrace(Vector3 origin, Vector3 direction, int layerMask, List<RayHit> hits)
    : ITraceVisitor
{
    public float Visit(ColliderBody body, float limit)
    {
        if ((body.LayerMask & layerMask) != 0 && body.Cast(origin, direction, limit, out var contact))
            hits.Add(body.HitAt(contact));
        // An unchanged limit keeps farther bodies in the traversal.
        return limit;
    }
}
