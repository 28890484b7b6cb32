using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Desktop;
using Korvex.Engine.Graphics;
using SkiaSharp;

namespace Korvex.PortraitMaker;

/// <summary>Light, ground and camera for pictures of single things on nothing.</summary>
internal sealed class Studio
{
    /// <summary>The camera's heading in degrees.</summary>
    public const float Yaw = -34;

    private const int Drawn = 512;
    private const int Written = 256;

    private const float ShadowStrength = 0.5f;
    private const float ShadowFade = 60;

    private static readonly byte[] _shadow = [0x3A, 0x2B, 0x1C];

    private readonly DesktopHost _window;
    private readonly EngineHost _host;
    private readonly SceneObject _ground;
    private readonly Camera _camera;

    public Studio(DesktopHost window, EngineHost host)
    {
        (_window, _host) = (window, host);
        Quality.Set(Quality.High);
        var sky = new SceneObject("Sky");
        sky.AddComponent<SkyController>();
        sky.AddComponent<PostVolume>();
        _ground = new SceneObject("Ground");
        _ground.AddComponent<MeshRenderer>().Mesh = MakeGround();
        _camera = new SceneObject("Camera").AddComponent<Camera>();
        (_camera.ClearMode, _camera.Background) = (ClearMode.Color, Color.Clear);
        (_camera.FieldOfView, _camera.Near, _camera.Far) = (18, 5, 600);
        _camera.Target = new RenderTexture(Drawn, Drawn);
        _camera.Enabled = false;
        _camera.Transform.Rotation = Rotations.Euler(22, Yaw, 0);
    }

    /// <summary>
    /// Drawn twice: on the ground, which throws its light up the walls, and without it, which tells where the thing is.
    /// </summary>
    public byte[] Take(SceneObject thing)
    {
        var parts = thing.GetComponentsInChildren<MeshRenderer>();
        Frame(StandOnGround(parts));
        _ground.SetActive(true);
        var colors = Draw();
        _ground.SetActive(false);
        var shape = Draw();
        for (var i = 0; i < colors.Length; i += 4) Cut(colors, shape, i);
        return Encode(colors);
    }

    /// <summary>The thing stays, and of the ground only the shadow, which fades towards the picture's edges.</summary>
    private static void Cut(byte[] colors, byte[] shape, int at)
    {
        var shown = shape[at + 3] / 255f;
        var (x, y) = (at / 4 % Drawn, at / 4 / Drawn);
        var edge = Math.Min(Math.Min(x, Drawn - 1 - x), Math.Min(y, Drawn - 1 - y));
        var dark = Math.Clamp(1 - colors[at + 1] / (float)colors[1], 0, 1) * ShadowStrength * Math.Min(1, edge / ShadowFade);
        var alpha = shown + (1 - shown) * dark;
        for (var i = at; i < at + 3 && alpha > 0; i++)
            colors[i] = (byte)((colors[i] * shown + _shadow[i - at] * (1 - shown) * dark) / alpha);
        colors[at + 3] = (byte)(alpha * 255);
    }

    private byte[] Draw()
    {
        _window.StepUntil(_host, static () => true, 0);
        _camera.Render();
        return _host.Graphics.ReadPixels(_camera.Target!);
    }

    /// <summary>Foundations reach into the ground; here nothing hides them, so they end at it.</summary>
    private static List<Vector3> StandOnGround(IReadOnlyList<MeshRenderer> parts)
    {
        var corners = new List<Vector3>();
        foreach (var part in parts)
        {
            var toWorld = part.Transform.ToWorld;
            if (part.Mesh is not { } mesh || !Matrix4x4.Invert(toWorld, out var toMesh)) continue;
            for (var i = 0; i < mesh.Positions.Length; i++)
            {
                var corner = Vector3.Transform(mesh.Positions[i], toWorld);
                corner.Y = MathF.Max(0, corner.Y);
                mesh.Positions[i] = Vector3.Transform(corner, toMesh);
                corners.Add(corner);
            }

            mesh.MarkChanged();
        }

        return corners;
    }

    /// <summary>The picture is as full as it can be, with a little air.</summary>
    private void Frame(List<Vector3> corners)
    {
        var turn = Quaternion.Inverse(_camera.Transform.Rotation);
        var seen = corners.ConvertAll(corner => Vector3.Transform(corner, turn));
        var min = seen.Aggregate(Vector3.Min);
        var max = seen.Aggregate(Vector3.Max);
        var middle = (min + max) / 2;
        var tangent = MathF.Tan(float.DegreesToRadians(_camera.FieldOfView / 2)) * 0.96f;
        var distance = seen.Max(point => MathF.Max(MathF.Abs(point.X - middle.X), MathF.Abs(point.Y - middle.Y)) / tangent - (point.Z - middle.Z));
        _camera.Transform.Position = Vector3.Transform(middle - Vector3.UnitZ * distance, _camera.Transform.Rotation);
    }

    /// <summary>In the colour of the cards on which the pictures lie, so that soft edges fit in.</summary>
    private static Mesh MakeGround()
    {
        const float reach = 150;
        return new Mesh
        {
            Name = "Ground",
            Positions = [new(-reach, 0, -reach), new(-reach, 0, reach), new(reach, 0, reach), new(reach, 0, -reach)],
            Normals = [Vector3.UnitY, Vector3.UnitY, Vector3.UnitY, Vector3.UnitY],
            Colors = [.. Enumerable.Repeat(new Vector4(0.9f, 0.82f, 0.7f, 1), 4)],
            Uv0 = new Vector2[4],
            Parts = [[0, 1, 2, 0, 2, 3]],
        };
    }

    /// <summary>Rows come from below.</summary>
    private static byte[] Encode(byte[] pixels)
    {
        const int row = Drawn * 4;
        using var drawn = new SKBitmap(new SKImageInfo(Drawn, Drawn, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        for (var y = 0; y < Drawn; y++) pixels.AsSpan(y * row, row).CopyTo(drawn.GetPixelSpan()[((Drawn - 1 - y) * row)..]);
        var size = new SKImageInfo(Written, Written, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var small = drawn.Resize(size, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var data = small.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
