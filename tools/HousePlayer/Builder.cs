using System.Numerics;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.Cameras.Services;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.HousePlayer;

/// <summary>Draws roads and drags structures under the game's own snapping and validation. Structures cost it nothing.</summary>
internal sealed class Builder(TestBoard board)
{
    /// <summary>How far snapping may pull a structure from the place that the builder aims at.</summary>
    private const float AimTolerance = 1.6f;

    /// <summary>The game smooths what is drawn, which moves the road by up to this much.</summary>
    private const float RoadMargin = 1;

    private const string KindPrefix = "Structure_";

    private readonly IStructureService _service = board.Service<IStructureService>();
    private readonly IStructuresDataReader _structures = TestBoard.Reader<IStructuresDataReader>();
    private readonly List<(string Kind, Plot Plot)> _placed = [];

    private readonly List<Plot> _plots =
    [
        .. TestBoard.Reader<IStructuresDataReader>().GetAllStructuresData().Select(Plot.Of),
        .. BoardBrushing.Props.Select(static prop => new Plot(prop.Position.ToXz(), Vector2.UnitY, Vector2.One)),
    ];

    public IReadOnlyList<CentreLine> Roads { get; private set; } = [.. board.Segments.Select(CentreLine.Of)];

    public IReadOnlyList<(string Kind, Plot Plot)> Placed => _placed;

    /// <summary>The plots of all structures, and of the trees and structures that the challenge starts with.</summary>
    public IReadOnlyList<Plot> Plots => _plots;

    /// <summary>Everything that a player can buy.</summary>
    public static IEnumerable<string> KindsForSale => Balancing.GetAll<StructureResource>()
        .Where(static kind => kind.Cost is not null && kind.Name!.StartsWith(KindPrefix, StringComparison.Ordinal))
        .Select(static kind => kind.Name![KindPrefix.Length..]);

    public static Vector2 SizeOf(string kind) => Plot.SizeOf(BoardBrushing.Kind(kind));

    /// <summary>False when the game refuses the road or a building is in its way.</summary>
    /// <param name="type">The end of its name.</param>
    /// <param name="corners">A polyline.</param>
    /// <param name="isTrial">True to test the road without building it.</param>
    public bool TryDraw(string type, ReadOnlySpan<Vector2> corners, bool isTrial = false)
    {
        if (IsObstructed(type, corners)) return false;

        board.SelectRoad(type);
        var isAccepted = board.DrawRoad(corners) == ValidationResult.Success;
        if (isAccepted && !isTrial) board.Confirm();
        else board.SelectTool(BuildToolType.Structures); // Changing the tool discards the stroke.
        board.Host.Run(2);
        if (isAccepted && !isTrial) Roads = [.. board.Segments.Select(CentreLine.Of)];
        return isAccepted;
    }

    /// <summary>Paints a picket fence.</summary>
    public void Fence(params ReadOnlySpan<Vector2> corners)
    {
        board.SelectStructureBrush("Fence");
        board.Press(corners[0]);
        board.MoveAlong(TestBoard.Trace(0.5f, corners));
        board.Release();
        board.SelectTool(BuildToolType.Structures);
    }

    /// <summary>The check that a player would make by eye: the plot covers no structure and no road.</summary>
    public bool HasRoom(Plot plot)
    {
        var core = plot.Shrink(0.3f);
        return !_plots.Exists(core.Overlaps) && Roads.All(road => road.Intrusion(core) <= 0);
    }

    /// <summary>False when the game refuses the plot or snaps the structure elsewhere.</summary>
    public bool TryPlace(string kind, Plot plot, bool mayTurn = false)
    {
        var resource = BoardBrushing.Kind(kind);
        var id = _structures.GetNextStructureId(PlacementSource.UserSpace);
        board.SelectTool(BuildToolType.Structures);
        if (ShelfPlayer.CountAtHand(resource) == 0) board.Service<IInventoryService>().AddItemLocally(resource, 1);

        // A structure that snaps to nothing faces the camera.
        board.Service<ICameraService>().SetForward(-plot.Front.ToHorizontalVec3());
        _service.SetSelectedStructureResourceRef(resource, immediately: true);
        _service.BeginStructurePlacement();
        _service.MoveBeingPlacedStructure(plot.Centre.ToHorizontalVec3());
        var front = Vector3.Transform(Vector3.UnitZ, _structures.BeingPlacedStructureRotation).ToXz();
        var isAsAimed = Vector2.Distance(_structures.BeingPlacedStructurePosition.ToXz(), plot.Centre) <= AimTolerance
            && (mayTurn || Vector2.Dot(front, plot.Front) > 0.93f);
        if (isAsAimed) _service.TryPlaceBeingPlacedStructure();
        else _service.CancelCurrentStructurePlacement();
        board.Host.Run();
        if (!_structures.TryGetStructure(id, out var structure)) return false;

        _placed.Add((kind, Plot.Of(structure)));
        _plots.Add(_placed[^1].Plot);
        return true;
    }

    /// <summary>The game itself accepts a road through a structure.</summary>
    private bool IsObstructed(string type, ReadOnlySpan<Vector2> corners)
    {
        var halfWidth = TestBoard.Reader<IConfigDataReader>().GetRoadConfig(TestBoard.RoadType(type))!.Width / 2;
        var course = new CentreLine(default, halfWidth + RoadMargin, [.. TestBoard.Trace(1, corners)]);
        return _plots.Exists(plot => course.Intrusion(plot) > 0);
    }
}
