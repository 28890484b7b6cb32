/*
 * Measures one scrolled frame of a list view that recycles its rows. Setup builds a canvas with a
 * masked list of 800 by 900, fills it through ResetItems and runs one whole pass of Scroll, so
 * that the measurement starts with rows already created. Scroll moves the list, runs the host and
 * returns the vertex count of the canvas. The nested list supplies the two row templates, and its
 * CreatedCount lets setup check that rows were reused.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Testing;
using Korvex.Engine.Ui;

namespace Korvex.Benchmarks;

/// <summary>
/// Scrolls a list of 10,000 rows of two kinds from end to end. Only visible rows are instantiated, and a frame must not allocate
/// after the first screenful.
/// </summary>
[MemoryDiagnoser]
public class ScrollListBenchmarks
{
    private const int Rows = 10_000;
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
        root.AddComponent<GraphicRaycaster>();
        var view = new SceneObject("List", new RectTransform { SizeDelta = new Vector2(800, 900) });
        view.SetParent(root, keepWorldPlacement: false);
        view.AddComponent<RectMask>();
        _list = view.AddComponent<RowList>();
        _list.ResetItems(Rows);
        // The pass leaves _frame at 1,000, so the next call begins at position 1 again.
        for (var i = 0; i < Frames; i++) Scroll();
        // A view of 900 holds 15 rows of 60. A lower count means the list was not filled, a count
        // above 40 that rows were not recycled.
        if (_list.CreatedCount is < 15 or > 40) throw new InvalidOperationException($"{_list.CreatedCount} rows were created for a screen of 15.");
    }

    [GlobalCleanup]
    public void Close() => _host.Dispose();

    /// <summary>One frame; a thousand frames scroll through all rows.</summary>
    [Benchmark]
    public int Scroll()
    {
        // The remainder is taken before the division: the position runs 1, 0.999 and so on down to
        // 0.001, then jumps back to 1. A step is about ten rows.
        _list.NormalizedPosition = 1 - _frame++ % Frames / (double)Frames;
        _host.Run();
        return _canvas.Geometry.Vertices.Length;
    }

    private sealed class RowList : ListViewBase<ListViewParams, ItemViewsHolder>
    {
        private readonly RectTransform[] _templates = new RectTransform[2];

        public int CreatedCount { get; private set; }

        protected override void OnStarted()
        {
            for (var i = 0; i < 2; i++)
            {
                var scene = SceneAssembly.ForTemplate();
                var row = scene.Create("Row", null, new RectTransform { SizeDelta = new Vector2(780, 60) });
                row.Layer = i;
                scene.Add<Image>(row);
                scene.Add<Button>(row);
                if (i == 1) scene.Add<Image>(scene.Create("Icon", row, new RectTransform { SizeDelta = new Vector2(40, 40) }));
                _templates[i] = (RectTransform)row.Transform;
            }

            base.OnStarted();
        }

        protected override ItemViewsHolder CreateViewsHolder(int itemIndex)
        {
            CreatedCount++;
            var holder = new ItemViewsHolder();
            holder.Init(_templates[itemIndex % 2], Content, itemIndex);
            return holder;
        }

        protected override void UpdateViewsHolder(ItemViewsHolder newOrRecycled) =>
            newOrRecycled.Root.GetComponent<Image>()!.Color = newOrRecycled.ItemIndex % 3 == 0 ? Color.White : Color.Black;

        /// <summary>
        /// OnStarted stores the template's index as the layer, so a row with an icon is reused for
        /// odd items and one without for even items.
        /// </summary>
        protected override bool IsRecyclable(ItemViewsHolder view, int itemIndex, double itemSize) =>
            view.Root.Owner.Layer == itemIndex % 2;
    }
}
