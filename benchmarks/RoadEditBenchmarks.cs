using System.Numerics;
using BenchmarkDotNet.Attributes;
using Korvex.Engine;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Confirmation;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Structures.Validation;

namespace Korvex.Benchmarks;

/// <summary>
/// Drawing among more than 100 built roads, 16 m wide. A whole frame with a pointer move may cost 2 ms, and a commit with three
/// crossings 16 ms.
/// </summary>
[MemoryDiagnoser]
public class RoadEditBenchmarks
{
    private const float Block = 64f;

    // From the middle of one block across three roads to the middle of another.
    private static readonly Vector2 _start = new(-1.5f * Block, Block / 2);
    private static readonly Vector2 _end = new(1.5f * Block, Block / 2);

    private TestBoard _board = null!;
    private List<Vector2> _sweep = [];
    private int _frame;

    [GlobalSetup(Target = nameof(CommitWithThreeCrossings))]
    public void BuildGrid()
    {
        _board = new TestBoard().WithDefaultRoadTuning();
        var lines = Enumerable.Range(0, 7).Select(static i => (i - 3) * Block).ToList();
        foreach (var z in lines) _board.BuildRoad(new(-230, z), new(230, z));
        foreach (var x in lines) _board.BuildRoad(new(x, -230), new(x, 230));
        if (_board.Segments.Count < 100) throw new InvalidOperationException($"Only {_board.Segments.Count} roads were built.");
    }

    [GlobalSetup(Target = nameof(FrameWithPointerMove))]
    public void BeginStroke()
    {
        BuildGrid();
        _board.Press(_start);
        _board.MoveAlong(TestBoard.Trace(2f, _start, _end));
        _sweep = TestBoard.Trace(1f, _end, _end with { X = -Block / 2 }, _end);
    }

    [IterationSetup(Target = nameof(CommitWithThreeCrossings))]
    public void DrawStroke()
    {
        if (_board.DrawRoad(_start, _end) != ValidationResult.Success) throw new InvalidOperationException($"Refused: {_board.LastValidation}");
    }

    [IterationCleanup(Target = nameof(CommitWithThreeCrossings))]
    public void RemoveStroke()
    {
        for (var x = _start.X; x <= _end.X; x += Block)
            _board.Service<IRoadService>().DestroySegment(_board.SegmentAt(_start with { X = x }), RoadGraphViewType.Default, true, true);
        _board.Host.Run(2);
    }

    [GlobalCleanup]
    public void End() => _board.Dispose();

    /// <summary>The pointer sweeps back and forth over two crossings, so points are added, removed and snapped.</summary>
    [Benchmark]
    public void FrameWithPointerMove() => _board.MoveTo(_sweep[_frame++ % _sweep.Count]);

    /// <summary>Includes the following frame, which builds the strips and marks the road cells.</summary>
    [Benchmark]
    public void CommitWithThreeCrossings()
    {
        Find.First<ConfirmationPanelController>()!.Confirm();
        _board.Host.Run();
    }
}
