using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Scenario.Config;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Scenario.Services;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Services;

/// <summary>
/// Keeps the <see cref="AreaFlags.NatureProp"/> flags of the area grid in sync with the props. Neighbouring props share cells, so
/// removing one marks those around it again.
/// </summary>
internal sealed class NaturePropFootprints(IAreaService areaService)
{
    private const float BucketSize = 8;

    // The grid rounds each circle's radius and centre outwards, by up to two cells in all.
    private readonly float _rasterMargin =
        4 * DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<AreaFlagsGlobalConfig>().AreaFlagsMapResolution;

    private readonly Dictionary<(int X, int Z), List<Footprint>> _buckets = [];
    private float _largestRadius;

    public void Add(in NaturePropData prop, float radius)
    {
        var key = BucketOf(prop.Position);
        if (!_buckets.TryGetValue(key, out var bucket)) _buckets[key] = bucket = [];
        bucket.Add(new Footprint(prop.Id, prop.Position, radius));
        _largestRadius = MathF.Max(_largestRadius, radius);
        areaService.SetFlags(prop.Position, radius, AreaFlags.NatureProp);
    }

    /// <summary>Does nothing for a prop that was never added, such as one whose config is still loading.</summary>
    public void Remove(NaturePropData prop)
    {
        if (!_buckets.TryGetValue(BucketOf(prop.Position), out var bucket)) return;
        var index = bucket.FindIndex(footprint => footprint.Id == prop.Id);
        if (index < 0) return;
        var removed = bucket[index];
        bucket.RemoveAt(index);
        areaService.RemoveFlags(removed.Position, removed.Radius, AreaFlags.NatureProp);
        MarkNeighbours(removed);
    }

    private static (int X, int Z) BucketOf(Vector3 position) =>
        ((int)MathF.Floor(position.X / BucketSize), (int)MathF.Floor(position.Z / BucketSize));

    private void MarkNeighbours(in Footprint removed)
    {
        var reach = new Vector3(removed.Radius + _largestRadius + _rasterMargin);
        var min = BucketOf(removed.Position - reach);
        var max = BucketOf(removed.Position + reach);
        for (var x = min.X; x <= max.X; x++)
        {
            for (var z = min.Z; z <= max.Z; z++)
            {
                if (!_buckets.TryGetValue((x, z), out var bucket)) continue;
                foreach (var other in bucket)
                {
                    if (Vector2.Distance(other.Position.ToXz(), removed.Position.ToXz()) < removed.Radius + other.Radius + _rasterMargin)
                        areaService.SetFlags(other.Position, other.Radius, AreaFlags.NatureProp);
                }
            }
        }
    }

    private readonly record struct Footprint(NaturePropId Id, Vector3 Position, float Radius);
}
