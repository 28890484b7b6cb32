using System.Numerics;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Jitter2.Collision;

namespace Korvex.Engine.Physics;

/// <summary>
/// Finds which bodies lie on the way of a ray or a moving shape. Every change counts at once: a thing that was placed
/// in this frame is hit in this frame.
/// </summary>
internal sealed class ColliderTree
{
    private const float Farthest = 1e9f;

    // Kept, because sorting with a comparer object would allocate in every query.
    private static readonly Comparison<RayHit> _byFraction = (a, b) => a.Fraction.CompareTo(b.Fraction);

    private readonly DynamicTree _tree = new((_, _) => false);
    private (int Node, float Enter)[] _open = new (int, float)[64];

    public void Add(ColliderBody body) => _tree.AddProxy(body, active: false);

    public void Remove(ColliderBody body) => _tree.RemoveProxy(body);

    /// <summary>To be called after a body was placed anew.</summary>
    public void Update(ColliderBody body) => _tree.Update(body);

    /// <summary>The nearest body within limit times the direction.</summary>
    public bool Cast(Vector3 origin, Vector3 direction, float limit, int layerMask, out RayHit hit)
    {
        var trace = new NearestTrace(origin, direction, layerMask);
        Trace(origin, direction, Vector3.Zero, limit, ref trace);
        hit = trace.Body?.HitAt(trace.Contact) ?? default;
        return trace.Body != null;
    }

    /// <summary>Adds all bodies within limit times the direction, the nearest first.</summary>
    public void CastAll(Vector3 origin, Vector3 direction, float limit, int layerMask, List<RayHit> hits)
    {
        var first = hits.Count;
        var trace = new CollectingTrace(origin, direction, layerMask, hits);
        Trace(origin, direction, Vector3.Zero, limit, ref trace);
        CollectionsMarshal.AsSpan(hits)[first..].Sort(_byFraction);
    }

    /// <summary>Adds all bodies that a moving shape touches, the nearest first.</summary>
    public void Sweep(in MovingShape shape, int layerMask, List<RayHit> hits)
    {
        var first = hits.Count;
        var trace = new SweepingTrace(shape, layerMask, hits);
        Trace(shape.Start, shape.Movement, shape.Reach, 1f, ref trace);
        CollectionsMarshal.AsSpan(hits)[first..].Sort(_byFraction);
    }

    /// <summary>
    /// Visits what lies within the reach of a line, roughly from near to far. Without a direction that is what lies
    /// around the origin.
    /// </summary>
    private void Trace<T>(Vector3 origin, Vector3 direction, Vector3 reach, float limit, ref T visitor)
        where T : struct, ITraceVisitor
    {
        var root = _tree.Root;
        if (root == DynamicTree.NullNode) return;

        limit = MathF.Min(limit, Farthest);
        var nodes = _tree.Nodes;
        var inverse = SafeInverse.Of(direction);
        var open = _open;
        var count = 0;
        open[count++] = (root, Enter(nodes[root].ExpandedBox, origin, inverse, reach, limit));
        while (count > 0)
        {
            var (index, enter) = open[--count];
            if (enter > limit) continue;

            ref readonly var node = ref nodes[index];
            if (node.IsLeaf)
            {
                limit = visitor.Visit((ColliderBody)node.Proxy!, limit);
                continue;
            }

            var left = Enter(nodes[node.Left].ExpandedBox, origin, inverse, reach, limit);
            var right = Enter(nodes[node.Right].ExpandedBox, origin, inverse, reach, limit);
            if (count + 2 > open.Length)
            {
                Array.Resize(ref _open, open.Length * 2);
                open = _open;
            }

            var leftFirst = left < right;
            var later = leftFirst ? right : left;
            if (later <= limit) open[count++] = (leftFirst ? node.Right : node.Left, later);
            var next = leftFirst ? left : right;
            if (next <= limit) open[count++] = (leftFirst ? node.Left : node.Right, next);
        }
    }

    // Infinity when the line passes the box.
    private static float Enter(in TreeBox box, Vector3 origin, Vector3 inverse, Vector3 reach, float limit)
    {
        var first = (box.VectorMin.AsVector3() - reach - origin) * inverse;
        var second = (box.VectorMax.AsVector3() + reach - origin) * inverse;
        var near = Vector3.Min(first, second);
        var far = Vector3.Max(first, second);
        var enter = MathF.Max(MathF.Max(near.X, near.Y), MathF.Max(near.Z, 0f));
        var exit = MathF.Min(MathF.Min(far.X, far.Y), MathF.Min(far.Z, limit));
        return enter <= exit ? enter : float.PositiveInfinity;
    }
}
