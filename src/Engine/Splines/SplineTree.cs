/*
 * Finds the nearest of many splines by keeping each spline segment as a leaf in a dynamic
 * bounding-box tree. A spline's Changed event only puts its entry on a list; the next Nearest call
 * refreshes the listed entries and then walks the tree, skipping boxes that are too far away. The
 * walk uses a stack shared by all calls, so queries must not overlap.
 */
using System.Numerics;
using Jitter2.Collision;

namespace Korvex.Engine.Splines;

/// <summary>
/// A spatial index for nearest-spline queries, which run hundreds of times per drag. Only changed splines are re-indexed, lazily
/// on the next query; queries do not allocate.
/// </summary>
public sealed class SplineTree
{
    private readonly Dictionary<Spline, Entry> _entries = [];
    private readonly List<Entry> _changed = [];
    private readonly DynamicTree _tree = new((_, _) => false);
    private readonly Stack<(int Node, float Distance)> _stack = new();
    /// <summary>
    /// Does not go down on removal, so a spline added later has the higher order.
    /// </summary>
    private int _added;

    /// <summary>
    /// Includes splines without points, which have no leaves.
    /// </summary>
    public int Count => _entries.Count;

    public void Add(Spline spline)
    {
        var entry = new Entry(this, spline, _added++);
        // Throws for a spline that is already present, before a second subscription is made.
        _entries.Add(spline, entry);
        spline.Changed += entry.MarkChanged;
        // A spline whose shape is already outdated raises no event, so the entry must be listed
        // here to get its leaves.
        entry.MarkChanged(spline);
    }

    public bool Remove(Spline spline)
    {
        if (!_entries.Remove(spline, out var entry)) return false;

        spline.Changed -= entry.MarkChanged;
        // Otherwise the next query would refresh the entry and put its leaves back into the tree.
        _changed.Remove(entry);
        entry.Shrink(0);
        return true;
    }

    /// <summary>Finds the nearest point in the XZ plane. On a tie, the spline added last wins.</summary>
    /// <returns>False when there is no spline with a point.</returns>
    public bool Nearest(Vector3 point, out SplineLocation place)
    {
        foreach (var entry in _changed)
            entry.Refresh();
        _changed.Clear();

        Entry? owner = null;
        var nearest = NearestSample.None;
        var nodes = _tree.Nodes;
        if (_tree.Root != DynamicTree.NullNode) _stack.Push((_tree.Root, 0f));

        while (_stack.TryPop(out var next))
        {
            // Boxes at exactly the best distance are still visited, because they may hold a tie
            // that a later spline wins.
            if (next.Distance > nearest.DistanceSquared) continue;

            ref readonly var node = ref nodes[next.Node];
            if (node.IsLeaf)
            {
                var leaf = (SplineSegment)node.Proxy!;
                // FindNearest also accepts ties, so it works on a copy that is kept only if nearer
                // or if its spline's order is not lower. Where orders 0 and 2 tie, 2 wins
                // whichever is visited first.
                var candidate = nearest;
                if (leaf.Owner.Spline.Shape.FindNearest(leaf.Segment, point, ref candidate)
                    && (candidate.DistanceSquared < nearest.DistanceSquared || leaf.Owner.Order >= owner!.Order))
                {
                    nearest = candidate;
                    owner = leaf.Owner;
                }

                continue;
            }

            var left = DistanceSquared(nodes[node.Left].ExpandedBox, point);
            var right = DistanceSquared(nodes[node.Right].ExpandedBox, point);
            // The nearer child is pushed last and popped first, so a small best distance is found
            // early and rules out more boxes.
            if (left < right)
            {
                _stack.Push((node.Right, right));
                _stack.Push((node.Left, left));
            }
            else
            {
                _stack.Push((node.Left, left));
                _stack.Push((node.Right, right));
            }
        }

        place = owner == null ? default : new SplineLocation(owner.Spline, nearest.Parameter, nearest.Position);
        return owner != null;
    }

    /// <summary>
    /// Zero inside the box. For x from 0 to 4 and z from 0 to 2, the point (7, 6) is 3 and 4 away,
    /// which gives 25.
    /// </summary>
    private static float DistanceSquared(in TreeBox box, Vector3 point)
    {
        var x = MathF.Max(MathF.Max(box.Min.X - point.X, point.X - box.Max.X), 0f);
        var z = MathF.Max(MathF.Max(box.Min.Z - point.Z, point.Z - box.Max.Z), 0f);
        return x * x + z * z;
    }

    internal sealed class Entry(SplineTree tree, Spline spline, int order)
    {
        /// <summary>
        /// The leaf at index i stands for segment i, so leaves are added and removed only at the
        /// end.
        /// </summary>
        private readonly List<SplineSegment> _leaves = [];

        public Spline Spline => spline;
        public int Order => order;

        public void MarkChanged(Spline _)
        {
            if (!tree._changed.Contains(this)) tree._changed.Add(this);
        }

        public void Refresh()
        {
            // Reading Shape also rearms the spline's Changed event. Surplus leaves must go before
            // the update, since their segments no longer exist in the new shape.
            var segments = spline.Shape.SegmentCount;
            Shrink(segments);
            foreach (var leaf in _leaves)
                tree._tree.Update(leaf);

            while (_leaves.Count < segments)
            {
                var leaf = new SplineSegment(this, _leaves.Count);
                _leaves.Add(leaf);
                tree._tree.AddProxy(leaf, active: false);
            }
        }

        public void Shrink(int count)
        {
            while (_leaves.Count > count)
            {
                tree._tree.RemoveProxy(_leaves[^1]);
                _leaves.RemoveAt(_leaves.Count - 1);
            }
        }
    }
}
