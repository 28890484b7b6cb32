/*
 * Renders small scenes to the window or into render textures and checks single pixels, reported
 * errors, draw calls and allocations. A typical test sets up a camera and boxes with WindowTest,
 * draws, finds a box's pixel with Place and judges it with IsRed or IsBlue. Pixels count from the
 * bottom left, as WorldToScreen does. The window is shared, so a test that resizes it must put the
 * size back.
 */
using System.Numerics;
using Korvex.Engine.Graphics;
using Korvex.Engine.Testing;

namespace Korvex.Engine.Desktop.Tests;

/// <summary>Checks the pixels that are rendered to the window.</summary>
public sealed class PictureTests(WindowFixture window)
{
    private static readonly Color _red = new(0.9f, 0.15f, 0.1f);
    private static readonly Color _blue = new(0.1f, 0.2f, 0.9f);

    [Theory]
    [InlineData(Quality.VeryLow)]
    [InlineData(Quality.Low)]
    [InlineData(Quality.High)]
    public void Objects_render_at_their_projected_position_and_are_not_mirrored(int quality) => window.Run(test =>
    {
        var camera = WindowTest.Camera(new Vector3(0, 12, -18), 30);
        var (right, above) = (WindowTest.Box(new Vector3(5, 0, 0), _red), WindowTest.Box(new Vector3(0, 6, 4), _blue));
        Quality.Set(quality);

        test.Draw();

        Assert.True(IsRed(test.Pixel(Place(camera, right))));
        Assert.True(IsBlue(test.Pixel(Place(camera, above))));
        // Were the picture and WorldToScreen mirrored alike, the checks above would still pass, so
        // the directions are checked on their own.
        Assert.True(Place(camera, right).X > camera.TargetSize.X / 2 && Place(camera, above).Y > Place(camera, right).Y);
        Assert.Equal(Color.Black, test.Pixel(new Vector2(3, 3)));
    });

    [Fact]
    public void The_backdrop_reaches_above_the_horizon() => window.Run(test =>
    {
        var camera = WindowTest.Camera(new Vector3(0, 12, -18), 0);
        camera.ClearMode = ClearMode.Sky;
        var size = camera.TargetSize;
        test.Draw();
        // The camera looks level, so the upper corner lies above the horizon and the lower one
        // below it.
        Assert.All((Vector2[])[new(1, 1), new(size.X - 2, size.Y - 2)], corner => Assert.True(test.Pixel(corner).G > 0.2f));
    });

    [Fact]
    public void A_quality_change_leaves_no_stale_depth() => window.Run(test =>
    {
        var camera = WindowTest.Camera(new Vector3(0, 1, -18), 0);
        var (near, far) = (WindowTest.Box(new Vector3(0, 0, -8), _red), WindowTest.Box(Vector3.Zero, _blue));
        test.Draw();

        // The near box left its depth at this place in the last frame. If that survived the
        // quality change, the blue box behind would fail the depth test.
        near.Enabled = false;
        Quality.Set(Quality.Low);
        test.Draw();

        Assert.True(IsBlue(test.Pixel(Place(camera, far))));
    });

    [Fact]
    public void A_changed_texture_does_not_affect_the_lighting() => window.Run(test =>
    {
        var camera = WindowTest.Camera(new Vector3(0, 12, -18), 30);
        var picture = new Texture(1, 1, [255, 255, 255, 255]);
        var material = new Material(StandardShaders.Town);
        material.Keywords.Add("PICTURE");
        material.Values.SetTexture("_MainTex", picture);
        var box = WindowTest.Box(Vector3.Zero, _blue, material);
        test.Draw();
        var before = test.Pixel(Place(camera, box));

        // The bytes stay the same, so the exact comparison below catches any side effect of
        // marking them as changed.
        picture.MarkChanged();
        test.Draw();

        Assert.Equal(before, test.Pixel(Place(camera, box)));
    });

