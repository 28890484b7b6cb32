using System.Numerics;
using Korvex.Engine;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Testing.Game;

/// <summary>
/// Builds a plausible town on any land with the mouse: lanes across the main street, houses along every road, and trees in
/// what is left. It buys the houses from the shelf.
/// </summary>
public sealed class TownBuilder(TestBoard board)
{
    /// <summary>Room for two rows of houses back to back, and a strip of garden between them.</summary>
    private const float LaneSpacing = 34f;

    /// <summary>From the outermost lane to the edge of the land: half a lane and one row of houses.</summary>
    private const float OuterRow = 17f;

    private const float ShortestLane = 16f;

    private const int Wealth = 1_000_000;

    /// <summary>How far snapping may pull a house from the place that the builder aims at.</summary>
    private const float AimTolerance = 1.5f;

    private static readonly string[] _highStreet =
        ["Bakery", "TownHouse", "GabledHouse", "CornerShop", "PaintersHouse", "Cafe", "SteppedHouse", "CaptainsHouse"];

    private static readonly string[] _lanes =
        ["Cottage", "FamilyHome", "PorchCottage", "TimberHouse", "GardenCottage", "ThatchedCottage", "DoctorsHouse", "Barn", "Villa"];

    private static readonly string[] _trees = ["Trees", "Blossom", "Trees", "Firs"];

    private readonly ShelfPlayer _shelf = new(board);

    public int MaxHouses { get; init; } = int.MaxValue;

    /// <summary>True builds only what the player owns or can afford. Otherwise the builder gets the coins for all houses.</summary>
    public bool SpendsOwnCoins { get; init; }

    private static IStructuresDataReader Structures => TestBoard.Reader<IStructuresDataReader>();

    private static AreaBoundsAdapter Bounds => TestBoard.Reader<AreaBoundsAdapter>();

    private static Rect Extents => Bounds.GetExtends(AreaBoundsType.BuildableArea);

    public void Build()
    {
        LayRoads();
        BuildHouses();
        PlantTrees();
    }

    /// <summary>Crosses the main street with lanes. A land without a fixed street gets a drawn one first.</summary>
    public void LayRoads()
    {
        if (board.Segments.Count == 0)
        {
            _shelf.ChooseRoad("Street");
            board.BuildRoad(Extents.Center with { X = Extents.Min.X + 6 }, Extents.Center with { X = Extents.Max.X - 6 });
        }

        var street = CentreLine.Of(board.Segments[0]);
        var west = street.Samples.Where(IsInside).Min(static sample => sample.X);
        var east = street.Samples.Where(IsInside).Max(static sample => sample.X);
        var lanes = 1 + (int)((east - west - 2 * OuterRow) / LaneSpacing);
        _shelf.ChooseRoad("Lane");
        for (var i = 0; i < lanes; i++)
        {
            var x = (west + east) / 2 + (i - (lanes - 1) / 2f) * LaneSpacing;
            var crossing = street.Samples.MinBy(sample => MathF.Abs(sample.X - x));
            board.BuildRoad(LaneEnd(crossing, -Vector2.UnitY), LaneEnd(crossing, Vector2.UnitY));
        }
    }

    /// <summary>Lines both sides of every road: one church, terraces and shops on the main street, detached houses on the lanes.</summary>
    public void BuildHouses()
    {
        if (!SpendsOwnCoins) board.Host.Await(board.Service<IInventoryService>().ChangeQuantity(Wealth, Goods.Coins));
        var roads = board.Segments.Select(CentreLine.Of).OrderByDescending(static road => road.HalfWidth).ToList();
        var sites = roads.SelectMany(static road => new[] { new Frontage(road, 1), new Frontage(road, -1) }).ToList();
        var highStreet = sites.FindAll(site => site.Road.HalfWidth == roads[0].HalfWidth);
        var lanes = sites.Except(highStreet).ToList();

        Line([.. lanes.OrderByDescending(static site => site.Road.Samples.Average(static sample => sample.Y))], ["Church"], limit: 1);
        Line(highStreet, _highStreet);
        Line(lanes, _lanes);
        Line(sites, ["Chapel"], limit: 1);
        Line(sites, ["TownHouse", "GabledHouse", "PaintersHouse"]);
    }

