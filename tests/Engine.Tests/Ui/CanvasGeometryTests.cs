/*
 * Checks what a canvas collects from its graphics for drawing: the vertices, the batches with
 * their texture, clip and material, and when they are rebuilt. Each test fills a UiScene, lets
 * frames pass with Run and then reads Canvas.Geometry, whose Version shows whether it was rebuilt.
 * Two tests fill the shared UiAtlas, whose texture the images and labels are drawn from. The last
 * one mixes canvases with Sparks, a small fake of something drawn between them.
 */
using System.Numerics;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Engine.Tests.Ui;

public sealed class CanvasGeometryTests
{
    [Fact]
    public void A_frame_without_changes_builds_and_allocates_nothing()
    {
        using var scene = new UiScene();
        for (var i = 0; i < 50; i++) scene.Add<RichLabel>(200, 40, at: new Vector2(i, i * 10 - 250)).Text = $"Label <b>{i}</b>";
        // The first frames build meshes and glyphs. The version is noted only after that, so the
        // measured frame has nothing left to do.
        scene.Run(3);
        var version = scene.Canvas.Geometry.Version;

        Assert.Equal(0, Allocations.Of(() =>
        {
            // The geometry is read inside the measurement too, so work put off until it is read
            // would also be counted.
            scene.Run();
            _ = scene.Canvas.Geometry;
        }));
        Assert.Equal(version, scene.Canvas.Geometry.Version);
    }

    [Fact]
    public void Consecutive_graphics_with_the_same_texture_are_batched()
    {
        using var scene = new UiScene();
        var texture = new Texture(2, 2, new byte[16]);
        scene.Add<Image>(100, 100);
        scene.Add<PlainLabel>(100, 100).Text = "text";
        scene.Add<Image>(100, 100);
        scene.Add<RawImage>(100, 100).Texture = texture;
        scene.Add<RawImage>(100, 100).Texture = texture;
        scene.Add<Image>(100, 100);
        scene.Run();

        // Six graphics make three batches. The images and the label share the atlas, then come the
        // two raw images. The last image cannot join the first batch, because that would draw it
        // below the raw images.
        Assert.Equal([UiAtlas.Current.Texture, texture, UiAtlas.Current.Texture], scene.Canvas.Geometry.Batches.Select(b => b.Texture));
    }

    [Fact]
    public void Masks_clip_overlapping_graphics_and_cull_those_outside()
    {
        using var scene = new UiScene();
        var mask = scene.Add<RectMask>(100, 100);
        // The mask reaches 50 from its centre. The four images lie inside it, across its edge (40
        // to 60), outside it, and across the edge again but exempt from masking.
        scene.Add<Image>(20, 20, mask.Owner);
        scene.Add<Image>(20, 20, mask.Owner, new Vector2(50, 0));
        scene.Add<Image>(20, 20, mask.Owner, new Vector2(200, 0));
        scene.Add<Image>(20, 20, mask.Owner, new Vector2(50, 0)).Maskable = false;
        scene.Run();

        var geometry = scene.Canvas.Geometry;
        // The screen's centre is (960, 540), so the mask starts at (910, 490). Only the image
        // across the edge needs the clip, and the culled one leaves three quads, or 12 vertices.
        Assert.Equal([null, new Rect(910, 490, 100, 100), null], geometry.Batches.Select(b => b.Clip));
        Assert.Equal(12, geometry.Vertices.Length);
    }

    [Fact]
    public void Only_the_visible_lines_of_a_long_log_are_drawn()
    {
        using var scene = new UiScene();
        var mask = scene.Add<RectMask>(400, 100);
        var label = scene.Add<PlainLabel>(400, 100, mask.Owner);
        (label.Text, label.Anchor) = (string.Join('\n', Enumerable.Repeat("0123456789", 3000)), TextAnchor.Top);
        scene.Run();

        // The label's own mesh keeps all 3000 lines at 4 vertices a character. The canvas takes
        // only the lines that show in the mask, at 40 vertices each.
        Assert.Equal(3000 * 10 * 4, label.Mesh.VertexCount);
        Assert.InRange(scene.Canvas.Geometry.Vertices.Length, 2 * 40, 4 * 40);
    }

