using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;
using Korvex.Engine.Physics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>
/// What the light needs to know of the town: a shadow map, and two blurred pictures from straight above. They are drawn
/// again only after a change.
/// </summary>
internal sealed class LightMaps
{
    private const int AboveSize = 512;
    private const float Largest = 420;
    private const float FocusStep = 32;
    private const float NearBlur = 1.9f;
    private const float WideBlur = 6.5f;
    private const float ShadowBias = 0.25f;

    private readonly DrawList _casters = new();
    private readonly PicturePass _passes;
    private readonly ListPainter _list;
    private readonly int _largestShadow;
    private readonly Action<GpuProgram> _prepare;
    private GpuTarget? _shadow;
    private GpuTarget? _above;
    private GpuTarget? _between;
    private GpuTarget? _near;
    private GpuTarget? _wide;
    private State _drawn;
    private Matrix4x4 _matrix;
    private int _movingDrawn = -1;
    private (int Version, int Layers) _measured = (-1, 0);
    private Bounds _all;

    public LightMaps(Painter painter, PicturePass passes, int largestShadow)
    {
        _largestShadow = largestShadow;
        _passes = passes;
        _list = new ListPainter(painter);
        _prepare = Prepare;
    }

    public Matrix4x4 SunViewProjection { get; private set; }

    public Vector4 ShadowScale { get; private set; }

    public Vector4 AboveArea { get; private set; }

    /// <summary>Makes the maps fit the moment.</summary>
    public void Update(CameraView view, Vector3 toSun)
    {
        var world = DrawnWorld.Current;
        var quality = Quality.Current;
        var area = AreaFor(view);
        var shadowSize = Math.Min(quality.ShadowSize, _largestShadow);
        var state = new State(world.Changes.Version, view.Camera.LayerMask, shadowSize, toSun, area);
        var hasMoved = quality.MovesShadows && _movingDrawn != world.MovingVersion;
        if (state == _drawn && !hasMoved) return;
        DrawShadow(view, area, toSun, shadowSize);
        if (state != _drawn) DrawAbove(view, area);
        (_drawn, _movingDrawn) = (state, world.MovingVersion);
    }

    public void Set(GpuProgram program)
    {
        program.SetTexture(Names.ShadowMap, _shadow!.Depth);
        program.SetTexture(Names.NearMap, _near!.Color);
        program.SetTexture(Names.WideMap, _wide!.Color);
        program.Set(Names.SunViewProjection, SunViewProjection);
        program.Set(Names.ShadowScale, ShadowScale);
        program.Set(Names.AboveArea, AboveArea);
    }

    public void Release()
    {
        foreach (var target in (ReadOnlySpan<GpuTarget?>)[_shadow, _above, _between, _near, _wide]) target?.Release();
        _list.Release();
    }

    /// <summary>All that stands in the town; in a town too large for one map, what surrounds the camera's focus.</summary>
    private Bounds AreaFor(CameraView view)
    {
        // Measured with the standing picture only: turning sails must not make the whole town's maps anew.
        var state = (DrawnWorld.Current.Changes.Version, view.Camera.LayerMask);
        if (state != _measured) (_measured, _all) = (state, DrawnWorld.Current.BoundsOf(view.Camera.LayerMask, DrawFilter.All));
        var all = _all;
        if (all.Size.X <= Largest && all.Size.Z <= Largest) return all;
        var reach = view.Forward.Y < -0.05f ? Math.Min(-view.Position.Y / view.Forward.Y, Largest) : Largest / 2;
        var focus = view.Position + view.Forward * reach;
        var center = new Vector3(MathF.Round(focus.X / FocusStep) * FocusStep, 0, MathF.Round(focus.Z / FocusStep) * FocusStep);
        var half = new Vector3(Largest / 2, 0, Largest / 2);
        return new Bounds((center - half) with { Y = all.Min.Y }, (center + half) with { Y = all.Max.Y });
    }

    private void DrawShadow(CameraView view, in Bounds area, Vector3 toSun, int shadowSize)
    {
        var turn = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Rotations.Look(-toSun)));
        var seen = area.Transformed(turn);
        var size = Vector3.Max(seen.Size + new Vector3(2), new Vector3(1));
        SunViewProjection = turn * Matrix4x4.CreateTranslation(-seen.Center) * Matrix4x4.CreateScale(2 / size.X, 2 / size.Y, 2 / size.Z);
        ShadowScale = new Vector4(1 / size.X, 1 / size.Y, size.Z, ShadowBias / size.Z);
        if (_shadow?.Width != shadowSize)
        {
            _shadow?.Release();
            _shadow = new GpuTarget(shadowSize, shadowSize, null, true);
        }

        Collect(view, SunViewProjection, shadowsOnly: true);
        _shadow.Begin();
        Painter.Wipe(default);
        _list.Begin(_casters);
        _matrix = SunViewProjection;
        _list.DrawOpaque(_casters, ShaderPass.Shadow, _prepare);
    }

    private void DrawAbove(CameraView view, in Bounds area)
    {
        _above ??= new GpuTarget(AboveSize, AboveSize, PictureFormat.ColorHalf, true);
        _between ??= new GpuTarget(AboveSize, AboveSize, PictureFormat.ColorHalf, false);
        _near ??= new GpuTarget(AboveSize, AboveSize, PictureFormat.ColorHalf, false);
        _wide ??= new GpuTarget(AboveSize, AboveSize, PictureFormat.ColorHalf, false);
        var size = Math.Max(area.Size.X, area.Size.Z) * 1.25f + 1;
        var corner = area.Center - new Vector3(size / 2, 0, size / 2);
        AboveArea = new Vector4(corner.X, corner.Z, 1 / size, 0);
        var height = area.Size.Y + 2;
        var matrix = new Matrix4x4(2 / size, 0, 0, 0, 0, 0, -2 / height, 0, 0, 2 / size, 0, 0,
            -area.Center.X * 2 / size, -area.Center.Z * 2 / size, area.Center.Y * 2 / height, 1);
        Collect(view, matrix, shadowsOnly: false);
        _above.Begin();
        Painter.Wipe(default);
        _list.Begin(_casters);
        _matrix = matrix;
        _list.DrawOpaque(_casters, ShaderPass.Above, _prepare);
        _passes.Blur("Blur", _above, _between, _near, new Vector2(NearBlur / size / 5));
        _passes.Blur("Blur", _near, _between, _wide, new Vector2(WideBlur / size / 5));
    }

    private void Collect(CameraView view, in Matrix4x4 matrix, bool shadowsOnly)
    {
        _casters.Clear();
        DrawnWorld.Current.Collect(_casters, new Frustum(matrix), view.Camera.LayerMask, view.Position, DrawFilter.All, shadowsOnly);
    }

    private void Prepare(GpuProgram program)
    {
        program.Set(Names.ViewProjection, _matrix);
        program.Set(Names.Time, 0f);
    }

    private readonly record struct State(int Version, int Layers, int Size, Vector3 ToSun, Bounds Area);
}
