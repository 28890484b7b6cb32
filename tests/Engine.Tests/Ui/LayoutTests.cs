/*
 * Builds small trees of boxes with layout components and compares the resulting sizes and
 * positions with values worked out by hand. The callback given to TestHost creates the tree and
 * keeps the rectangles that the test reads later; the first results are there as soon as the host
 * exists, and later changes take effect through Run or RebuildNow. Positions are those of box
 * centres relative to the parent's centre, with y pointing up.
 */
using System.Numerics;
using Korvex.Engine.Ui;
using Korvex.Testing;

namespace Korvex.Engine.Tests.Ui;

public sealed class LayoutTests
{
    [Fact]
    public void Rows_stack_in_the_same_frame_and_destroyed_or_inactive_ones_are_ignored()
    {
        RectTransform? list = null;
        using var test = new TestHost(scene =>
        {
            var made = scene.Box(scene.Screen(), "List", 0, 0, 300, 10);
            var layout = scene.Add<VerticalLayout>(made);
            layout.Spacing = 10;
            layout.Padding = new Vector4(0, 5, 0, 5);
            scene.Add<ContentSize>(made);
            list = made.Rect();
            for (var i = 0; i < 3; i++) scene.Box(made, "Row" + i, 0, 0, 100, 50);
        });
        // Three rows of 50, two gaps of 10 and padding of 5 at both ends make 180. The top edge is
        // then at 90, so the first centre is at 90 - 5 - 25 = 60, and each further one 60 lower.
        Assert.Equal(180, list!.Size.Y);
        Assert.Equal([60f, 0, -60], list.Owner.Children.Select(static c => c.Transform.LocalPosition.Y));

        EngineObject.Destroy(list.Owner.Children[0]);
        // The destroyed row has already left Children, so index 0 is now the next row. One of
        // three remains active: 50 + 10 = 60 high, centred at 0.
        list.Owner.Children[0].SetActive(false);
        Layouts.RebuildNow(list);

        Assert.Equal(60, list.Size.Y);
        Assert.Equal(0, list.Owner.Children[1].Transform.LocalPosition.Y);
    }

    [Fact]
    public void Wrapped_text_gets_its_width_before_its_height_is_measured()
    {
        RectTransform? card = null;
        Label? text = null;
        using var test = new TestHost(scene =>
        {
            var made = scene.Box(scene.Screen(), "Card", 0, 0, 400, 10);
            card = made.Rect();
            var layout = scene.Add<VerticalLayout>(made);
            (layout.SizesHeights, layout.FillsWidth) = (true, true);
            scene.Add<ContentSize>(made);
            var label = scene.Create("Text", made, new RectTransform());
            text = scene.Add<PlainLabel>(label);
            text.Text = "Short";
            scene.Box(made, "Below", 0, 0, 50, 20);
        });
        // Taken before the text changes, as the card grows with it.
        var oneLine = card!.Size.Y;

        text!.Text = "A task that needs three lines: build twenty houses with gardens along the river, and a market.";
        test.Run();

        Assert.True(text.LineCount > 2);
        // The text must have the card's width of 400 before its lines are counted; a height
        // measured at another width would not match the wrapped text. Both have to be right after
        // a single frame.
        Assert.Equal(400, text.Rectangle.Size.X);
        Assert.True(card.Size.Y > oneLine * 2);
        // The 20 is the height of the box below the text; no spacing or padding is set.
        Assert.Equal(card.Size.Y, text.Rectangle.Size.Y + 20, 0.01f);
    }

    [Fact]
    public void A_row_leaves_sizes_alone_and_centres_them()
    {
        RectTransform? row = null;
        using var test = new TestHost(scene =>
        {
            var made = scene.Box(scene.Screen(), "Row", 0, 0, 500, 100);
            row = made.Rect();
            var layout = scene.Add<HorizontalLayout>(made);
            (layout.Spacing, layout.Alignment) = (10, LayoutAlignment.MiddleLeft);
            // The offsets of 7 are there to be overwritten by the layout.
            scene.Box(made, "A", 7, 7, 100, 40);
            scene.Box(made, "B", 7, 7, 60, 80);
        });

        var places = row!.Owner.Children.Select(static c => (c.Transform.LocalPosition.X, c.Transform.LocalPosition.Y, c.Rect().Size));
        // The row's left edge is at -250. A is centred at -250 + 50 = -200 and B at -250 + 100 +
        // 10 + 30 = -110, both with their own sizes kept.
        Assert.Equal([(-200f, 0f, new Vector2(100, 40)), (-110f, 0f, new Vector2(60, 80))], places);
    }

    [Fact]
    public void Grids_fill_row_by_row_and_an_aspect_keeper_follows_its_parent()
    {
        RectTransform? grid = null;
        RectTransform? picture = null;
        using var test = new TestHost(scene =>
        {
            var screen = scene.Screen();
            var made = scene.Box(screen, "Grid", 0, 0, 230, 300);
            grid = made.Rect();
            var layout = scene.Add<GridLayout>(made);
            (layout.CellSize, layout.Spacing) = (new Vector2(100, 50), new Vector2(10, 10));
            for (var i = 0; i < 3; i++) scene.Box(made, "Cell" + i, 0, 0, 1, 1);
            var keeper = scene.Box(grid.Owner, "Picture", 0, 0, 1, 1);
            // Keeps the picture from taking a fourth cell, though it is a child of the grid.
            scene.Add<LayoutElement>(keeper).IgnoresLayout = true;
            scene.Add<AspectKeeper>(keeper).Ratio = 2;
            picture = keeper.Rect();
        });

        // Two cells and a gap take 210 of the 230 units, so the third cell starts a new row. The
        // first centre is at -115 + 50 = -65 and 150 - 25 = 125; steps are 110 across and 60 down.
        Assert.Equal([(-65f, 125f), (45f, 125f), (-65f, 65f)],
            grid!.Owner.Children.Take(3).Select(static c => (c.Transform.LocalPosition.X, c.Transform.LocalPosition.Y)));
        // The largest 2:1 box inside 230 by 300 is bounded by the width, giving 230 by 115. In the
        // 600 by 100 parent below the height decides, giving 200 by 100.
        Assert.Equal(new Vector2(230, 115), picture!.Size);

        grid.SizeDelta = new Vector2(600, 100);
        test.Run();

        Assert.Equal(new Vector2(200, 100), picture.Size);
    }
}
