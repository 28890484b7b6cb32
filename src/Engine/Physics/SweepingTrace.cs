/*
 * Tests the exact shape against each candidate on a matching layer and appends hits unsorted;
 * ColliderTree.Sweep orders them by fraction.
 */
namespace Korvex.Engine.Physics;

/// <summary>Collects all hits of a swept shape.</summary>
internal readonly struct SweepingTrace(MovingShape shape, int layerMask, List<RayHit> hits) : ITraceVisitor
{
    public float Visit(ColliderBody body, float limit)
    {
        if ((body.LayerMask & layerMask) != 0 && body.Intersects(shape, out var contact)) hits.Add(body.HitAt(contact));
        return limit;
    }
}
