/*
 * Exercises a scrolling list that keeps views only for the rows in sight and reuses them for other
 * items. Make builds a viewport of 400 by 300 with rows of 50, so six rows fill it, and RowList
 * supplies the hooks through which the list creates, fills and recycles views. Tests change the
 * scroll position or the items, run a frame and inspect the visible views. The normalized position
 * is 1 at the start of the list and 0 at its end.
 */
using System.Numerics;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;
using Korvex.Testing;

namespace Korvex.Engine.Tests.Ui;

public sealed class ListTests
{
    [Fact]
    public void Only_visible_rows_have_views_and_the_content_keeps_the_viewports_size()
    {
        var list = new RowList[1];
        using var test = new TestHost(scene => list[0] = Make(scene, 10_000));
        var rows = list[0];
        Assert.Equal(Enumerable.Range(0, 6), rows.VisibleViews.Select(static v => v.ItemIndex));
        // The content stays as large as the viewport instead of growing to 10,000 * 50 = 500,000
        // units; the views are moved within it.
        Assert.Equal(new Vector2(400, 300), rows.Content.Size);

        rows.ScrollTo(5_000);
        test.Run();
        Assert.Equal(Enumerable.Range(5_000, 6), rows.VisibleViews.Select(static v => v.ItemIndex));
        // The requested item lies at the top edge: its centre is half a row, 25 units, below it.
        Assert.Equal(-25, rows.VisibleViews[0].Root.LocalPosition.Y);
        Assert.Equal("Row 5000", test.Ui.TextOf("Content/Row 5000"));

        rows.ScrollTo(9_999);
        test.Run();
        // The last item cannot reach the top of the viewport, so the scroll stops at the end of
        // the list.
        Assert.Equal(0, rows.NormalizedPosition, 0.0001);
        // Three separate places were shown with six rows each, so the limit holds only if views
        // are reused.
        Assert.True(rows.Created <= 14, $"{rows.Created} views");
    }

    [Fact]
    public void The_covers_of_a_lists_edges_fade_out_over_its_first_and_last_rows()
    {
        var list = new RowList[1];
        using var test = new TestHost(scene => list[0] = Make(scene, 100));
        var (start, end) = (AddCover("Start"), AddCover("End"));
        (list[0].Parameters.Start, list[0].Parameters.End) = (start, end);

        (float Scroll, float Start, float End)[] expected = [(50, 1, 1), (25, 0.5f, 1), (0, 0, 1), (4675, 1, 0.5f), (4700, 1, 0)];
        // The list can scroll by 100 * 50 - 300 = 4700 units. A cover is opaque once 50 units are
        // hidden beyond its edge and fades in proportion below that: at 25 the start cover has
        // 0.5, and at 4675, with 25 left to go, the end cover has 0.5.
        foreach (var (scroll, startAlpha, endAlpha) in expected)
        {
            list[0].NormalizedPosition = 1 - scroll / 4700;
            test.Run(2);
            Assert.Equal(startAlpha, start.Color.A, 0.01f);
            Assert.Equal(endAlpha, end.Color.A, 0.01f);
        }

        Image AddCover(string name)
        {
            var cover = new SceneObject(name, new RectTransform { SizeDelta = new Vector2(400, 50) });
            cover.SetParent(list[0].Owner, keepWorldPlacement: false);
            return cover.AddComponent<Image>();
        }
    }

    [Fact]
    public void A_drag_continues_after_its_row_has_scrolled_out_of_view()
    {
        var list = new RowList[1];
        using var test = new TestHost(scene => list[0] = Make(scene, 10_000));
        var rows = list[0];
        test.Input.Pointer = new Vector2(800, 350);
        test.Run();
        test.Input.Hold(MouseButton.Left);
        test.Run();
        // The pointer travels 1000 units, more than three viewports, so the pressed row is long
        // out of view while the button is still held.
        for (var i = 0; i < 40; i++)
        {
            test.Input.Pointer += new Vector2(0, 25);
            test.Run();
        }

        // The first step only passes the threshold.
        Assert.Equal(975 / (10_000 * 50d - 300), 1 - rows.NormalizedPosition, 0.0001);
        test.Input.Release(MouseButton.Left);
        test.Run();
        // The release after a drag must not count as a click on any row.
        Assert.Equal(0, rows.Clicks);
    }

    [Fact]
    public void Inserting_and_removing_items_updates_the_visible_views()
    {
        var list = new RowList[1];
        using var test = new TestHost(scene => list[0] = Make(scene, 100));
        var rows = list[0];
        rows.ScrollTo(10);
        test.Run();
        var seen = rows.VisibleViews[0];

        // Keeping the end edge in place leaves the same rows on screen, so the view of item 10
        // stays the same object and only its index moves on to 12.
        rows.InsertItems(0, 2, endEdgeStays: true);
        test.Run();
        Assert.Same(seen, rows.VisibleViews[0]);
        Assert.Equal(12, seen.ItemIndex);

        // 102 is the 100 original items and the two inserted ones. An emptied list has no views
        // and reports the start position, 1.
        rows.RemoveItems(0, 102);
        test.Run();
        Assert.Empty(rows.VisibleViews);
        Assert.Equal((0, 1d), (rows.ItemCount, rows.NormalizedPosition));
    }

