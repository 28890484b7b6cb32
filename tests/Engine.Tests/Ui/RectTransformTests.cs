/*
 * Checks how a RectTransform gets its size and position from the canvas above it, and how it turns
 * window pixels into its own local units. Build makes a canvas root with one stretched child, so
 * the child's Size shows the canvas size directly. The tests change the device's ScreenSize and
 * then run the host, because the layout follows the window when a frame runs. The last test needs
 * no run and reads the values straight after the setters.
 */
using System.Numerics;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Engine.Tests.Ui;

public sealed class RectTransformTests
{
    [Fact]
    public void A_root_canvas_is_always_as_high_as_its_reference_and_follows_the_window()
    {
        var child = new RectTransform();
        using var host = new TestHost(scene => Build(scene, child));
        host.Run();

        // Size is in canvas units but Position is in window pixels. A 1600 x 900 window maps 900
        // pixels to 1080 units, so its width becomes 1600 * 1080 / 900 = 1920, with the centre at
        // (800, 450).
        Assert.Equal(new Vector2(1920, 1080), child.Size);
        Near(new Vector3(800, 450, 0), child.Position);

        // A disabled canvas is resized too.
        child.Canvas!.Enabled = false;
        host.Host.Services.Device.ScreenSize = new Vector2(2000, 1000);
        host.Run();

        Assert.Equal(new Vector2(2160, 1080), child.Size);
        Near(new Vector3(1000, 500, 0), child.Position);
        Assert.True(child.ScreenPointToLocal(new Vector2(1500, 500), null, out var local));
        // The point lies 500 pixels right of the centre at 1000, and 500 * 1080 / 1000 = 540
        // units.
        Assert.Equal(540, local.X, 0.01f);
    }

    [Fact]
    public void A_window_narrower_than_4_to_3_makes_the_canvas_taller_instead_of_cutting_its_sides()
    {
        var child = new RectTransform();
        using var host = new TestHost(scene => Build(scene, child));

        host.Host.Services.Device.ScreenSize = new Vector2(720, 1000);
        host.Run();

        // At 1080 units of height this window would be just 778 units wide. The width is held at
        // 4:3 of 1080, which is 1440, so one pixel is two units and the height grows to 2000.
        Assert.Equal(new Vector2(1440, 2000), child.Size);
    }

    [Fact]
    public void Points_convert_the_same_with_and_without_the_UI_camera()
    {
        var child = new RectTransform();
        using var test = new TestHost(scene =>
        {
            var camera = scene.Add<Camera>(scene.Create("Camera"));
            camera.IsOrthographic = true;
            var canvas = Build(scene, child).Parent!.GetComponent<Canvas>()!;
            (canvas.RenderKind, canvas.Camera) = (CanvasKind.Camera, camera);
        });
        test.Host.Services.Device.ScreenSize = new Vector2(1000, 500);
        test.Run();

        Assert.True(child.ScreenPointToLocal(new Vector2(600, 100), child.Canvas!.Camera, out var with));
        Assert.True(child.ScreenPointToLocal(new Vector2(600, 100), null, out var without));

        Near(new Vector3(without, 0), new Vector3(with, 0));
        // From the centre (500, 250) the point is (100, -150) pixels away, and 1080 / 500 = 2.16
        // units per pixel gives (216, -324).
        Near(new Vector3(216, -324, 0), new Vector3(with, 0));
    }

    [Fact]
    public void Setters_keep_the_other_stored_values()
    {
        var item = new RectTransform();
        var area = new RectTransform();
        using var host = new TestHost(scene =>
        {
            var root = Build(scene, new RectTransform());
            scene.Create("Item", root, item);
            scene.Create("Area", item.Owner, area);
        });
        item.Pivot = new Vector2(0, 1);
        item.SizeDelta = new Vector2(200, 100);

        area.LocalPosition = Vector3.Zero;
        area.AnchorMin = Vector2.Zero;
        area.AnchorMax = Vector2.One;
        area.AnchoredPosition = new Vector2(0, 40);
        area.SizeDelta = new Vector2(0, 80);

        // The item spans -100 to 0 in height. The area is 100 + 80 = 180 high with its centre at
        // -50 + 40 = -10, so it runs from -100 to 80: same lower edge, 80 higher at the top.
        var lower = area.LocalPosition.Y + area.Rect.YMin;
        Assert.Equal((item.Rect.YMin, item.Rect.YMax + 80), (lower, lower + area.Size.Y));
        Assert.Equal(item.Rect.Width, area.Size.X);

        area.LocalPosition = new Vector3(30, 0, 0);
        // The anchors' centre in the item is (100, -50), so a local position of (30, 0) is stored
        // as (30 - 100, 0 + 50).
        Assert.Equal(new Vector2(-70, 50), area.AnchoredPosition);
    }

    /// <summary>
    /// Returns the child's object, not the canvas root; callers that want the canvas go through
    /// Parent.
    /// </summary>
    private static SceneObject Build(SceneAssembly scene, RectTransform child)
    {
        var root = scene.Create("Root", null, new RectTransform());
        scene.Add<Canvas>(root);
        var made = scene.Create("Child", root, child);
        child.Stretch();
        return made;
    }

    private static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{actual}");
}
