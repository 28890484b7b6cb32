namespace Korvex.Engine.Physics;

/// <summary>Collects all things that a moving shape touches.</summary>
internal readonly struct SweepingTrace(MovingShape shape, int layerMask, List<RayHit> hits) : ITraceVisitor
{
    public float Visit(ColliderBody body, float limit)
    {
        if ((body.LayerMask & layerMask) != 0 && body.Meets(shape, out var contact)) hits.Add(body.HitAt(contact));
        return limit;
    }
}