    [Fact]
    public void Group_fades_and_moves_rebuild_only_the_affected_canvases()
    {
        using var scene = new UiScene();
        var group = scene.Add<CanvasGroup>(100, 100);
        var image = scene.Add<Image>(100, 100, group.Owner);
        scene.Run();
        Assert.Equal(255, scene.Canvas.Geometry.Vertices[0].Color.A);
        // A canvas outside the group, which must not be rebuilt. The nested one below is inside
        // the group and must follow its fade.
        var other = new SceneObject("Other", new RectTransform()).AddComponent<Canvas>();
        scene.Add<Image>(100, 100, other.Owner);
        var nested = scene.Add<Canvas>(100, 100, group.Owner);
        scene.Add<Image>(100, 100, nested.Owner);
        scene.Run();
        var untouched = other.Geometry.Version;
        Assert.Equal(255, nested.Geometry.Vertices[0].Color.A);

        group.Alpha = 0.5f;
        group.Owner.Transform.LocalPosition = new Vector3(10, 0, 0);
        scene.Run();

        // Half of 255 is 127.5, rounded to 128. The nested canvas has geometry of its own but
        // takes the alpha from the group above it.
        Assert.Equal(128, scene.Canvas.Geometry.Vertices[0].Color.A);
        Assert.Equal(128, nested.Geometry.Vertices[0].Color.A);
        Assert.Equal(untouched, other.Geometry.Version);
        // The screen's centre at 960, moved by 10. The image's first vertex lies 51 to the left:
        // half of its width and 1 more.
        Assert.Equal(960 + 10 - 51, scene.Canvas.Geometry.Vertices[0].Position.X);
        EngineObject.DestroyNow(image.Owner);
        // No frame runs after the removal, so reading the geometry has to notice it.
        Assert.Empty(scene.Canvas.Geometry.Batches);
    }

    [Fact]
    public void A_sprite_keeps_its_border_and_its_shadow_lies_outside()
    {
        const string drawing =
            """<svg xmlns="http://www.w3.org/2000/svg" width="30" height="32" data-border="4 4 4 4" data-bleed="5 7 5 5"><rect width="30" height="32"/></svg>""";
        using var scene = new UiScene();
        var image = scene.Add<Image>(200, 100);
        image.Sprite = SvgSprite.Parse("Card", drawing);
        scene.Run();

        // The bleed is not part of the size: 30 - 5 - 5 = 20 and 32 - 7 - 5 = 20.
        Assert.Equal(new Vector2(20, 20), image.Sprite.Size);
        // The image reaches from -100 to 100. The outer columns lie 5 further out for the bleed,
        // and the inner ones 4 inside for the border.
        Assert.Equal([-105, -96, 96, 105], image.Mesh.Vertices[..4].ToArray().Select(v => v.Position.X));
        // The vertices come in rows of four, so every fourth one gives a row's height. The bleed
        // is 7 below and 5 above: -50 - 7 = -57 and 50 + 5 = 55.
        Assert.Equal([-57, -46, 46, 55], image.Mesh.Vertices.ToArray().Where((_, i) => i % 4 == 0).Select(v => v.Position.Y));
    }

