using System.Numerics;

namespace Korvex.Engine.Physics;

/// <summary>Casts rays in parallel batches. Each ray writes only to its own hit list; the lists are reused between runs.</summary>
internal sealed class RaycastJob
{
    private const int BatchSize = 4;

    private readonly ColliderTree _tree;
    private readonly Action<int> _castBatch;
    private readonly List<(Vector3 From, Vector3 To)> _rays = [];
    private readonly List<List<RayHit>> _hits = [];
    private bool _onlyNearest;

    public RaycastJob(ColliderTree tree)
    {
        _tree = tree;
        _castBatch = CastBatch;
    }

    /// <summary>Returns when all rays have been cast.</summary>
    public void Run(ReadOnlySpan<(Vector3 From, Vector3 To)> rays, bool onlyNearest)
    {
        _rays.Clear();
        _rays.AddRange(rays);
        _onlyNearest = onlyNearest;
        while (_hits.Count < rays.Length) _hits.Add([]);
        ParallelLoop.Run((rays.Length + BatchSize - 1) / BatchSize, _castBatch);
    }

    /// <summary>One ray's hits in the last run, the nearest first.</summary>
    public List<RayHit> HitsOf(int ray) => _hits[ray];

    private void CastBatch(int batch)
    {
        var end = Math.Min(_rays.Count, (batch + 1) * BatchSize);
        for (var i = batch * BatchSize; i < end; i++)
        {
            var (from, to) = _rays[i];
            var hits = _hits[i];
            hits.Clear();
            if (!_onlyNearest) _tree.CastAll(from, to - from, 1f, -1, hits);
            else if (_tree.Cast(from, to - from, 1f, -1, out var nearest)) hits.Add(nearest);
        }
    }
}