    [Fact]
    public void A_camera_draws_into_a_render_texture_that_outlives_it() => window.Run(test =>
    {
        var picture = new RenderTexture(96, 64);
        var camera = WindowTest.Camera(new Vector3(0, 12, -18), 30);
        camera.Target = picture;
        // Disabled, the camera is left out of test.Draw, so the texture must keep what Render drew
        // while the box was visible.
        camera.Enabled = false;
        var box = WindowTest.Box(new Vector3(0, 5, 0), _red);

        camera.Render();
        box.Enabled = false;
        test.Draw();

        var pixels = EngineHost.Current.Graphics.ReadPixels(picture);
        Assert.Equal(96 * 64 * 4, pixels.Length);
        Assert.True(IsRed(WindowTest.Pixel(pixels, 96, Place(camera, box))));
        Assert.Equal(Color.Black, WindowTest.Pixel(pixels, 96, Place(camera, box) with { Y = 2 }));
        var stored = ImageReader.Read(picture.ToJpeg())!;
        Assert.Equal((96, 64), (stored.Width, stored.Height));
        // JPEG is lossy, so the colour is judged loosely. Finding it at the same place shows that
        // the rows were not flipped.
        Assert.True(IsRed(WindowTest.Pixel(stored.Pixels!, 96, Place(camera, box))));
    });

    [Fact]
    public void A_broken_shader_is_named_and_shown_in_pink() => window.Run(test =>
    {
        var camera = WindowTest.Camera(new Vector3(0, 12, -18), 30);
        var box = WindowTest.Box(Vector3.Zero, _blue, new Material(new Shader("Shaders/Torn.shader", "void main() { torn }")));

        test.Draw();
        test.Draw();

        var shown = test.Pixel(Place(camera, box));
        Assert.True(shown is { R: > 0.8f, G: < 0.2f, B: > 0.6f });
        // Two frames were drawn with the shader, but the error may be reported just once.
        Assert.Single(test.Errors, static e => e.Contains("Shaders/Torn.shader"));
    });

    [Fact]
    public void A_shader_that_the_driver_refuses_at_a_high_level_is_named_and_the_next_lower_level_is_drawn() => window.Run(test =>
    {
        // The outer check is needed because GLSL allows no undefined name in #if. The stray word
        // breaks the shader where more than 20 taps are set, which High does and Mid does not.
        const string refusedAtHigh = "#ifdef SHADOW_TAPS\n#if SHADOW_TAPS > 20\ntorn\n#endif\n#endif\n";
        Quality.Set(Quality.High);
        var (camera, town) = (WindowTest.Camera(new Vector3(0, 12, -18), 30), StandardShaders.Town);
        var shader = new Shader("Shaders/Long.shader", refusedAtHigh + town.Text, town.Properties, town.Keywords);
        var box = WindowTest.Box(Vector3.Zero, _blue, new Material(shader));

        test.Draw();
        test.Draw();

        Assert.Equal(Quality.Mid, Quality.Level);
        Assert.True(IsBlue(test.Pixel(Place(camera, box))));
        Assert.Single(test.Errors, static e => e.Contains("Shaders/Long.shader"));
        // Asking for High again stays at Mid: the refused level remains out of reach.
        Quality.Set(Quality.High);
        Assert.Equal(Quality.Mid, Quality.Level);
    });

    [Fact]
    public void Draw_calls_scale_with_the_number_of_kinds_and_a_frame_allocates_nothing() => window.Run(test =>
    {
        var camera = WindowTest.Camera(new Vector3(0, 30, -60), 25);
        var kinds = Enumerable.Range(0, 3).Select(_ => WindowTest.Box(Vector3.Zero, _red).Mesh!).ToArray();
        var few = CallsWith(30);
        // These 600 come on top of the first 30. The calls must not grow with them, as the same
        // three meshes are shared out among all.
        var many = CallsWith(600);

        Assert.Equal(0, Allocations.Of(() =>
        {
            for (var i = 0; i < 10; i++) test.Window.Painter.Draw();
        }));
        Assert.Equal(few, many);

        long CallsWith(int count)
        {
            for (var i = 0; i < count; i++)
            {
                var renderer = new SceneObject("Prop").AddComponent<MeshRenderer>();
                renderer.Mesh = kinds[i % kinds.Length];
                // Rows of 25, three units apart: number 30 stands at x = 5 * 3 - 36 = -21, z = 3.
                renderer.Transform.Position = new Vector3(i % 25 * 3 - 36, 0, i / 25 * 3);
            }

            test.Draw();
            test.Draw();
            // DrawCalls is a running total, so one frame's share is the difference around a single
            // Draw.
            var calls = test.Window.Painter.DrawCalls;
            test.Window.Painter.Draw();
            return test.Window.Painter.DrawCalls - calls;
        }
    });

