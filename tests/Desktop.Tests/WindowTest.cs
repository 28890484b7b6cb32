/*
 * Runs a test host on the device and input of the shared window, draws frames through it and reads
 * the picture back, four bytes to a pixel. The constructor sets render path and quality and draws
 * a first frame, so tests start alike. Camera and Box fill the scene, Draw and Step advance host
 * and window together, and Pixel looks up a colour. Disposing ends the host but leaves the window
 * open for the next test.
 */
using System.Numerics;
using Korvex.Engine.Graphics;
using Korvex.Engine.Testing;

namespace Korvex.Engine.Desktop.Tests;

/// <summary>Helpers for window tests: build a small scene, draw it and read pixels.</summary>
public sealed class WindowTest : IDisposable
{
    private readonly TestHost _test;

    public WindowTest(DesktopHost window)
    {
        Window = window;
        // The window outlives the test, so a path chosen by an earlier one would otherwise still
        // apply.
        window.Painter.Path = Rendering.RenderPath.Direct;
        _test = new TestHost(change: s => s with
        {
            Device = window.Device,
            Input = window.Input,
            Folders = s.Folders with { Content = DataFolders.FindContent() },
        });
        Quality.Set(Quality.VeryLow);
        Draw();
    }

    public DesktopHost Window { get; }

    public IEnumerable<string> Errors => _test.Log.Lines.Where(static l => l.Kind == LogKind.Error).Select(static l => l.Text);

    /// <summary>Runs and draws one frame.</summary>
    public void Draw(float seconds = 1 / 30f) => Window.StepUntil(_test.Host, static () => true, 0, seconds);

    /// <summary>One frame as in play; returns whether it was drawn.</summary>
    public bool Step()
    {
        Window.Step(_test.Host);
        return Window.HasDrawn;
    }

    /// <summary>
    /// Advances the host alone, without a step of the window.
    /// </summary>
    public void StepUndrawn() => _test.Run();

    /// <summary>Plays until the condition holds after a drawn frame.</summary>
    public void StepUntil(Func<bool> condition)
    {
        // The condition is only asked after a frame that was drawn, since && stops at a false
        // Step. A minute of real time ends the wait with a failure.
        var clock = System.Diagnostics.Stopwatch.StartNew();
        while (!(Step() && condition())) Assert.True(clock.Elapsed < TimeSpan.FromMinutes(1), "The window never showed what was expected.");
    }

    public void Refine() => StepUntil(() => Window.Painter.ShowsFullLook);

    public byte[] Pixels() => ImageReader.Read(Window.TakePicture())!.Pixels!;

    public Color Pixel(Camera camera, Vector3 world)
    {
        var at = camera.WorldToScreen(world);
        return Pixel(new Vector2(at.X, at.Y));
    }

    /// <summary>A pixel of the window, counted from the lower left.</summary>
    public Color Pixel(Vector2 at)
    {
        // Takes a whole picture for one pixel; to check several of the same frame, call Pixels
        // once and use the static overload.
        var picture = ImageReader.Read(Window.TakePicture())!;
        return Pixel(picture.Pixels!, picture.Width, at);
    }

    public static Color Pixel(byte[] pixels, int width, Vector2 at)
    {
        // Fractions are cut off: at width 320, the point (10.7, 2) gives (2 * 320 + 10) * 4 =
        // 2600.
        var i = ((int)at.Y * width + (int)at.X) * 4;
        return Color.FromBytes(pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]);
    }

    public static Camera Camera(Vector3 position, float pitch)
    {
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Transform.SetPositionAndRotation(position, Rotations.Euler(pitch, 0, 0));
        camera.ClearMode = ClearMode.Color;
        return camera;
    }

    public static MeshRenderer Box(Vector3 position, Color color, Material? material = null)
    {
        var mesh = Placeholders.Model("Box").Meshes[0];
        // The colour goes into the vertices and not into the material, which may be null.
        Array.Fill(mesh.Colors, color.ToVector());
        var renderer = new SceneObject("Box").AddComponent<MeshRenderer>();
        renderer.Transform.Position = position;
        renderer.Material = material;
        renderer.Mesh = mesh;
        return renderer;
    }

    public void Dispose() => _test.Dispose();
}
