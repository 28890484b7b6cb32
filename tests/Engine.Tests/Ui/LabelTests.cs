/*
 * Lays out text labels in a small off-screen UI scene and checks the measurements, the glyph mesh
 * and the hit testing that come out. A test builds a scene, adds a label of a given size and then
 * either reads a measurement straight away or calls Run first, so that the mesh reflects the
 * latest text and scale. Mesh checks work on quads of four vertices in local units around the
 * label's centre, and Extent reduces them to a lowest and highest value along one axis.
 */
using System.Numerics;
using Korvex.Engine.Ui;

namespace Korvex.Engine.Tests.Ui;

public sealed class LabelTests
{
    [Fact]
    public void Capitals_are_vertically_centred_at_every_window_size()
    {
        foreach (var height in new[] { 720, 900, 1080, 1440 })
        {
            using var scene = new UiScene(new Vector2(height * 16 / 9, height));
            var label = scene.Add<PlainLabel>(400, 88);
            label.Text = "HEH";
            scene.Run();

            var (low, high) = Extent(label.Mesh, static v => v.Position.Y);
            // The midpoint is converted from canvas units to pixels, so the tolerance stays one
            // pixel at each of the four window heights.
            Assert.InRange((low + high) / 2 * scene.Canvas.PixelsPerUnit, -1, 1);
            // IEEERemainder gives the signed distance to the nearest whole number, so an edge at
            // 12.995 pixels yields -0.005 and passes, where a plain modulo would yield 0.995.
            Assert.All(label.Mesh.Vertices.ToArray(), v =>
                Assert.Equal(0, MathF.IEEERemainder(v.Position.X * scene.Canvas.PixelsPerUnit, 1), 0.01f));
        }
    }

    [Fact]
    public void A_scaled_canvas_is_rasterized_again_once_its_scale_settles()
    {
        using var scene = new UiScene();
        var popup = scene.Add<Canvas>(400, 100);
        var label = scene.Add<PlainLabel>(400, 100, popup.Owner);
        label.Text = "H";
        // The scale differs in every frame of this loop, so it never counts as settled and the old
        // pixel density of 1 has to stay, even at 1.5 in the last round.
        foreach (var scale in new[] { 0.92f, 0.96f, 1.04f, 1.5f })
        {
            popup.Transform.LocalScale = new Vector3(scale);
            scene.Run();
            Assert.Equal(1, popup.PixelsPerUnit);
        }

        // Nothing changes in these frames, which is what lets the canvas take over 1.5 as its
        // density.
        scene.Run(3);

        Assert.Equal(1.5f, popup.PixelsPerUnit);
        // Vertices 0 and 2 are opposite corners of the quad. Texture coordinates times the atlas
        // width give texels, and local units times the scale give screen pixels; equal heights
        // mean one texel per pixel.
        var texels = (label.Mesh.Vertices[2].Uv0 - label.Mesh.Vertices[0].Uv0) * UiAtlas.Current.Texture.Width;
        var pixels = (label.Mesh.Vertices[2].Position - label.Mesh.Vertices[0].Position) * 1.5f;
        Assert.Equal(texels.Y, pixels.Y, 0.01f);
    }

    [Fact]
    public void A_scaled_label_is_rasterized_again_once_its_scale_settles()
    {
        using var scene = new UiScene();
        var card = scene.Add<Image>(400, 100);
        var label = scene.Add<PlainLabel>(400, 100, card.Owner);
        label.Text = "H";
        card.Transform.LocalScale = new Vector3(1.5f);
        Draw(5);
        // After five frames the glyph made for scale 1 is still in use, stretched to 1.5 pixels
        // per texel. Twenty more frames bring the ratio back to 1, and the same must happen on the
        // way down to scale 1.
        Assert.Equal(1.5f, Sharpness(1.5f), 0.01f);

        Draw(20);
        Assert.Equal(1, Sharpness(1.5f), 0.01f);

        card.Transform.LocalScale = Vector3.One;
        Draw(20);
        Assert.Equal(1, Sharpness(1), 0.01f);

        void Draw(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                scene.Run();
                // The value is discarded: the property is read in each frame only for the work its
                // getter does.
                _ = scene.Canvas.Geometry;
            }
        }