    [Fact]
    public void A_second_pass_resizes_items_to_their_views()
    {
        var list = new RowList[1];
        using var test = new TestHost(scene => list[0] = Make(scene, 50));
        var rows = list[0];
        rows.LongItem = 2;
        // Resetting makes UpdateViewsHolder run again for the views, now with LongItem set, so
        // that it gives the rows their own heights.
        rows.ResetItems(50);
        test.Run();

        var views = rows.VisibleViews;
        Assert.True(views[2].Root.Size.Y > 100);
        // The bottom of each row, its top minus its height, must meet the top of the next, also
        // around the tall one.
        for (var i = 1; i < views.Count; i++)
            Assert.Equal(Top(views[i - 1].Root) - views[i - 1].Root.Size.Y, Top(views[i].Root), 0.01f);

        static float Top(RectTransform row) => row.LocalPosition.Y + row.Rect.YMax;
    }

    [Fact]
    public void Items_that_turn_out_smaller_than_expected_make_room_for_more()
    {
        var list = new RowList[1];
        using var test = new TestHost(scene =>
        {
            list[0] = Make(scene, 50);
            list[0].Parameters.DefaultItemSize = 120;
            list[0].LongItem = 1;
        });
        test.Run(3);

        // At the expected 120 units three rows would fill the viewport. The real heights of 50,
        // 120 and 50 reach only to 220, so two more rows are needed, with tops at 220 and 270. The
        // sign is turned to measure downwards.
        Assert.Equal([0, 50, 170, 220, 270], list[0].VisibleViews.Select(static view => -view.Root.LocalPosition.Y - view.Root.Rect.YMax));
    }

    [Fact]
    public void Scrolling_allocates_nothing_after_the_first_screenful()
    {
        var list = new RowList[1];
        using var test = new TestHost(scene => list[0] = Make(scene, 10_000, withText: false));
        // Warms up with 200 steps so that the views exist before counting starts. A step of 0.002
        // is about 1000 units or 20 rows, so each one gives the views new items, and 300 steps
        // stay within the range of 0 to 1.
        for (var i = 0; i < 200; i++) Scroll(i);
        var next = 200;

        Assert.Equal(0, Allocations.Of(() =>
        {
            for (var i = 0; i < 100; i++) Scroll(next++);
        }));

        void Scroll(int step)
        {
            list[0].NormalizedPosition = 1 - step * 0.002;
            test.Run();
        }
    }

    /// <summary>
    /// WithText has to be set before OnStarted runs, because the templates are built there with or
    /// without a text.
    /// </summary>
    private static RowList Make(SceneAssembly scene, int count, bool withText = true)
    {
        var box = scene.Box(scene.Screen(), "List", 0, 0, 400, 300);
        scene.Add<RectMask>(box);
        var rows = scene.Add<RowList>(box);
        rows.Parameters.Content = scene.Create("Content", box, new RectTransform()).Rect();
        rows.Parameters.DefaultItemSize = 50;
        rows.WithText = withText;
        rows.ResetItems(count);
        return rows;
    }

    /// <summary>Rows of two kinds: every second is a plain box.</summary>
    private sealed class RowList : ListViewBase<ListViewParams, ItemViewsHolder>
    {
        private readonly RectTransform[] _templates = new RectTransform[2];

        public int Created { get; private set; }

        public int Clicks { get; private set; }

        public bool WithText { get; set; }

        /// <summary>The index of an item that is taller than the rest.</summary>
        public int LongItem { get; set; } = -1;

        protected override void OnStarted()
        {
            // The two templates are built alike and differ only in their Tag, which IsRecyclable
            // later reads from the views made of them.
            for (var i = 0; i < 2; i++)
            {
                var scene = SceneAssembly.ForTemplate();
                var root = scene.Create("Row", null, new RectTransform());
                root.Rect().SizeDelta = new Vector2(380, 50);
                root.Tag = i.ToString();
                scene.Add<Image>(root);
                scene.Add<Button>(root);
                if (WithText) scene.Add<PlainLabel>(scene.Create("Text", root, new RectTransform()));
                _templates[i] = root.Rect();
            }

            // CreateViewsHolder reads the templates, so they must be complete before the base
            // class starts.
            base.OnStarted();
        }

        protected override ItemViewsHolder CreateViewsHolder(int itemIndex)
        {
            Created++;
            var holder = new ItemViewsHolder();
            holder.Init(_templates[itemIndex % 2], Content, itemIndex);
            // Added here, once for each new view, and not on update, where a recycled view would
            // collect a further listener each time and count clicks repeatedly.
            holder.Root.GetComponent<Button>()!.OnClick.AddListener(() => Clicks++);
            return holder;
        }

        protected override void UpdateViewsHolder(ItemViewsHolder newOrRecycled)
        {
            Assert.True(newOrRecycled.Root.Owner.IsActiveInHierarchy);
            // Leaving before any string is built keeps the allocation test at zero.
            if (!WithText) return;
            newOrRecycled.Root.Name = "Row " + newOrRecycled.ItemIndex;
            newOrRecycled.Root.GetComponentInChildren<PlainLabel>()!.Text = newOrRecycled.Root.Name;
            if (LongItem < 0) return;
            // The components are added when a view first needs them and found again when it is
            // recycled.
            var height = newOrRecycled.Root.GetComponent<LayoutElement>() ?? newOrRecycled.Root.Owner.AddComponent<LayoutElement>();
            if (newOrRecycled.Root.GetComponent<ContentSize>() is null) newOrRecycled.Root.Owner.AddComponent<ContentSize>();
            // Written on every update, because a recycled view may still carry the height of the
            // long item.
            height.PreferredHeight = newOrRecycled.ItemIndex == LongItem ? 120 : 50;
            RequestSecondPass();
        }

        /// <summary>
        /// A view may be reused only for items of the same parity: one tagged "0" can go from item
        /// 4 to item 5,000 but not to 5,001.
        /// </summary>
        protected override bool IsRecyclable(ItemViewsHolder view, int itemIndex, double itemSize) =>
            view.Root.Owner.Tag == (itemIndex % 2 == 0 ? "0" : "1");
    }
}
