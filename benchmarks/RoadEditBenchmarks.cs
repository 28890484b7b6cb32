using System.Numerics;
using System.Reflection;
using BenchmarkDotNet.Attributes;
using Korvex.Engine;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Confirmation;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Global.Configs;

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
    private static readonly Vector2 _start = new(-Block, 0f);
    private static readonly Vector2 _end = new(2 * Block, 0f);

    private TestBoard _board = null!;
    private List<Vector2> _sweep = [];
    private int _frame;

    [GlobalSetup(Target = nameof(CommitWithThreeCrossings))]
    public void BuildGrid()
    {
        _board = new TestBoard().WithDefaultRoadTuning();
        // Room for a junction between any two of the grid.
        var config = TestBoard.Reader<IConfigDataReader>().GetGlobalConfig<RoadsGlobalConfig>();
        typeof(RoadsGlobalConfig).GetField("_minDistanceBetweenJunctions", BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(config, 8f);

        var lines = Enumerable.Range(0, 7).Select(static i => (i - 2.5f) * Block).ToList();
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
        _sweep = TestBoard.Trace(1f, _end, _end with { X = 0f }, _end);
    }

    [IterationSetup(Target = nameof(CommitWithThreeCrossings))]
    public void DrawStroke()
    {
        if (_board.DrawRoad(_start, _end) != ValidationResult.Success) throw new InvalidOperationException($"Refused: {_board.LastValidation}");
    }

    [IterationCleanup(Target = nameof(CommitWithThreeCrossings))]
    public void RemoveStroke()
    {
        for (var x = _start.X + 5f; x < _end.X + Block / 2; x += Block)
            _board.Service<IRoadService>().DestroySegment(_board.SegmentAt(new(MathF.Min(x, _end.X), 0f)), RoadGraphViewType.Default, true, true);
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
