/*
 * Measures opening and closing a user interface screen built from a template. Prepare starts the
 * host and assembles the template once: a canvas with a grid of 100 rows. Each OpenAndClose
 * instantiates a copy, runs a frame, reads the canvas geometry, destroys the copy and runs another
 * frame. The template itself stays unchanged between invocations.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Korvex.Engine;
using Korvex.Engine.Testing;
using Korvex.Engine.Ui;

namespace Korvex.Benchmarks;

/// <summary>Opens a screen of 300 elements: instantiation, layout and mesh generation. Budget: two frames of 16 ms.</summary>
public class OpenScreenBenchmarks
{
    /// <summary>
    /// Each row adds three objects, the row itself, its icon and its name, which makes 300 below
    /// the grid.
    /// </summary>
    private const int Rows = 100;

    private TestHost _host = null!;
    private SceneObject _screen = null!;

    [GlobalSetup]
    public void Prepare()
    {
        _host = new TestHost();
        var scene = SceneAssembly.ForTemplate();
        _screen = scene.Create("Screen", null, new RectTransform());
        scene.Add<Canvas>(_screen);
        scene.Add<GraphicRaycaster>(_screen);
        var grid = scene.Create("Grid", _screen, new RectTransform());
        ((RectTransform)grid.Transform).Stretch();
        scene.Add<GridLayout>(grid).CellSize = new Vector2(300, 80);
        for (var i = 0; i < Rows; i++)
        {
            var row = scene.Create("Row", grid, new RectTransform());
            scene.Add<Image>(row).CornerRadius = 16;
            scene.Add<Button>(row);
            scene.Add<Image>(scene.Create("Icon", row, new RectTransform { SizeDelta = new Vector2(40, 40) }));
            scene.Add<RichLabel>(scene.Create("Name", row, new RectTransform())).Text = $"<b>House</b> {i}";
        }
    }

    [GlobalCleanup]
    public void Close() => _host.Dispose();

    /// <summary>Both frames, plus destroying the screen.</summary>
    [Benchmark]
    public int OpenAndClose()
    {
        var opened = Templates.Instantiate(_screen);
        _host.Run();
        // Read between the two frames: the first one has run for the new screen, and the copy has
        // not been destroyed yet. Returning the count also keeps the result in use.
        var vertices = opened.GetComponent<Canvas>()!.Geometry.Vertices.Length;
        EngineObject.Destroy(opened);
        // Runs after the destruction, so the frame that follows closing is counted and the next
        // invocation does not start with it pending.
        _host.Run();
        return vertices;
    }
}
