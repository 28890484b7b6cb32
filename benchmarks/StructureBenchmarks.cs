using System.Numerics;
using BenchmarkDotNet.Attributes;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Utilities;

namespace Korvex.Benchmarks;

/// <summary>
/// Structures in a town of 100 roads, 300 structures and 3,000 props. One pointer move while dragging may cost 2 ms, and loading
/// the design 1 s.
/// </summary>
[MemoryDiagnoser]
public class StructureBenchmarks
{
    private TestBoard _board = null!;
    private IStructureService _service = null!;
    private List<Vector2> _sweep = [];
    private (int, int, int) _saved;
    private int _move;

    /// <summary>True for the configuration classes' defaults (tiles of 8 m), false for the game's tuning.</summary>
    [Params(true, false)]
    public bool DefaultTuning { get; set; }

    [GlobalSetup(Target = nameof(DragMove))]
    public void BeginDrag()
    {
        _board = BenchmarkTown.Build(DefaultTuning);
        _sweep = TestBoard.Trace(0.7f, new(-150, -130), new(150, 140), new(-150, -130));
        _service = _board.Service<IStructureService>();
        _service.SetSelectedStructureResourceRef(BoardBrushing.Kind("TownHouse"), immediately: false);
        _service.BeginStructurePlacement();
    }

    [GlobalSetup(Target = nameof(LoadDesign))]
    public void SaveDesign()
    {
        _board = BenchmarkTown.Build(DefaultTuning);
        var kind = BoardBrushing.Kind(BenchmarkTown.KindName(DefaultTuning));
        _board.Host.Await(_board.Service<IInventoryService>().ChangeQuantity(300, new(kind.Guid)));
        _board.Service<IChallengeSaveGameService>().PersistCurrentChallengeData();
        _saved = CountContent();
    }

    [GlobalCleanup]
    public void End() => _board.Dispose();

    /// <summary>Diagonally across roads, houses and woods: snapping, validation, tints and the placement container.</summary>
    [Benchmark]
    public void DragMove() => _service.MoveBeingPlacedStructure(_sweep[_move++ % _sweep.Count].ToHorizontalVec3());

    /// <summary>All frames from leaving the area until it is open again with the saved design, including land and screens.</summary>
    [Benchmark]
    public void LoadDesign()
    {
        _board.ReloadArea();
        var loaded = CountContent();
        if (loaded != _saved) throw new InvalidOperationException($"Saved {_saved} roads, structures and props, but loaded {loaded}.");
    }

    private (int, int, int) CountContent() =>
        (_board.Segments.Count, TestBoard.Reader<IStructuresDataReader>().GetAllStructuresData().Count, BoardBrushing.Props.Count);
}