    [Fact]
    public void Custom_passes_draw_into_render_textures_and_read_them_back() => window.Run(test =>
    {
        var (first, second) = (new RenderTexture(16, 16), new RenderTexture(16, 16));
        var box = WindowTest.Box(Vector3.Zero, _red).Mesh!;
        var flat = new Material(new Shader("Flat", """
            #ifdef VERTEX
            layout(location = 0) in vec3 position;
            uniform mat4 viewProjection;
            layout(location = 8) in mat4 placement;
            void main() { gl_Position = viewProjection * placement * vec4(position, 1.0); }
            #else
            out vec4 result;
            void main() { result = vec4(0.0, 1.0, 0.0, 1.0); }
            #endif
            """));
        var commands = new DrawCommands();
        commands.Begin(first, Matrix4x4.CreateScale(0.5f, 0.25f, 0.1f));
        commands.Clear(_blue);
        // One unit of clip space is 8 of the 16 pixels, so the second box, 3 * 0.25 = 0.75 lower,
        // appears 6 pixels down: green at y = 10 and 4, with a gap at 7.
        commands.Draw(box, 0, flat, Matrix4x4.Identity, Matrix4x4.CreateTranslation(0, -3, 0));
        commands.Copy(first, second);
        commands.Copy(first, second, viewport: new Rect(8, 0, 8, 4));

        test.Draw();
        commands.Execute();

        var pixels = EngineHost.Current.Graphics.ReadPixels(second);
        // The second copy squeezes the whole picture into x 8 to 15, y 0 to 3. Pixel (12, 2) there
        // shows about (9, 10) of the first, which is green; (12, 3) shows about (9, 14), which is
        // blue.
        foreach (var (x, y, isGreen) in ((int, int, bool)[])[(6, 10, true), (6, 4, true), (6, 7, false), (12, 2, true), (9, 2, false), (12, 3, false)])
            Assert.Equal(isGreen ? new Color(0, 1, 0) : WindowTest.Pixel(pixels, 16, Vector2.Zero), WindowTest.Pixel(pixels, 16, new Vector2(x, y)));
        Assert.True(IsBlue(WindowTest.Pixel(pixels, 16, Vector2.Zero)));
    });

    [Fact]
    public void The_image_follows_a_window_resize_and_render_textures_survive_it() => window.Run(test =>
    {
        var picture = new RenderTexture(32, 32);
        var camera = WindowTest.Camera(new Vector3(0, 12, -18), 30);
        var preview = WindowTest.Camera(new Vector3(0, 1, -4), 0);
        preview.Target = picture;
        var box = WindowTest.Box(Vector3.Zero, _red);
        test.Draw();
        preview.Enabled = false;

        test.Window.Resize(400, 200);
        // The new size may arrive some frames after the request, so frames are drawn until the
        // camera sees it, at most 50.
        for (var i = 0; i < 50 && camera.TargetSize.X < 400; i++) test.Draw();
        test.Draw();

        Assert.Equal((new Vector2(400, 200), 2), (camera.TargetSize, camera.Aspect));
        Assert.True(IsRed(test.Pixel(Place(camera, box))));
        Assert.True(IsRed(WindowTest.Pixel(EngineHost.Current.Graphics.ReadPixels(picture), 32, new Vector2(16, 16))));
        // Other tests rely on 320 x 180, so the old size is restored and waited for.
        test.Window.Resize(320, 180);
        for (var i = 0; i < 50 && camera.TargetSize.X > 320; i++) test.Draw();
    });

    private static Vector2 Place(Camera camera, MeshRenderer target)
    {
        var at = camera.WorldToScreen(target.Bounds.Center);
        return new Vector2(at.X, at.Y);
    }

    /// <summary>
    /// Ratios rather than exact values, because lighting changes a box's brightness.
    /// </summary>
    private static bool IsRed(Color color) => color.R > 0.5f && color.R > color.G * 1.5f && color.R > color.B * 1.5f;

    private static bool IsBlue(Color color) => color.B > 0.4f && color.B > color.R * 1.5f;
}
