/*
 * Tests the gallery's widgets on their real authored pages, from recycling lists and procedural
 * images to palette bindings, text styles and nested canvases. xUnit creates an instance per test,
 * so each one starts with a freshly loaded gallery in _host. A test calls Open to switch to its
 * page, finds components with At by the end of their path, acts through Ui and compares the
 * results, taking expected colours from the live palette. Dispose then fails the test if anything
 * other than plain messages was logged.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using Korvex.Quendel.ColorManager;
using Korvex.Quendel.ColorManager.UI;
using Korvex.Quendel.DevCon.Gallery;
using Korvex.Quendel.UI.TextStyleManager;
using Korvex.Quendel.UI.Widgets;

namespace Korvex.Quendel.Tests.Widgets;

/// <summary>Plays the widgets of the authored gallery.</summary>
public sealed class GalleryWidgetTests : IDisposable
{
    private readonly TestHost _host = TestHost.OfContent("Gallery");

    private IUiDriver Ui => _host.Ui;

    public void Dispose()
    {
        // The lines are copied before the host goes away, and the assertion comes after its
        // disposal so that a failure cannot leave the host open.
        var complaints = _host.Log.Lines.Where(static line => line.Kind != LogKind.Log).ToList();
        _host.Dispose();
        Assert.Empty(complaints);
    }

    [Fact]
    public void A_button_in_a_list_counts_clicks_but_no_drags()
    {
        Open("Lists");
        Ui.Press("Content/One");
        // The disabled item must not add to the counter, which therefore stays at 1.
        Ui.Press("Content/Disabled");
        Assert.Equal("Clicks: 1", Ui.TextOf("Recycling/Clicks"));

        // The drag starts on a clickable item and scrolls the first one out of view, and must not
        // be counted as a click.
        Ui.Drag("Content/Four", new Vector2(0, 200), 0.4f);

        Assert.False(Ui.IsVisible("Content/One"));
        Assert.Equal("Clicks: 1", Ui.TextOf("Recycling/Clicks"));
    }

    [Fact]
    public void Ten_thousand_items_scroll_through_a_few_views_and_an_insertion_moves_them_on()
    {
        Open("Lists");
        var list = At<GalleryList>("Recycling/List");
        // Walks through the whole range in 201 positions. The bounds on the child count prove that
        // views are reused instead of being created per item.
        for (var step = 0; step <= 200; step++)
        {
            list.NormalizedPosition = step / 200.0;
            _host.Run();
            Assert.InRange(list.Content.Owner.Children.Count, 8, 18);
        }

        Ui.Press("Recycling/Last");
        Assert.Equal((9999, "Item 9,999", 96f), Describe(list.VisibleViews[^1]));

        Ui.Press("Recycling/Insert");
        Ui.Press("Recycling/First");
        // The height goes with the index and not with the item: 62 at 0 and 2, 96 at 1 and 9,999.
        // After the insertion Item 0 stands at index 1 and so must be 96 high.
        Assert.Equal([(0, "Item 10,000", 62f), (1, "Item 0", 96f), (2, "Item 1", 62f)], list.VisibleViews.Take(3).Select(Describe));

        static (int, string, float) Describe(ItemViewsHolder view) =>
            (view.ItemIndex, view.Root.GetComponentsInChildren<Label>()[0].Text, view.Root.Size.Y);
    }

    [Fact]
    public void The_half_filled_bar_ends_at_half_its_length()
    {
        Open("Images");

        Assert.Equal(LengthOf(At<PathImage>("Path/Track")) / 2, LengthOf(At<PathImage>("Path/Bar")), 0.1f);

        static float LengthOf(PathImage path)
        {
            // Each cross section has four points. The middle between its two outer ones lies on
            // the centre line, and adding up the distances between neighbouring middles gives the
            // length of the path, bends included.
            var middles = WidgetStage.Points(path).Chunk(4).Select(static section => (section[0] + section[3]) / 2).ToList();
            return middles.Zip(middles.Skip(1), Vector2.Distance).Sum();
        }
    }

    [Fact]
    public void Bent_text_spans_its_angle_also_after_it_changes()
    {
        Open("Images");
        var label = At<RichLabel>("Bend/Text");
        label.Text = "HHHHHHHHHHHH";
        // The rectangle is fitted to the new text, so that the letters fill the width that is bent
        // over the full angle.
        label.Rectangle.SetWidth(label.PreferredWidth);
        _host.Run();

        // The radius is read after the run, so that it belongs to the new text. The circle's
        // centre lies one radius below the local origin, so adding the radius to Y gives each
        // point's angle from the top. The tolerance of 1.5 degrees leaves room for the gaps beside
        // the outer letters.
        var radius = At<BendCanvasElement>("Bend/Text").Radius;
        var angles = WidgetStage.Points(label).Select(point => float.RadiansToDegrees(MathF.Atan2(point.X, point.Y + radius))).ToList();
        Assert.Equal(90, angles.Max() - angles.Min(), 1.5f);
    }

    [Fact]
    public void A_gradient_mixes_its_corners_and_takes_them_from_the_palette()
    {
        Open("Images");
        var plain = At<GradientImage>("Gradient/Plain").Mesh.Vertices;
        // Opposite corners cancel out, so the quad is centred on its origin and the mean of their
        // colours is the colour in its middle.
        Assert.Equal(Vector3.Zero, plain[0].Position + plain[2].Position);
        Assert.Equal(new Color(0.5f, 0, 0.5f), Color.Lerp(plain[0].Color, plain[2].Color, 0.5f));

        At<UIGradientColorBinding>("Gradient/Sliced").UpdateColor((int)GradientImage.Position.TopRight, "Done");
        _host.Run();
        var sliced = At<GradientImage>("Gradient/Sliced").Mesh.Vertices;
        // Vertices 0, 4, 8 and 12 show the four corner colours. Vertex 8 is at the top right and
        // must have the new colour, while the other three keep theirs.
        Assert.Equal(
            [Palette("ActionTint"), Palette("Reward"), Palette("Done"), Palette("Action")],
            new Color[] { sliced[0].Color, sliced[4].Color, sliced[8].Color, sliced[12].Color });
    }

    [Fact]
    public void Animations_drive_a_fill_and_a_private_copy_of_a_material()
    {
        Open("Images");
        var icon = At<Image>("Toggle/Icon");
        Ui.Press("Transition/Full");
        Ui.Press("Material/Toggle");
        // The range excludes both the start and the end value, which shows that the fill is
        // animated and does not jump.
        Assert.InRange(At<Image>("Transition/Bar").FillAmount, 0.31f, 0.99f);
        _host.Run(40);
        Assert.Equal((1f, 1f), (At<Image>("Transition/Bar").FillAmount, icon.Material?.Values.GetFloat("_Amount")));
        // The loaded material must still hold 0. If the animation wrote to it instead of to a
        // copy, everything that uses this material would change.
        Assert.Equal(0, _host.Load<Material>("GalleryGrey")?.Values.GetFloat("_Amount"));

        Ui.Press("Material/Toggle");
        Assert.Null(icon.Material);
    }

    [Fact]
    public void Palette_bindings_recolour_groups_and_a_renderers_own_material()
    {
        Open("Widgets");
        Ui.Press("Palette/Alarm");
        Assert.Equal((Palette("Alarm"), Palette("Alarm")), (At<Image>("Palette/Swatch").Color, At<RichLabel>("Palette/Label").Color));

        var switcher = At<ColorBindingSwitcher>("Palette/Group");
        // Index 0 is not the selected entry, so changing it leaves the selection at "Alarm".
        // Changing index 1, the selected one, recolours the swatch at once.
        switcher.SetColorAtIndex("Done", 0);
        Assert.Equal("Alarm", switcher.GetCurrentSelectedColor());
        switcher.SetColorAtIndex("Reward", 1);
        Assert.Equal(Palette("Reward"), At<Image>("Palette/Swatch").Color);

        Ui.Press("Renderer/Alarm");
        Assert.Equal(Palette("Alarm"), At<MeshRenderer>("Stage/Model").MaterialOf(0).Color);
        // The renderer gets its own coloured material, and the loaded one stays white.
        Assert.Equal(Color.White, _host.Load<Material>("GalleryModel")?.Color);
    }

    [Fact]
    public void A_text_style_is_found_by_name_although_its_index_is_not_its_position()
    {
        Open("Widgets");
        var label = At<RichLabel>("Styles/Sample");
        Assert.Equal(40, label.FontSize);

        At<TextStyleBinding>("Styles/Sample").UpdateTextStyle("Label");
        // The font does not have to be there straight after the call, so the test waits for it
        // before it compares size, spacing and the text shown in capitals.
        _host.RunUntil(() => label.Font.Name == "Inter-Medium");

        Assert.Equal(("HARBOUR ROW", 22f, 12f), (label.ShownText, label.FontSize, label.CharacterSpacing));
    }

    [Fact]
    public void Texts_icons_and_scroll_views_answer_their_buttons()
    {
        Open("Widgets");
        Ui.Press("Localized/Next");
        Ui.Press("Icons/Switch");
        Ui.Press("Icons/Load");
        Ui.Press("Snapping/Last");
        Ui.Press("Scrolling/ToFifth");
        // One wait serves the presses above, whose effects may take several steps, such as
        // scrolling or loading an icon.
        _host.Run(40);

        Assert.Equal(("12.35K", "2. Place a house", "Element 4"), (Ui.TextOf("Values/Short"), Ui.TextOf("Localized/Tip"), Ui.TextOf("Snapping/Element")));
        Assert.Equal(("Star_Full", "Currency_Ticket_Default"), (At<Image>("Icons/Switched").Sprite?.Name, At<Image>("Icons/Loaded").Sprite?.Name));
        Assert.Equal(At<RectTransform>("Scrolling/Row").Position.X, At<RectTransform>("Content/Cell5").Position.X, 0.1f);
    }

    [Fact]
    public void A_faded_cover_lets_clicks_through_and_a_nested_canvas_follows_its_parent()
    {
        Open("Widgets");
        // At zero alpha the cover lets the press through to the button behind it; at 0.1 it is
        // barely visible but already blocks, and the press throws.
        At<CanvasGroup>("Fading/Cover").Alpha = 0;
        Ui.Press("Fading/Behind");
        At<CanvasGroup>("Fading/Cover").Alpha = 0.1f;
        Assert.Throws<InvalidOperationException>(() => Ui.Press("Fading/Behind"));

        Ui.Press("Canvases/Switch");
        Assert.False(At<Canvas>("Outer/Inner").Enabled);
        Ui.Press("Canvases/Switch");
        Assert.True(At<Canvas>("Outer/Inner").Enabled);
    }

    [Fact]
    public void Edge_tests_and_the_safe_area_follow_their_controls()
    {
        Open("Controls");
        // The result is read right after the move with no run in between, so the text has to be up
        // to date by then.
        foreach (var (height, expected) in new[] { (0f, "Inside"), (30, "On the edge"), (48, "Above"), (-48, "Below") })
        {
            At<GalleryEdges>("Controls/Edges").MoveTo(height);
            Assert.Equal(expected, Ui.TextOf("Edges/Result"));
        }

        Ui.Press("SafeArea/Notch");
        _host.Run();
        // 0.88 of 208 is 183.04, and less 8 that leaves a width of 175.04.
        Assert.Equal(208 * 0.88f - 8, At<RectTransform>("Screen/Usable").Size.X, 0.1f);
    }

    /// <summary>
    /// Single throws when the palette has no entry or two entries of that name, so a mistyped
    /// colour cannot pass unnoticed.
    /// </summary>
    private static Color Palette(string name) => ColorBinding.References!.DataCollection!.Single(data => data.ObjectName == name).Color;

    /// <summary>
    /// Compares the end of the path, and Single demands exactly one match among the components of
    /// type T. A path must therefore be long enough to be unique in the whole gallery, not just on
    /// the open page.
    /// </summary>
    private static T At<T>(string path)
        where T : Component =>
        Find.All<T>().Single(component => component.Owner.Path.EndsWith(path, StringComparison.Ordinal));

    private void Open(string page)
    {
        Ui.Press($"Tabs/{page}");
        _host.Run(2);
    }
}