    /// <summary>Paints trees on free ground, then fills the gaps with bushes and flowers.</summary>
    public void PlantTrees()
    {
        GlobalRandom.SetSeed(1);
        var spots = new List<Vector2>();
        for (var z = Extents.Min.Y + 3; z < Extents.Max.Y; z += 9)
        {
            for (var x = Extents.Min.X + 3; x < Extents.Max.X; x += 9) spots.Add(new Vector2(x, z));
        }

        for (var i = 0; i < _trees.Length; i++) Dab(_trees[i], spots.Where((_, index) => index % _trees.Length == i));
        Dab("Bushes", spots.Where(static (_, index) => index % 2 == 0));
        Dab("Flowers", spots.Where(static (_, index) => index % 2 == 1));
    }

    private static bool IsInside(Vector2 position) => Bounds.IsInBounds2D(position, AreaBoundsType.BuildableArea);

    /// <summary>Just short of the edge of the land, or the crossing itself where a lane would be too short.</summary>
    private static Vector2 LaneEnd(Vector2 crossing, Vector2 direction)
    {
        var length = 0f;
        while (IsInside(crossing + direction * (length + 7))) length++;
        return length < ShortestLane ? crossing : crossing + direction * length;
    }

    private void Dab(string brush, IEnumerable<Vector2> spots)
    {
        _shelf.ChooseBrush(brush);
        foreach (var spot in spots.Where(static spot => TestBoard.Reader<IAreaDataReader>().FlagsEquals(spot.ToHorizontalVec3(), AreaFlags.Free)))
        {
            board.Press(spot);
            board.Scrub(spot, 5);
            board.Release();
        }
    }

    /// <summary>Walks the frontages and places the kinds in rotation wherever there is room.</summary>
    private void Line(List<Frontage> sites, string[] kinds, int limit = int.MaxValue)
    {
        var roads = board.Segments.Select(CentreLine.Of).ToList();
        var plots = Structures.GetAllStructuresData().ConvertAll(Plot.Of);
        var placed = 0;
        foreach (var site in sites)
        {
            for (var sample = 0; sample < site.Road.Samples.Length && placed < limit && plots.Count < MaxHouses; sample++)
            {
                var next = placed;
                var kind = kinds.Select((_, i) => BoardBrushing.Kind(kinds[(next + i) % kinds.Length])).FirstOrDefault(IsAvailable);
                if (!kind.IsValid()) return;
                var plot = site.PlotAt(sample, Plot.SizeOf(kind));
                if (!HasRoom(plot, plots, roads) || !TryPlace(kind, plot, out var house)) continue;

                plots.Add(Plot.Of(house));
                placed++;
            }
        }
    }

    /// <summary>The check that a player would make by eye: the plot is on the land and covers no house and no road.</summary>
    private static bool HasRoom(Plot plot, List<Plot> others, List<CentreLine> roads)
    {
        var core = plot.Shrink(0.3f);
        return core.Corners.All(IsInside) && !others.Exists(core.Overlaps)
            && roads.TrueForAll(road => road.Intrusion(core) <= 0);
    }

    private static bool IsAvailable(ResourceRef<StructureResource> kind) =>
        ShelfPlayer.CountAtHand(kind) > 0 || kind.Get().Cost!.Quantity <= TestBoard.Reader<IInventoryDataReader>().GetLocalItemCount(Goods.Coins);

    private bool TryPlace(ResourceRef<StructureResource> kind, Plot plot, out StructureData house)
    {
        if (ShelfPlayer.CountAtHand(kind) == 0) _shelf.Buy(kind);
        var id = Structures.GetNextStructureId(PlacementSource.UserSpace);
        board.LookAt(plot.Centre);
        _shelf.PickUp(kind);
        var overShelf = board.Host.Input.Pointer with { Y = 100 };
        board.MoveTo(plot.Centre);

        var front = Vector3.Transform(Vector3.UnitZ, Structures.BeingPlacedStructureRotation).ToXz();
        if (Vector2.Distance(Structures.BeingPlacedStructurePosition.ToXz(), plot.Centre) > AimTolerance || Vector2.Dot(front, plot.Front) < 0.95f)
        {
            board.Host.Input.Pointer = overShelf;
            board.Host.Run();
        }

        board.Release();
        return Structures.TryGetStructure(id, out house);
    }

    /// <summary>One side of a road: 1 is the left, -1 the right.</summary>
    private sealed record Frontage(CentreLine Road, int Side)
    {
        public Plot PlotAt(int sample, Vector2 size)
        {
            var along = Road.DirectionAt(sample);
            var outwards = new Vector2(-along.Y, along.X) * Side;
            return new Plot(Road.Samples[sample] + outwards * (Road.HalfWidth + size.Y / 2), -outwards, size / 2);
        }
    }
}
