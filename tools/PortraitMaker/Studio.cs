using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Desktop;
using Korvex.Engine.Graphics;
using SkiaSharp;

namespace Korvex.PortraitMaker;

/// <summary>Light, ground and camera for rendering a single object on a transparent background.</summary>
internal sealed class Studio
{
    /// <summary>The camera's heading in degrees.</summary>
    public const float Yaw = -34;

    public const float Pitch = 22;

    /// <summary>For what lies flat on the ground.</summary>
    public const float GroundPitch = 38;

    private const int RenderSize = 512;
    private const int OutputSize = 256;

    private const float ShadowStrength = 0.5f;
    // The sun comes from the left, so shadows leave the image on the right: there they need more room to fade than at the object's foot.
    private const float ShadowFadeAcross = 170;
    private const float ShadowFadeBelow = 24;

    private static readonly byte[] _shadow = [0x3A, 0x2B, 0x1C];

    private readonly DesktopHost _window;
    private readonly EngineHost _host;
    private readonly SceneObject _ground;
    private readonly Camera _camera;

    public Studio(DesktopHost window, EngineHost host)
    {
        (_window, _host) = (window, host);
        Quality.Set(Quality.High);

        // Stops the wind: an icon must not depend on how many were rendered before it.
        Time.Scale = 0;
        var sky = new SceneObject("Sky");
        sky.AddComponent<SkyController>();
        sky.AddComponent<PostVolume>();
        _ground = new SceneObject("Ground");
        _ground.AddComponent<MeshRenderer>().Mesh = MakeGround();
        _camera = new SceneObject("Camera").AddComponent<Camera>();
        (_camera.ClearMode, _camera.Background) = (ClearMode.Color, Color.Clear);
        (_camera.FieldOfView, _camera.Near, _camera.Far) = (18, 5, 600);
        _camera.Target = new RenderTexture(RenderSize, RenderSize);
        _camera.Enabled = false;
    }

    /// <summary>
    /// Renders twice: with the ground, for colours, bounce light and shadow, and without it, for the object's alpha mask.
    /// </summary>
    public byte[] Take(SceneObject subject, float pitch)
    {
        _camera.Transform.Rotation = Rotations.Euler(pitch, Yaw, 0);
        var parts = subject.GetComponentsInChildren<MeshRenderer>();
        Frame(ClampToGround(parts));
        _ground.SetActive(true);
        var colors = Draw();
        _ground.SetActive(false);
        var mask = Draw();
        for (var i = 0; i < colors.Length; i += 4) Composite(colors, mask, i);
        return Encode(colors);
    }

    /// <summary>Keeps the object and, of the ground, only the shadow, which fades towards the image's edges.</summary>
    private static void Composite(byte[] colors, byte[] mask, int at)
    {
        var coverage = mask[at + 3] / 255f;
        var (x, y) = (at / 4 % RenderSize, at / 4 / RenderSize);
        var fade = EdgeFade(x, ShadowFadeAcross) * EdgeFade(y, ShadowFadeBelow);
        var dark = Math.Clamp(1 - colors[at + 1] / (float)colors[1], 0, 1) * ShadowStrength * fade;
        var alpha = coverage + (1 - coverage) * dark;
        for (var i = at; i < at + 3 && alpha > 0; i++)
            colors[i] = (byte)((colors[i] * coverage + _shadow[i - at] * (1 - coverage) * dark) / alpha);
        colors[at + 3] = (byte)(alpha * 255);
    }

    private static float EdgeFade(int position, float width) =>
        Floats.SmoothStep(Math.Min(1, Math.Min(position, RenderSize - 1 - position) / width));

    private byte[] Draw()
    {
        _window.StepUntil(_host, static () => true, 0);
        _camera.Render();
        return _host.Graphics.ReadPixels(_camera.Target!);
    }

    /// <summary>Clamps vertices to y = 0, because no ground hides the foundations here. Returns all vertices in world space.</summary>
    private static List<Vector3> ClampToGround(IReadOnlyList<MeshRenderer> parts)
    {
        var vertices = new List<Vector3>();
        foreach (var part in parts)
        {
            var toWorld = part.Transform.ToWorld;
            if (part.Mesh is not { } mesh || !Matrix4x4.Invert(toWorld, out var toMesh)) continue;
            for (var i = 0; i < mesh.Positions.Length; i++)
            {
                var vertex = Vector3.Transform(mesh.Positions[i], toWorld);
                vertex.Y = MathF.Max(0, vertex.Y);
                mesh.Positions[i] = Vector3.Transform(vertex, toMesh);
                vertices.Add(vertex);
            }

            mesh.MarkChanged();
        }

        return vertices;
    }

    /// <summary>Positions the camera so that the object fills the image with a small margin.</summary>
    private void Frame(List<Vector3> vertices)
    {
        var toView = Quaternion.Inverse(_camera.Transform.Rotation);
        var inView = vertices.ConvertAll(vertex => Vector3.Transform(vertex, toView));
        var min = inView.Aggregate(Vector3.Min);
        var max = inView.Aggregate(Vector3.Max);
        var middle = (min + max) / 2;
        var tangent = MathF.Tan(float.DegreesToRadians(_camera.FieldOfView / 2)) * 0.96f;
        var distance = inView.Max(point => MathF.Max(MathF.Abs(point.X - middle.X), MathF.Abs(point.Y - middle.Y)) / tangent - (point.Z - middle.Z));
        _camera.Transform.Position = Vector3.Transform(middle - Vector3.UnitZ * distance, _camera.Transform.Rotation);
        // Mushrooms fill the image from a metre away.
        _camera.Near = MathF.Min(5, distance / 2);
    }

    /// <summary>Has the colour of the cards behind the icons, so that antialiased edges blend in.</summary>
    private static Mesh MakeGround()
    {
        const float halfSize = 150;
        return new Mesh
        {
            Name = "Ground",
            Positions = [new(-halfSize, 0, -halfSize), new(-halfSize, 0, halfSize), new(halfSize, 0, halfSize), new(halfSize, 0, -halfSize)],
            Normals = [Vector3.UnitY, Vector3.UnitY, Vector3.UnitY, Vector3.UnitY],
            Colors = [.. Enumerable.Repeat(new Vector4(0.9f, 0.82f, 0.7f, 1), 4)],
            Uv0 = new Vector2[4],
            Parts = [[0, 1, 2, 0, 2, 3]],
        };
    }

    /// <summary>The input rows are bottom-up.</summary>
    private static byte[] Encode(byte[] pixels)
    {
        const int row = RenderSize * 4;
        using var drawn = new SKBitmap(new SKImageInfo(RenderSize, RenderSize, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        for (var y = 0; y < RenderSize; y++) pixels.AsSpan(y * row, row).CopyTo(drawn.GetPixelSpan()[((RenderSize - 1 - y) * row)..]);
        var size = new SKImageInfo(OutputSize, OutputSize, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var small = drawn.Resize(size, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var data = small.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
