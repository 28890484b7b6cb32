using System.Numerics;
using Korvex.Engine;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Testing.Game;

/// <summary>
/// Plays one random gesture after another with the mouse; the same seed plays the same game. It aims at what is already
/// built, and at the edge of the land, because that is where features collide.
/// </summary>
public sealed class RandomPlayer(TestBoard board, int seed)
{
    /// <summary>On a larger board the player keeps to this distance from the middle, or little would ever meet.</summary>
    private const float Reach = 80f;

    private static readonly string[] _roadTypes = ["Lane", "Lane", "Lane", "Street", "Footpath"];
    private static readonly string[] _brushes = ["Trees", "Firs", "Bushes", "Flowers", "Rocks", "Fence", "Fence", "Fence"];
    private static readonly string[] _bulldozers = ["Structures", "Roads", "Roads", "Nature", "Everything"];
    private static readonly string[] _favourites = ["Cottage", "TownHouse", "GabledHouse", "CornerShop", "Kiosk"];

    private readonly Random _random = new(seed);
    private readonly ShelfPlayer _shelf = new(board);

    private static IStructuresDataReader Structures => TestBoard.Reader<IStructuresDataReader>();

    private static List<StructureData> Houses =>
        Structures.GetAllStructuresData().FindAll(static structure => structure.StructureType != StructureType.BrushedStructure);

    /// <summary>Plays one gesture and the frame after it. Returns its outcome, such as "road built".</summary>
    public string Step()
    {
        GlobalRandom.SetSeed(_random.Next());
        var outcome = _random.Next(100) switch
        {
            < 32 => DrawRoad(),
            < 62 => PlaceHouse(),
            < 74 => MoveHouse(),
            < 86 => Paint(),
            _ => Bulldoze(),
        };
        board.Host.Run();
        return outcome;
    }

    private static Vector2 Direction(float radians) => new(MathF.Cos(radians), MathF.Sin(radians));

    private string DrawRoad()
    {
        _shelf.ChooseRoad(Pick(_roadTypes));
        for (var retries = _random.Next(5); !TryStroke() && retries > 0; retries--)
        {
            if (board.Roads.HasSegments(RoadGraphViewType.Preview)) board.Cancel();
        }

        if (!board.Roads.HasSegments(RoadGraphViewType.Preview)) return "road not begun";

        board.Host.Run(_random.Next(1, 10));
        if (OneIn(15))
        {
            _shelf.Open(BuildToolType.Structures);
            return "road abandoned";
        }

        if (board.LastValidation != ValidationResult.Success || OneIn(8))
        {
            board.Cancel();
            return board.LastValidation == ValidationResult.Success ? "road cancelled" : "road refused";
        }

        board.Confirm();
        return "road built";
    }

    private bool TryStroke()
    {
        var path = Stroke();
        board.Press(path[0]);
        board.MoveAlong(path);
        board.Release();
        return board.Roads.HasSegments(RoadGraphViewType.Preview) && board.LastValidation == ValidationResult.Success;
    }

    /// <summary>A free curve, a side road, the continuation of a dead end, or a line through a node. Some back up at the end.</summary>
    private List<Vector2> Stroke()
    {
        var start = Anywhere();
        var heading = Range(0, MathF.Tau);
        var bend = Range(-0.04f, 0.04f) * _random.Next(3);
        if (board.Segments.Count > 0 && !OneIn(4))
        {
            var road = CentreLine.Of(Pick(board.Segments));
            var atNode = OneIn(2);
            var sample = atNode ? _random.Next(2) * (road.Samples.Length - 1) : _random.Next(road.Samples.Length);
            var outwards = road.DirectionAt(sample) * (sample == 0 ? -1 : 1);
            var turn = atNode && OneIn(2) ? 0 : Pick([-1, 1]) * MathF.PI / 2;
            heading = MathF.Atan2(outwards.Y, outwards.X) + turn + Range(-0.45f, 0.45f) * _random.Next(3);
            start = road.Samples[sample] - Direction(heading) * (OneIn(3) ? Range(12, 30) : 0);
        }

        var path = Curve(start, heading, bend, Range(6, 80));
        if (OneIn(3)) path.Reverse();
        if (OneIn(8)) path.AddRange(Enumerable.Reverse(path).Take(_random.Next(path.Count)).ToList());
        return path;
    }

    /// <param name="start">The first position.</param>
    /// <param name="heading">In radians.</param>
    /// <param name="bend">In radians per metre.</param>
    /// <param name="length">In metres.</param>
    private List<Vector2> Curve(Vector2 start, float heading, float bend, float length)
    {
        var step = Range(1, 5);
        List<Vector2> path = [start];
        for (var travelled = 0f; travelled < length; travelled += step)
        {
            if (OneIn(20)) bend = -bend;
            heading += bend * step;
            path.Add(path[^1] + Direction(heading) * step + Scatter(0.15f));
        }

        return path;
    }

