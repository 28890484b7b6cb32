using System.Numerics;
using Korvex.Testing.Game;

namespace Korvex.HousePlayer;

/// <summary>Finds room for structures along the roads, and keeps the town's clearings free of houses.</summary>
internal sealed class Sites(Builder builder, Land land)
{
    private readonly List<Func<Vector2, bool>> _clearings = [];

    /// <summary>Keeps later houses and scattered trees out of an area.</summary>
    public void ReserveClearing(Func<Vector2, bool> contains) => _clearings.Add(contains);

    public bool IsClearing(Vector2 position) => _clearings.Exists(contains => contains(position));

    /// <summary>A free-standing structure, parallel to the main street and facing south.</summary>
    public bool TryPlace(string kind, Vector2 centre)
    {
        var plot = new Plot(centre, land.SouthAt(centre.X), Builder.SizeOf(kind) / 2);
        return Fits(plot) && builder.TryPlace(kind, plot, mayTurn: plot.HalfSize.X == plot.HalfSize.Y && plot.HalfSize.X <= 4);
    }

    /// <summary>A free-standing structure on the nearest place within a few metres of a spot.</summary>
    public bool PlaceAround(string kind, Vector2 spot) => Enumerable.Range(0, 169)
        .Select(static i => new Vector2(i % 13 - 6, i / 13 - 6) * 1.2f)
        .OrderBy(static offset => offset.Length())
        .Any(offset => TryPlace(kind, spot + offset));

    /// <summary>Puts a structure on the roadside nearest to a spot, if possible with its front to the camera.</summary>
    public bool PlaceNear(string kind, Vector2 spot, float range = 12, bool onClearing = false)
    {
        var size = Builder.SizeOf(kind);
        return Frontages()
            .SelectMany(frontage => Enumerable.Range(0, frontage.Road.Samples.Length).Select(sample => PlotAt(frontage, sample, size)))
            .Where(plot => Vector2.Distance(plot.Centre, spot) < range)
            .OrderBy(plot => Vector2.Distance(plot.Centre, spot) + plot.Front.Y * 8)
            .Any(plot => (onClearing || !IsOnClearing(plot)) && Fits(plot) && builder.TryPlace(kind, plot));
    }

    /// <summary>
    /// Walks all roads and places the kinds in rotation wherever there is room, but none beside its like, until the town has
    /// <paramref name="limit"/> structures.
    /// </summary>
    public void Line(string[] kinds, Func<Plot, bool> isWanted, float gap = 0, int limit = int.MaxValue)
    {
        var next = 0;
        foreach (var frontage in Frontages())
        {
            Plot? previous = null;
            for (var sample = 0; sample < frontage.Road.Samples.Length && builder.Placed.Count < limit; sample++)
            {
                var chosen = Choose(kinds, next, PlotAt(frontage, sample, Builder.SizeOf(kinds[next])).Centre);
                var plot = PlotAt(frontage, sample, Builder.SizeOf(kinds[chosen]));
                var isTooClose = previous is { } last && gap > 0 && last.Shrink(-gap).Overlaps(plot);
                if (isTooClose || !isWanted(plot) || IsOnClearing(plot) || !Fits(plot) || !builder.TryPlace(kinds[chosen], plot)) continue;

                previous = builder.Placed[^1].Plot;
                next = (chosen + 1) % kinds.Length;
            }
        }
    }

    /// <summary>Puts free-standing structures that face south on open ground within reach of a road.</summary>
    public void Fill(string[] kinds, float gap, float reach, int count)
    {
        var area = Land.Extents;
        var spots = new List<(Vector2 Position, float Distance)>();
        for (var z = area.YMin; z < area.YMax; z += 1.5f)
        {
            for (var x = area.XMin; x < area.XMax; x += 1.5f) spots.Add((new Vector2(x, z), builder.Roads.Min(road => road.DistanceTo(new Vector2(x, z)))));
        }

        var done = new List<Vector2>();
        foreach (var (position, _) in spots.Where(spot => spot.Distance > 8 && spot.Distance < reach + 10).OrderBy(static spot => spot.Distance))
        {
            if (done.Count == count) return;
            var kind = kinds[done.Count % kinds.Length];
            var plot = new Plot(position, land.SouthAt(position.X), Builder.SizeOf(kind) / 2);
            var isClear = done.TrueForAll(other => Vector2.Distance(other, position) > 14) && builder.HasRoom(plot.Shrink(-gap));
            if (isClear && !IsOnClearing(plot) && Fits(plot) && builder.TryPlace(kind, plot)) done.Add(position);
        }
    }

    /// <summary>
    /// The next kind of the rotation that differs from the nearest houses. It has a blue roof if neither of the nearest two has one.
    /// </summary>
    private int Choose(string[] kinds, int next, Vector2 place)
    {
        var nearest = builder.Placed.Where(static placed => placed.Plot.HalfSize.X > 2)
            .OrderBy(placed => Vector2.Distance(placed.Plot.Centre, place)).Take(3).Select(static placed => placed.Kind).ToArray();
        var nextDoor = nearest.Take(2).ToArray();
        var hasBlueRoof = nextDoor.Any(Style.HasBlueRoof);
        return Enumerable.Range(next, kinds.Length).Select(i => i % kinds.Length).MinBy(i =>
            (nextDoor.Contains(kinds[i]) ? 4 : 0) + (Style.HasBlueRoof(kinds[i]) == hasBlueRoof ? 2 : 0) + (nearest.Contains(kinds[i]) ? 1 : 0));
    }

    private static Plot PlotAt((CentreLine Road, int Side) frontage, int sample, Vector2 size)
    {
        var along = frontage.Road.DirectionAt(sample);
        var outwards = new Vector2(-along.Y, along.X) * frontage.Side;
        return new Plot(frontage.Road.Samples[sample] + outwards * (frontage.Road.HalfWidth + size.Y / 2), -outwards, size / 2);
    }

    /// <summary>Both sides of every road. Those that face the camera come first.</summary>
    private List<(CentreLine Road, int Side)> Frontages() =>
    [
        .. builder.Roads.SelectMany(static road => new[] { (Road: road, Side: 1), (Road: road, Side: -1) })
            .OrderBy(static frontage => Vector2.Dot(PlotAt(frontage, frontage.Road.Samples.Length / 2, Vector2.One).Front, new Vector2(-0.4f, 0.9f))),
    ];

    private bool IsOnClearing(Plot plot) => _clearings.Exists(contains => contains(plot.Centre) || plot.Shrink(plot.HalfSize.X / 2).Corners.Any(contains));

    private bool Fits(Plot plot) => plot.Shrink(0.3f).Corners.All(land.Contains) && builder.HasRoom(plot);
}