        // Screen pixels per glyph texel.
        float Sharpness(float scale) => (label.Mesh.Vertices[2].Position - label.Mesh.Vertices[0].Position).Y * scale /
            ((label.Mesh.Vertices[2].Uv0 - label.Mesh.Vertices[0].Uv0).Y * UiAtlas.Current.Texture.Width);
    }

    [Fact]
    public void All_digits_have_the_same_width()
    {
        using var scene = new UiScene();
        var label = scene.Add<PlainLabel>(400, 88);
        label.Text = "1,111";
        // The width has to be read before the text is replaced, since the property measures
        // whatever text the label holds at that moment.
        var narrow = label.PreferredWidth;
        label.Text = "8,888";

        Assert.Equal(narrow, label.PreferredWidth, 0.001f);
    }

    [Fact]
    public void Text_wraps_at_the_width_and_fits_its_preferred_size()
    {
        using var scene = new UiScene();
        var label = scene.Add<RichLabel>(500, 300);
        label.Text = "Your town is saved on this device. Check your network, then try again.";

        Assert.Equal(2, label.LineCount);
        Assert.Equal(2 * 28 * label.Font.LineHeight, label.PreferredHeight, 0.01f);

        // The preferred size is that of the unwrapped text, so a rectangle of exactly that size
        // must hold it in one line without a rounding error forcing a break.
        label.Rectangle.SetSize(label.PreferredSize());
        Assert.Equal(1, label.LineCount);

        label.Text = "one<br>two\nthree-four";
        // The tag and the newline make three lines. The width is then 20 less than the widest,
        // "three-four", which has to break after its hyphen and gives the fourth.
        label.Rectangle.SetWidth(label.PreferredSize().X - 20);
        Assert.Equal(4, label.LineCount);
    }

    [Fact]
    public void Automatic_size_is_the_largest_that_fits()
    {
        using var scene = new UiScene();
        var label = scene.Add<PlainLabel>(200, 60);
        label.Text = "Harbour Row";
        (label.AutoSizes, label.MinFontSize, label.MaxFontSize, label.Wraps) = (true, 12, 64, true);

        // With automatic sizing on, this returns the size that was chosen, so it is read before
        // the switch is turned off. The range leaves out both limits, which shows that the fit
        // decided and not a clamp.
        var size = label.FontSize;
        Assert.InRange(size, 12.5f, 63.5f);
        label.AutoSizes = false;
        label.Wraps = false;
        // The chosen size is set by hand and measured without wrapping: it must fit the width of
        // 200, and one size more must not.
        label.FontSize = size;
        Assert.True(label.PreferredSize().X <= 200.1f);
        label.FontSize = size + 1;
        Assert.True(label.PreferredSize().X > 200);
    }

    [Fact]
    public void Overflowing_text_ends_in_an_ellipsis_inside_the_rectangle()
    {
        using var scene = new UiScene();
        var label = scene.Add<PlainLabel>(150, 40);
        (label.Text, label.Wraps, label.Overflow) = ("A very long name of a town", false, TextOverflow.Ellipsis);
        scene.Run();

        var (left, right) = Extent(label.Mesh, static v => v.Position.X);
        // The rectangle spans -75 to 75, and both outer bounds allow 3 units of overhang. The
        // right bound starts as low as 40 because the cut text need not reach the edge.
        Assert.InRange(left, -78, -70);
        Assert.InRange(right, 40, 78);

        label.Text = "one two three\nfour";
        label.Wraps = true;
        label.Rectangle.SetSize(new Vector2(100, 40));
        scene.Run();

        var (low, high) = Extent(label.Mesh, static v => v.Position.Y);
        // The rectangle is only 40 high, so the wrapped words and the line after the newline are
        // dropped, and the remaining line must lie within -20 to 20.
        Assert.Equal(1, label.LineCount);
        Assert.InRange(low, -20, 0);
        Assert.InRange(high, 0, 20);
    }

    [Fact]
    public void A_link_is_found_under_its_letters_only()
    {
        using var scene = new UiScene();
        var label = scene.Add<RichLabel>(600, 40);
        label.Text = "Read the <link=\"https://terms\">terms</link> now";
        // Caret indices count shown characters and not markup: the link starts at 9 and ends at
        // 14, however long its tag is.
        var start = label.CaretPosition("Read the ".Length);
        var end = label.CaretPosition("Read the terms".Length);
        // Caret positions are relative to the label's centre, which lies at this screen point;
        // adding it turns them into the screen positions that LinkAt takes. Two pixels to either
        // side of an end decide between hit and miss.
        var middle = new Vector2(960, 540);

        Assert.Equal("https://terms", label.LinkAt(middle + start + new Vector2(2, 0), null));
        Assert.Null(label.LinkAt(middle + start - new Vector2(2, 0), null));
        Assert.Null(label.LinkAt(middle + end + new Vector2(2, 0), null));
        Assert.Equal("Read the terms now", label.ShownText);
    }

    /// <summary>
    /// In "one\ntwo", 3 is the caret at the end of the first line and 4 the one at the start of the
    /// second, so the height of the point must tell them apart. The empty text has a caret at 0
    /// though it has no glyph to measure.
    /// </summary>
    [Theory]
    [InlineData("hello world", 4)]
    [InlineData("one\ntwo", 4)]
    [InlineData("one\ntwo", 3)]
    [InlineData("", 0)]
    public void A_caret_position_maps_back_to_its_character(string text, int character)
    {
        using var scene = new UiScene();
        var label = scene.Add<PlainLabel>(600, 100);
        label.Text = text;

        Assert.Equal(character, label.CharacterAt(label.CaretPosition(character)));
    }

    [Fact]
    public void The_glyph_mesh_can_be_deformed()
    {
        using var scene = new UiScene();
        var label = scene.Add<RichLabel>(600, 40);
        // This frame uses up the changes made by creating the label, so that the counter below
        // sees only the change of text.
        scene.Run();
        var calls = 0;
        label.VerticesDirty += () =>
        {
            calls++;
            // The glyph quads must be rebuilt for the new text before they are moved, and
            // ShowVertices must come last to put the moved ones on display. Neither call may raise
            // the event again, or the count would exceed 1.
            label.Regenerate();
            foreach (var mesh in label.GlyphMeshes)
                foreach (ref var vertex in mesh.Vertices)
                    vertex.Position += new Vector3(0, 1000, 0);
            label.ShowVertices();
        };

        label.Text = "bent";
        scene.Run();

        Assert.Equal(1, calls);
        // A label 40 high lies near zero, so a lowest point above 900 proves that the shift of
        // 1000 survived the frame.
        Assert.True(Extent(label.Mesh, static v => v.Position.Y).Low > 900);
        Assert.False(label.HasChangedProperties);
    }

    [Fact]
    public void Overflowing_text_after_a_leading_sprite_still_ends_in_dots()
    {
        using var scene = new UiScene();
        var label = scene.Add<RichLabel>(150, 40);
        (label.Text, label.Wraps, label.Overflow) = ("<sprite name=\"Nobody\">A very long name of a town", false, TextOverflow.Ellipsis);
        scene.Run();

        // Each glyph or sprite is one quad of four vertices. The first is the sprite's placeholder
        // and the last must be a dot, less than half as high.
        var quads = label.Mesh.Vertices.ToArray().Chunk(4).ToArray();
        Assert.True(Height(quads[^1]) < Height(quads[0]) / 2);

        static float Height(UiVertex[] quad) => quad.Max(static v => v.Position.Y) - quad.Min(static v => v.Position.Y);
    }

    [Fact]
    public void Missing_glyphs_and_sprites_get_placeholders_and_are_logged_once()
    {
        using var scene = new UiScene();
        var label = scene.Add<RichLabel>(600, 40);
        label.Text = "\u0E01 <sprite name=\"Nobody\"> \u0E01";
        label.FontSize = 30;
        scene.Run();

        // Spaces make no quads, so the three are the two missing characters and the sprite. The
        // character occurs twice, yet it may be logged only once.
        Assert.Equal(3, label.Mesh.VertexCount / 4);
        Assert.Single(scene.Log.Lines, static l => l.Text.Contains("U+0E01"));
        Assert.Single(scene.Log.Lines, static l => l.Text.Contains("'Nobody'"));
        Assert.False(label.Font.HasGlyph(0x0E01));
    }

    /// <summary>
    /// Copies the vertices to an array for LINQ. Min and Max throw on an empty sequence, so a label
    /// that has drawn nothing fails its test here.
    /// </summary>
    private static (float Low, float High) Extent(UiMesh mesh, Func<UiVertex, float> value)
    {
        var values = mesh.Vertices.ToArray().Select(value).ToArray();
        return (values.Min(), values.Max());
    }
}
