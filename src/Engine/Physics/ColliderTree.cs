using System.Numerics;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Jitter2.Collision;

namespace Korvex.Engine.Physics;

/// <summary>
/// A bounding volume hierarchy for raycasts and sweeps. Changes take effect immediately: a body added in this frame can be hit in
/// this frame.
/// </summary>
internal sealed class ColliderTree
{
    private const float MaxDistance = 1e9f;

    // Cached, because sorting with a comparer object would allocate in every query.
    private static readonly Comparison<RayHit> _byFraction = (a, b) => a.Fraction.CompareTo(b.Fraction);

    // One per thread, because rays are cast in parallel.
    [ThreadStatic] private static (int Node, float Enter)[]? _stack;

    private readonly DynamicTree _tree = new((_, _) => false);

    public void Add(ColliderBody body) => _tree.AddProxy(body, active: false);

    public void Remove(ColliderBody body) => _tree.RemoveProxy(body);

    /// <summary>Call after a body has moved.</summary>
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
        Trace(shape.Start, shape.Movement, shape.Extents, 1f, ref trace);
        CollectionsMarshal.AsSpan(hits)[first..].Sort(_byFraction);
    }

    /// <summary>
    /// Visits the bodies whose bounds, expanded by the extents, intersect a ray, roughly front to back. With a zero direction
    /// this is an overlap test at the origin.
    /// </summary>
    private void Trace<T>(Vector3 origin, Vector3 direction, Vector3 extents, float limit, ref T visitor)
        where T : struct, ITraceVisitor
    {
        var root = _tree.Root;
        if (root == DynamicTree.NullNode) return;

        limit = MathF.Min(limit, MaxDistance);
        var nodes = _tree.Nodes;
        var inverse = SafeInverse.Of(direction);
        var stack = _stack ??= new (int, float)[64];
        var count = 0;
        stack[count++] = (root, Enter(nodes[root].ExpandedBox, origin, inverse, extents, limit));
        while (count > 0)
        {
            var (index, enter) = stack[--count];
            if (enter > limit) continue;

            ref readonly var node = ref nodes[index];
            if (node.IsLeaf)
            {
                limit = visitor.Visit((ColliderBody)node.Proxy!, limit);
                continue;
            }

            var left = Enter(nodes[node.Left].ExpandedBox, origin, inverse, extents, limit);
            var right = Enter(nodes[node.Right].ExpandedBox, origin, inverse, extents, limit);
            if (count + 2 > stack.Length)
            {
                Array.Resize(ref _stack, stack.Length * 2);
                stack = _stack;
            }

            var leftFirst = left < right;
            var later = leftFirst ? right : left;
            if (later <= limit) stack[count++] = (leftFirst ? node.Right : node.Left, later);
            var next = leftFirst ? left : right;
            if (next <= limit) stack[count++] = (leftFirst ? node.Left : node.Right, next);
        }
    }

    // Slab test; returns infinity if the ray misses the box.
    private static float Enter(in TreeBox box, Vector3 origin, Vector3 inverse, Vector3 extents, float limit)
    {
        var first = (box.VectorMin.AsVector3() - extents - origin) * inverse;
        var second = (box.VectorMax.AsVector3() + extents - origin) * inverse;
        var near = Vector3.Min(first, second);
        var far = Vector3.Max(first, second);
        var enter = MathF.Max(MathF.Max(near.X, near.Y), MathF.Max(near.Z, 0f));
        var exit = MathF.Min(MathF.Min(far.X, far.Y), MathF.Min(far.Z, limit));
        return enter <= exit ? enter : float.PositiveInfinity;
    }
}
