using System.Numerics;
using Jitter2.Collision;

namespace Korvex.Engine.Splines;

/// <summary>
/// Finds the nearest of many splines, hundreds of times during one drag of a finger. A changed spline is put in
/// its new place when the next question comes; nothing else is touched, and asking allocates nothing.
/// </summary>
public sealed class SplineTree
{
    private readonly Dictionary<Spline, Entry> _entries = [];
    private readonly List<Entry> _changed = [];
    private readonly DynamicTree _tree = new((_, _) => false);
    private readonly Stack<(int Node, float Distance)> _open = new();
    private int _added;

    public int Count => _entries.Count;

    public void Add(Spline spline)
    {
        var entry = new Entry(this, spline, _added++);
        _entries.Add(spline, entry);
        spline.Changed += entry.MarkChanged;
        entry.MarkChanged(spline);
    }

    public bool Remove(Spline spline)
    {
        if (!_entries.Remove(spline, out var entry)) return false;

        spline.Changed -= entry.MarkChanged;
        _changed.Remove(entry);
        entry.Shrink(0);
        return true;
    }

    /// <summary>The place nearest to a point as seen from above. Of equally near splines the one added last is taken.</summary>
    /// <returns>False when there is no spline with a point.</returns>
    public bool Nearest(Vector3 point, out SplinePlace place)
    {
        foreach (var entry in _changed)
            entry.Refresh();
        _changed.Clear();

        Entry? owner = null;
        var nearest = NearestSample.None;
        var nodes = _tree.Nodes;
        if (_tree.Root != DynamicTree.NullNode) _open.Push((_tree.Root, 0f));

        while (_open.TryPop(out var next))
        {
            if (next.Distance > nearest.DistanceSquared) continue;

            ref readonly var node = ref nodes[next.Node];
            if (node.IsLeaf)
            {
                var stretch = (SplineStretch)node.Proxy!;
                var candidate = nearest;
                if (stretch.Owner.Spline.Shape.FindNearest(stretch.Gap, point, ref candidate)
                    && (candidate.DistanceSquared < nearest.DistanceSquared || stretch.Owner.Order >= owner!.Order))
                {
                    nearest = candidate;
                    owner = stretch.Owner;
                }

                continue;
            }

            var left = DistanceSquared(nodes[node.Left].ExpandedBox, point);
            var right = DistanceSquared(nodes[node.Right].ExpandedBox, point);
            if (left < right)
            {
                _open.Push((node.Right, right));
                _open.Push((node.Left, left));
            }
            else
            {
                _open.Push((node.Left, left));
                _open.Push((node.Right, right));
            }
        }

        place = owner == null ? default : new SplinePlace(owner.Spline, nearest.Parameter, nearest.Position);
        return owner != null;
    }

    private static float DistanceSquared(in TreeBox box, Vector3 point)
    {
        var x = MathF.Max(MathF.Max(box.Min.X - point.X, point.X - box.Max.X), 0f);
        var z = MathF.Max(MathF.Max(box.Min.Z - point.Z, point.Z - box.Max.Z), 0f);
        return x * x + z * z;
    }

    internal sealed class Entry(SplineTree tree, Spline spline, int order)
    {
        private readonly List<SplineStretch> _stretches = [];

        public Spline Spline => spline;
        public int Order => order;

        public void MarkChanged(Spline _)
        {
            if (!tree._changed.Contains(this)) tree._changed.Add(this);
        }

        public void Refresh()
        {
            var gaps = spline.Shape.GapCount;
            Shrink(gaps);
            foreach (var stretch in _stretches)
                tree._tree.Update(stretch);

            while (_stretches.Count < gaps)
            {
                var stretch = new SplineStretch(this, _stretches.Count);
                _stretches.Add(stretch);
                tree._tree.AddProxy(stretch, active: false);
            }
        }

        public void Shrink(int count)
        {
            while (_stretches.Count > count)
            {
                tree._tree.RemoveProxy(_stretches[^1]);
                _stretches.RemoveAt(_stretches.Count - 1);
            }
        }
    }
}
