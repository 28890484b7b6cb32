using System.Numerics;
using BenchmarkDotNet.Attributes;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Utilities;

namespace Korvex.Benchmarks;

/// <summary>
/// The brushes in a town of 100 roads, 300 structures and 3,000 props. A tick may cost 4 ms, including the new props'
/// entities. Each tick here also begins its stroke and removes what it painted, so the town keeps its size.
/// </summary>
[MemoryDiagnoser]
public class BrushBenchmarks
{
    private TestBoard _board = null!;
    private INatureBrushService _nature = null!;
    private NatureBrushDataReader _reader = null!;
    private int _block;

    /// <summary>True for the configuration classes' defaults (tiles of 8 m), false for the game's tuning.</summary>
    [Params(true, false)]
    public bool DefaultTuning { get; set; }

    [GlobalSetup]
    public void BuildTown()
    {
        _board = BenchmarkTown.Build(DefaultTuning);
        _nature = _board.Service<INatureBrushService>();
        _reader = TestBoard.Reader<NatureBrushDataReader>();
        _board.SelectNatureBrush("Flowers");
        var painted = Enumerable.Range(0, 100).Sum(_ => NatureBrushTick());
        Console.WriteLine($"// {painted / 100f} props per tick");
        if (painted == 0) throw new InvalidOperationException("The brush paints nothing, so there is nothing to measure.");
    }

    [GlobalCleanup]
    public void End() => _board.Dispose();

    [Benchmark]
    public int NatureBrushTick()
    {
        var position = (BenchmarkTown.RoadCentre(_block++) + new Vector2(0, -10)).ToHorizontalVec3();
        _nature.BeginPaint(position);
        _nature.Paint(position);
        _nature.EndPaint();
        var painted = _reader.GetNewNaturePropsToPlace();
        for (var i = 0; i < painted.Count; i++) _nature.DestroyNatureProp(painted[i].Id);
        return painted.Count;
    }
}
