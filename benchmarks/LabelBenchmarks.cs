/*
 * Fills a canvas with a grid of labels and compares a frame in which their texts change with one
 * in which nothing does. Open prepares the labels and all the texts, so ChangingNumbers only
 * assigns existing strings before it runs the frame.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Korvex.Engine;
using Korvex.Engine.Testing;
using Korvex.Engine.Ui;

namespace Korvex.Benchmarks;

/// <summary>One frame in which the numbers on 200 labels change, including mesh generation. Budget: 2 ms.</summary>
[MemoryDiagnoser]
public class LabelBenchmarks
{
    private const int Labels = 200;
    private const int Frames = 500;

    private readonly List<Label> _labels = [];
    private readonly string[] _texts = new string[Labels * Frames];
    private TestHost _host = null!;
    private Canvas _canvas = null!;
    private int _frame;

    [GlobalSetup]
    public void Open()
    {
        _host = new TestHost();
        var root = new SceneObject("Canvas", new RectTransform());
        _canvas = root.AddComponent<Canvas>();
        for (var i = 0; i < Labels; i++)
        {
            // Integer arithmetic lays out 20 columns and 10 rows. Label 45 is in column 5 and row
            // 2, at x = 5 * 92 - 880 = -420 and y = 2 * 50 - 240 = -140.
            var place = new RectTransform { SizeDelta = new Vector2(90, 40), AnchoredPosition = new Vector2(i % 20 * 92 - 880, i / 20 * 50 - 240) };
            var made = new SceneObject($"Label {i}", place);
            made.SetParent(root, keepWorldPlacement: false);
            _labels.Add(made.AddComponent<RichLabel>());
        }

        // 7919 shares no factor with 100,000, so each number below 100,000 occurs once and a
        // label's text differs from one frame to the next.
        for (var i = 0; i < _texts.Length; i++) _texts[i] = (i * 7919L % 100_000).ToString("N0", null);
        _host.Run();
    }

    [GlobalCleanup]
    public void Close() => _host.Dispose();

    [Benchmark]
    public int ChangingNumbers()
    {
        // Each frame takes the next 200 texts: frame 3 starts at 600, and frame 500 starts at 0
        // again.
        var first = _frame++ % Frames * Labels;
        for (var i = 0; i < Labels; i++) _labels[i].Text = _texts[first + i];
        _host.Run();
        return _canvas.Geometry.Vertices.Length;
    }

    [Benchmark]
    public int NothingChanges()
    {
        _host.Run();
        return _canvas.Geometry.Vertices.Length;
    }
}
