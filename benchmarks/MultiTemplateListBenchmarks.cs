/*
 * Scrolls a list whose rows come from two templates of different height and times one frame per
 * step. Open builds the canvas, the masked list and its items. RowList chooses a template by the
 * key in each Row, and RowView puts the row's text on the label.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Korvex.Engine;
using Korvex.Engine.Testing;
using Korvex.Engine.Ui;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;

namespace Korvex.Benchmarks;

/// <summary>The multi-template list scrolling through 10,000 labelled items. A frame must not allocate after the first screenful.</summary>
[MemoryDiagnoser]
public class MultiTemplateListBenchmarks
{
    private const int Items = 10_000;
    private const int Frames = 1_000;

    private TestHost _host = null!;
    private RowList _list = null!;
    private Canvas _canvas = null!;
    private int _frame;

    [GlobalSetup]
    public void Open()
    {
        _host = new TestHost();
        var root = new SceneObject("Canvas", new RectTransform());
        _canvas = root.AddComponent<Canvas>();
        var view = new SceneObject("List", new RectTransform { SizeDelta = new Vector2(800, 900) });
        view.SetParent(root, keepWorldPlacement: false);
        view.AddComponent<RectMask>();
        _list = view.AddComponent<RowList>();
        // The keys must match those that SelectTemplate returns for the rows.
        _list.Parameters.Templates.Add(new KeyToTemplate { Key = "short", Template = Template(60) });
        _list.Parameters.Templates.Add(new KeyToTemplate { Key = "tall", Template = Template(90) });
        // Every third item is tall, starting with item 0, so both templates are in view together.
        _list.SetItems([.. Enumerable.Range(0, Items).Select(static i => new Row(i % 3 == 0 ? "tall" : "short", $"Item {i}"))]);
        // The first rows are laid out here, outside the measurement.
        _host.Run(2);
    }

    [GlobalCleanup]
    public void Close() => _host.Dispose();

    /// <summary>One frame, ten items further.</summary>
    [Benchmark]
    public int Scroll()
    {
        // The position falls from 1 in steps of 1/1000, which is ten of the 10,000 items; frame
        // 250 gives 0.75. After 1,000 frames it jumps back to 1. Without the cast the integer
        // division would give 0 each time.
        _list.NormalizedPosition = 1 - _frame++ % Frames / (double)Frames;
        _host.Run();
        return _canvas.Geometry.Vertices.Length;
    }

    /// <summary>
    /// Both templates have the same components and differ only in height. RowView needs the label
    /// beside it on the same object.
    /// </summary>
    private static RectTransform Template(float height)
    {
        var assembly = SceneAssembly.ForTemplate();
        var row = assembly.Create("Row", null, new RectTransform { SizeDelta = new Vector2(780, height) });
        assembly.Add<PlainLabel>(row);
        assembly.Add<RowView>(row);
        return (RectTransform)row.Transform;
    }

    private sealed record Row(string Key, string Text);

    private sealed class RowList : MultiTemplateOptimizedView<Row>
    {
        public override string SelectTemplate(Row item) => item.Key;
    }

    private sealed class RowView : MultiTemplateListItem<Row>
    {
        /// <summary>
        /// Without a label the assignment is skipped, and so is the reading of the text.
        /// </summary>
        public override void OnUiUpdate(Row item) => GetComponent<Label>()?.Text = item.Text;
    }
}
