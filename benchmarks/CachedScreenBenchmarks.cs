using BenchmarkDotNet.Attributes;
using Korvex.Engine.Testing;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;

namespace Korvex.Benchmarks;

/// <summary>
/// Opens the building screen, which has the most elements, with its elements cached. Budget: 2 ms.
/// </summary>
public class CachedScreenBenchmarks
{
    private TestHost _host = null!;
    private IUiDirector _director = null!;

    [GlobalSetup]
    public void Prepare()
    {
        _host = TestHost.OfContent("UiTest");
        _host.RunUntil(static () => QuendelContainer.HasBind<IUiDirector>());
        _director = QuendelContainer.Get<IUiDirector>();
        Settle();
    }

    [GlobalCleanup]
    public void End() => _host.Dispose();

    [IterationSetup]
    public void Close()
    {
        if (_director.TryGetCurrentActiveState(out _)) _ = _director.RemoveActiveState();
        Settle();
    }

    /// <summary>Everything up to the first step of the elements' animation happens inside the call.</summary>
    [Benchmark]
    public bool Open()
    {
        _ = _director.AddState<ScenarioState>(null, ScenarioState.Substates.Build);
        return _director.TryGetState<ScenarioState>(out _);
    }

    /// <summary>Includes the frame that does layout and mesh generation, and the village's own work in that frame.</summary>
    [Benchmark]
    public int OpenAndFirstFrame()
    {
        Open();
        _host.Run();
        return Canvases();
    }

    [Benchmark]
    public int FrameWithoutScreen()
    {
        _host.Run();
        return Canvases();
    }

    private static int Canvases()
    {
        var vertices = 0;
        foreach (var canvas in CanvasList.InDrawOrder)
        {
            if (canvas.IsShown) vertices += canvas.Geometry.Vertices.Length;
        }

        return vertices;
    }

    [IterationCleanup]
    public void Settle()
    {
        _host.Run(2);
        _host.RunUntil(() => _director.InputLockHandler.GetLockReasons().Count == 0);
        _host.Run(20);
    }
}