    private string PlaceHouse()
    {
        var kinds = Balancing.GetAll<StructureResource>().Where(static kind => kind.Cost is not null).OrderBy(static kind => kind.Name).ToList();
        var kind = OneIn(2) ? BoardBrushing.Kind(Pick(_favourites)) : ResourceRef<StructureResource>.Of(Pick(kinds));
        var price = kind.Get().Cost!;
        var canPay = TestBoard.Reader<IInventoryDataReader>().GetLocalItemCount(price.ResourceRef) >= price.Quantity;
        if (OneIn(6) && canPay && ShelfPlayer.CountAtHand(kind) == 0)
        {
            _shelf.Buy(kind);
            return "pack bought";
        }

        var target = NearSomething();
        board.LookAt(target);
        _shelf.PickUp(kind);
        var overShelf = board.Host.Input.Pointer with { Y = 100 };
        Carry(target + Scatter(15), target);
        if (OneIn(12))
        {
            board.Host.Input.Pointer = overShelf;
            board.Host.Run();
        }

        var next = Structures.GetNextStructureId(PlacementSource.UserSpace);
        board.Release();
        return Structures.TryGetStructure(next, out _) ? "house placed" : "house dropped";
    }

    private string MoveHouse()
    {
        if (Houses.Count == 0) return PlaceHouse();

        _shelf.Open(BuildToolType.Structures);
        var from = Pick(Houses).Position.ToXz();
        board.Press(from);
        board.Host.Run(OneIn(8) ? 2 : 22);
        if (!Structures.TryGetStructure(Structures.MovingStructureId, out var house))
        {
            board.Release();
            return "house tapped";
        }

        Carry(from, OneIn(2) ? from + Scatter(8) : NearSomething());
        board.Release();
        if (!Structures.TryGetStructure(house.Id, out var moved)) return "house returned to the shelf";
        return moved.Position == house.Position ? "house put back" : "house moved";
    }

    /// <summary>Drags the held structure to a position, then searches nearby for a valid placement.</summary>
    private void Carry(Vector2 from, Vector2 to)
    {
        board.MoveAlong(TestBoard.Trace(8, from, to));
        for (var tries = _random.Next(8); tries > 0 && !Structures.BeingPlacedStructurePositionValid; tries--) board.MoveTo(to += Scatter(6));
    }

    private string Paint()
    {
        _shelf.ChooseBrush(Pick(_brushes));
        var before = (BoardBrushing.Props.Count, Structures.GetAllStructuresData().Count);
        Sweep(NearSomething(), Range(4, 40));
        return BoardBrushing.Props.Count > before.Item1 ? "plants painted"
            : Structures.GetAllStructuresData().Count > before.Item2 ? "fence painted" : "nothing painted";
    }

    private string Bulldoze()
    {
        _shelf.ChooseBulldozer(Pick(_bulldozers));
        var before = Census();
        var target = OneIn(2) && board.Segments.Count > 0 ? Pick(CentreLine.Of(Pick(board.Segments)).Samples) : NearSomething();
        Sweep(target, OneIn(2) ? 0 : Range(20, 70));
        return Census() == before ? "nothing bulldozed" : Census().Roads != before.Roads ? "road bulldozed" : "plot bulldozed";

        (int Roads, int Others) Census() => (board.Segments.Count, Structures.GetAllStructuresData().Count + BoardBrushing.Props.Count);
    }

    /// <summary>A stroke at about a metre a frame; a tap when it has no length.</summary>
    private void Sweep(Vector2 start, float length)
    {
        board.Press(start);
        board.MoveAlong(TestBoard.Trace(1.2f, [.. Curve(start, Range(0, MathF.Tau), Range(-0.1f, 0.1f), length)]));
        board.Release();
    }

    private Vector2 NearSomething() => _random.Next(5) switch
    {
        0 or 1 when board.Segments.Count > 0 => Pick(CentreLine.Of(Pick(board.Segments)).Samples) + Scatter(14),
        2 when board.Nodes.Count > 0 => Pick(board.Nodes).WorldPosition.ToXz() + Scatter(16),
        3 when Houses.Count > 0 => Pick(Houses).Position.ToXz() + Scatter(14),
        _ => Anywhere(),
    };

    private Vector2 Anywhere()
    {
        var extents = TestBoard.Reader<AreaBoundsAdapter>().GetExtends(AreaBoundsType.BuildableArea);
        var min = Vector2.Max(extents.Min - new Vector2(6), new Vector2(-Reach));
        var max = Vector2.Min(extents.Max + new Vector2(6), new Vector2(Reach));
        return new Vector2(Range(min.X, max.X), Range(min.Y, max.Y));
    }

    private Vector2 Scatter(float radius) => Direction(Range(0, MathF.Tau)) * Range(0, radius);

    private float Range(float min, float max) => min + _random.NextSingle() * (max - min);

    private bool OneIn(int count) => _random.Next(count) == 0;

    private T Pick<T>(IReadOnlyList<T> items) => items[_random.Next(items.Count)];
}
