/*
 * Checks how cameras convert between world and screen, and which of them get a view in a frame.
 * The projection tests ask the camera directly without running a frame, while the view test has to
 * run the host before each look at CameraList.Current, which would otherwise still show the
 * previous state.
 */
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Tests.Graphics;

public sealed class CameraTests : IDisposable
{
    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Projection_maps_right_to_right_up_to_up_and_forward_to_positive_depth()
    {
        var camera = MakeCamera(new Vector3(0, 12, -18), new Vector3(20, 0, 0));
        var size = camera.TargetSize;

        var right = camera.WorldToScreen(new Vector3(5, 0, 0));
        var above = camera.WorldToScreen(new Vector3(0, 9, 0));

        Assert.True(right.X > size.X / 2 && right.Z > 0);
        Assert.True(above.Y > camera.WorldToScreen(Vector3.Zero).Y);
    }

    [Theory]
    [InlineData(false, 1, 1, 1)]
    [InlineData(true, 1, 1, 1)]
    [InlineData(false, 1, 1, 7)] // a scaled parent moves the camera but does not distort its projection
    public void A_ray_through_a_pixel_hits_the_point_projected_there(bool orthographic, float x, float y, float z)
    {
        var parent = new SceneObject("Zoom");
        parent.Transform.LocalScale = new Vector3(x, y, z);
        var camera = MakeCamera(new Vector3(3, 40, -30), new Vector3(40, 25, 0), parent);
        camera.IsOrthographic = orthographic;
        camera.OrthographicSize = 20;
        camera.Enabled = false;
        // Six right, four down and 30 ahead in the camera's own axes, so the point stays in front
        // of it whatever its angles are.
        var point = camera.Transform.Position + camera.Transform.Direction(new Vector3(6, -4, 30));

        var (origin, direction) = camera.ScreenRay(new Vector2(camera.WorldToScreen(point).X, camera.WorldToScreen(point).Y));

        // The cross product vanishes when the point lies on the line of the ray, so the distance
        // along the ray does not matter.
        Assert.Equal(0, Vector3.Cross(point - origin, direction).Length(), 0.01f);
        Assert.Equal(camera.Near, camera.WorldToScreen(origin).Z, 0.001f);
    }

    [Fact]
    public void Render_textures_are_drawn_before_the_window_and_overlays_only_with_their_base()
    {
        var window = MakeCamera(Vector3.Zero, Vector3.Zero);
        var overlay = MakeCamera(Vector3.Zero, Vector3.Zero);
        overlay.RenderKind = CameraKind.Overlay;
        window.Overlays.Add(overlay);
        var picture = MakeCamera(Vector3.Zero, Vector3.Zero);
        picture.Target = new RenderTexture(64, 32);

        _host.Run();
        // The window camera was created first, so this order cannot come from the order of
        // creation.
        Assert.Equal([picture, window], CameraList.Current.Views.Select(static v => v.Camera));
        Assert.Equal(overlay, Assert.Single(CameraList.Current.Views[1].Overlays).Camera);
        Assert.Equal(2, picture.Aspect);
        Assert.Same(window, Camera.Main);

        window.Enabled = false;
        _host.Run();
        // The overlay itself is still enabled; it loses its view because its base is no longer
        // drawn.
        Assert.Null(CameraList.Current.ViewOf(overlay));
        Assert.NotNull(CameraList.Current.ViewOf(picture));

        EngineObject.DestroyNow(picture.Target);
        _host.Run();
        Assert.Null(CameraList.Current.ViewOf(picture));
    }

    /// <summary>
    /// The parent is set before position and angles, so that these are assigned under the parent's
    /// scale.
    /// </summary>
    private static Camera MakeCamera(Vector3 position, Vector3 euler, SceneObject? parent = null)
    {
        var owner = new SceneObject("Camera");
        owner.SetParent(parent);
        var camera = owner.AddComponent<Camera>();
        camera.Transform.Position = position;
        camera.Transform.Euler = euler;
        return camera;
    }
}