    [Fact]
    public void A_full_atlas_is_replaced_before_the_frame_is_drawn()
    {
        using var scene = new UiScene();
        var hidden = scene.Add<Canvas>(100, 100);
        var letter = scene.Add<PlainLabel>(100, 100, hidden.Owner);
        letter.Text = "H";
        scene.Run();
        // Remembers where the letter lies in the first atlas. Its canvas is then switched off and
        // misses the replacement.
        var place = letter.Mesh.Vertices[0].Uv0;
        hidden.Enabled = false;
        var first = UiAtlas.Current.Texture;
        // Each label has its own font size and so needs 13 glyphs of its own, which together are
        // more than the atlas holds.
        for (var i = 0; i < 30; i++)
        {
            var label = scene.Add<PlainLabel>(1900, 400);
            (label.Text, label.FontSize, label.Wraps) = ("ABCDEFGHIJKLM", 200 + i, false);
        }

        scene.Run();

        Assert.NotSame(first, UiAtlas.Current.Texture);
        Assert.True(first.IsDestroyed);
        // No label may lose letters when the atlas changes in the middle of a frame. The letter on
        // the hidden canvas is not among these graphics.
        Assert.All(scene.Canvas.Graphics, g => Assert.Equal(13 * 4, g.Mesh.VertexCount));
        Assert.All(scene.Canvas.Geometry.Batches, b => Assert.Same(UiAtlas.Current.Texture, b.Texture));
        hidden.Enabled = true;
        scene.Run();
        // Once shown again, the letter must have been looked up in the new atlas, as its old place
        // there means nothing.
        Assert.NotEqual(place, letter.Mesh.Vertices[0].Uv0);
    }

    [Fact]
    public void An_atlas_full_of_unused_glyphs_is_cleared()
    {
        using var scene = new UiScene();
        var label = scene.Add<PlainLabel>(1900, 400);
        (label.Text, label.Wraps) = ("ABCDEFGHIJKLM", false);
        var (atlas, generation) = (UiAtlas.Current.Texture, UiAtlas.Current.Generation);
        // Runs until the atlas reports a new generation. The range check ends the test with a
        // failure if that never happens.
        for (var frame = 0; UiAtlas.Current.Generation == generation; frame++)
        {
            Assert.InRange(frame, 0, 2000);
            // A new size every 60 frames leaves the 13 glyphs of the previous size unused, so the
            // atlas fills up with glyphs that may be dropped.
            if (frame % 60 == 0) label.FontSize = 200 + frame / 60;
            scene.Run();
        }

        // Unlike in the test above, little is in use, so the same texture is cleared and goes on
        // being used.
        Assert.Same(atlas, UiAtlas.Current.Texture);
        Assert.True(atlas.IsCleared);
        Assert.Equal(13 + 1, atlas.Written.Count);    // and the white texel
    }

    [Fact]
    public void Particles_are_drawn_between_the_canvases()
    {
        using var scene = new UiScene();
        (scene.Canvas.RenderKind, scene.Canvas.SortingLayer) = (CanvasKind.Camera, "UiLayer_2");
        scene.Add<Image>(100, 100);
        var popup = scene.Add<Canvas>(100, 100);
        popup.SortingLayer = "UiLayer_2";
        popup.SortingOrder = 5;
        scene.Add<Image>(100, 100, popup.Owner);
        scene.Run();
        var screen = ScreenGeometry.Current;
        // Added out of order, so the expected result needs sorting by layer first and then by
        // order.
        foreach (var (layer, order) in new[] { ("UiLayer_2", 5), ("UiLayer_1", 9), ("UiLayer_2", 4) })
            screen.Add(new Sparks(scene.Add<Image>(1, 1, popup.Owner).Owner, layer, order));

        var drawn = screen.Collect().Select(p => p == scene.Canvas.Geometry ? "canvas" : p == popup.Geometry ? "popup" : $"{p.Vertices[0].Position.X}");

        // The numbers are 100 times the layer's index plus the order. At equal layer and order,
        // 205 comes after the popup.
        Assert.Equal(["109", "canvas", "204", "popup", "205"], drawn);
    }

    /// <summary>
    /// Draws one quad whose X tells its layer and order, so that the test can recognise it among
    /// the collected geometry.
    /// </summary>
    private sealed class Sparks(SceneObject owner, string layer, int order) : IBetweenCanvases
    {
        public SceneObject Owner => owner;

        public string SortingLayer => layer;

        public int SortingOrder => order;

        public Material? Material => null;

        public Texture? MainTexture => null;

        public void AddTo(UiMesh mesh) =>
            mesh.AddQuad(new Rect(SortingLayers.IndexOf(layer) * 100 + order, 0, 9, 9), Color.White, new Vector4(0, 0, 1, 1));
    }
}
