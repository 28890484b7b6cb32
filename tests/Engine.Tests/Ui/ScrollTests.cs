/*
 * Drives ScrollView with simulated drags, wheel steps and direct position changes, and reads the
 * result as a normalized position. That position is 1 at the top of a vertical list and 0 at its
 * bottom, while a horizontal view starts at 0 on the left. View builds a masked box with larger
 * content aligned to its start, and the tests then run frames so that inertia, spring and edge
 * images can take effect. With 1000 units of content in a 300 unit view, 700 are hidden, which is
 * why distances are divided by 700.
 */
using System.Numerics;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;
using Korvex.Testing;

namespace Korvex.Engine.Tests.Ui;

public sealed class ScrollTests
{
    [Fact]
    public void Content_follows_the_drag_has_inertia_and_springs_back_from_overscroll()
    {
        ScrollView? view = null;
        using var test = new TestHost(scene => view = View(scene, scene.Screen(), "Inbox", new Vector2(400, 300), new Vector2(400, 1000), false));
        Assert.Equal(1, view!.VerticalNormalizedPosition);

        test.Ui.Drag("Inbox", new Vector2(0, 120), 0.1f);
        var released = view.VerticalNormalizedPosition;
        // At least 90 of the 120 dragged must reach the content, which leaves room for the
        // distance spent on recognising a drag.
        Assert.True(released < 1 - 90f / 700);
        test.Run(50);
        // No pointer is down during these frames, so the further movement comes from inertia
        // alone.
        Assert.True(view.VerticalNormalizedPosition < released - 0.05f);

        view.VerticalNormalizedPosition = 0;
        test.Input.Pointer = new Vector2(800, 450);
        test.Input.Hold(MouseButton.Left);
        test.Run();
        // This first move gets the drag going and adds nothing to the expected offset. The 100
        // that follow count half beyond the end, giving -50 / 700.
        test.Input.Pointer += new Vector2(0, 40);
        test.Run();
        test.Input.Pointer += new Vector2(0, 100);
        test.Run();
        // Half speed past the end.
        Assert.Equal(-50f / 700, view.VerticalNormalizedPosition, 0.001f);
        test.Input.Release(MouseButton.Left);
        test.Run(15);
        Assert.Equal(0, view.VerticalNormalizedPosition, 0.001f);

        test.Input.Scroll(1);
        test.Run(30);
        // One wheel step moves the content by 120 units, and the 30 frames give that movement time
        // to finish.
        Assert.Equal(120f / 700, view.VerticalNormalizedPosition, 0.001f);
    }

    [Fact]
    public void A_row_that_swipes_sideways_leaves_vertical_drags_to_its_list()
    {
        ScrollView? inbox = null;
        ScrollView? row = null;
        using var test = new TestHost(scene =>
        {
            inbox = View(scene, scene.Screen(), "Inbox", new Vector2(400, 300), new Vector2(400, 1000), false);
            row = View(scene, inbox.Content!.Owner, "Row", new Vector2(400, 100), new Vector2(1200, 100), true);
            // Without inertia the list rests where the first drag leaves it, so the second drag
            // can be checked against an unchanged position.
            row.Inertia = inbox.Inertia = false;
            ((RectTransform)row.Transform).AnchoredPosition = new Vector2(0, 430);
        });

        test.Ui.Drag("Row", new Vector2(3, 60), 0.1f);
        // The sideways 3 must not leak into the row, hence the exact 0. The list has to move more
        // than 0.04 * 700 = 28 units.
        Assert.Equal((0f, true), (row!.HorizontalNormalizedPosition, inbox!.VerticalNormalizedPosition < 0.96f));
        var before = inbox.VerticalNormalizedPosition;

        test.Ui.Drag("Row", new Vector2(-100, 3), 0.1f);
        Assert.True(row.HorizontalNormalizedPosition > 0.05f);
        Assert.Equal(before, inbox.VerticalNormalizedPosition, 0.0001f);
    }

    [Fact]
    public void Each_edge_is_covered_only_while_content_is_hidden_beyond_it()
    {
        ScrollView? view = null;
        Image? start = null;
        Image? end = null;
        using var test = new TestHost(scene =>
        {
            view = View(scene, scene.Screen(), "Help", new Vector2(400, 300), new Vector2(400, 1000), false);
            view.Start = start = scene.Add<Image>(scene.Box(view.Owner, "Start", 0, 0, 400, 64));
            view.End = end = scene.Add<Image>(scene.Box(view.Owner, "End", 0, 0, 400, 64));
        });
        // At the top nothing is hidden before the start, so its image is transparent and the end's
        // image is opaque. At the bottom the two swap.
        Assert.Equal((0, 1), (start!.Color.A, end!.Color.A));

        view!.VerticalNormalizedPosition = 0;
        test.Run();
        Assert.Equal((1, 0), (start.Color.A, end.Color.A));
    }

    private static ScrollView View(SceneAssembly scene, SceneObject parent, string name, Vector2 size, Vector2 contentSize, bool horizontal)
    {
        var box = scene.Box(parent, name, 0, 0, size.X, size.Y);
        scene.Add<RectMask>(box);
        var view = scene.Add<ScrollView>(box);
        var content = scene.Create("Content", box, new RectTransform()).Rect();
        content.SizeDelta = contentSize;
        // Shifts the centred content until its starting edge meets that of the view. For 300 and
        // 1000 units of height, y is -350 and the content's top is -350 + 500 = 150, the same as
        // the view's top.
        content.AnchoredPosition = horizontal ? new Vector2((contentSize.X - size.X) / 2, 0) : new Vector2(0, (size.Y - contentSize.Y) / 2);
        (view.Content, view.Horizontal, view.Vertical) = (content, horizontal, !horizontal);
        return view;
    }
}
