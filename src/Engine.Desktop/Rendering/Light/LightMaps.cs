using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>
/// The shadow maps and the two blurred top-down maps for one set of layers. After a change of the static world only the affected
/// rectangle of each map is redrawn.
/// </summary>
internal sealed class LightMaps
{
    private const int AboveSize = 512;
    private const int DraftShadowSize = 1024;
    private const int BandsPerMap = 16;
    private const float LargestArea = 420;
    private const float SmallArea = 60;
    private const float LowHeight = 2.5f;
    private const float FocusStep = 32;
    private const float NearBlur = 1.9f;
    private const float WideBlur = 6.5f;
    private const float ShadowBias = 0.25f;

    /// <summary>The draft and top-down maps have texels larger than this, in metres, and can use simplified meshes.</summary>
    private const float CoarseMapTolerance = 0.15f;

    /// <summary>
    /// A margin for new structures, so that a new house does not change the projection and with it every texel.
    /// </summary>
    private static readonly Bounds _headroom = new(new Vector3(-1, -1, -1), new Vector3(1, 16, 1));

    private readonly GpuResources _resources;
    private readonly int _largestShadow;
    private readonly ListPainter _painter;
    private readonly DrawList _casters = new();
    private readonly TargetPool _targets = new();
    private readonly PixelRegion _staleAbove = new();
    private readonly PixelRegion _staleDraft = new();
    private readonly PixelRegion _staleMoving = new();
    private readonly PixelRegion _movingCasters = new();
    private GpuTarget? _shadow;
    private GpuTarget? _draftShadow;
    private GpuTarget? _movingShadow;
    private GpuTarget? _near;
    private GpuTarget? _wide;
    private PixelRect _staleShadow;

    /// <summary>What the blurred top-down maps do not show yet.</summary>
    private PixelRect _changedAbove;
    private PixelRect _shadowInProgress;
    private bool _shadowHasMoving;
    private int _shadowMovingVersion;
    private (int Static, int Moving) _version = (-1, -1);
    private DrawFilter _filter;
    private Bounds _measured;
    private Bounds _area;
    private Bounds? _deferred;
    private Vector3 _toSun;
    private Vector3 _eye;
    private Matrix4x4 _aboveViewProjection;
    private Matrix4x4 _passViewProjection;
    private Vector4 _shadowScale;
    private Vector4 _aboveArea;

    public LightMaps(GpuResources resources, int layers, int largestShadow)
    {
        _resources = resources;
        Layers = layers;
        _largestShadow = largestShadow;
        _painter = new ListPainter(resources, program => program.Set(Uniforms.ViewProjection, _passViewProjection));
    }

    public int Layers { get; }

    /// <summary>Increases when the projections change, which alters the light everywhere.</summary>
    public int Generation { get; private set; }

    public Matrix4x4 SunViewProjection { get; private set; }

    /// <summary>Whether the full shadow map has the current level's size and holds the static world alone.</summary>
    public bool IsShadowStatic => HasShadow && !_shadowHasMoving;

    /// <summary>Whether there is a full shadow map of the current level's size.</summary>
    public bool HasShadow => _shadow?.Width == ShadowSize;

    public int ShadowBytes => GpuTarget.BytesOf(PixelRect.OfSize(ShadowSize, ShadowSize), 2);

    private int ShadowSize => Math.Min(Quality.Current.ShadowSize, _largestShadow);

    private GpuTarget Above => _targets.Get("above", AboveRect, ColorFormat.RgbaHalf, DepthFormat.Depth24);

    private static PixelRect AboveRect => PixelRect.OfSize(AboveSize, AboveSize);

    private static PixelRect DraftRect => PixelRect.OfSize(DraftShadowSize, DraftShadowSize);

    /// <summary>Brings all maps of the full look up to date at once.</summary>
    public void UpdateFull(in ViewState view, Vector3 toSun)
    {
        var world = DrawnWorld.Current;
        Follow(view, toSun, mayIncludeMoving: true);
        var hasMoving = Quality.Current.HasDynamicShadows;
        var region = BeginShadow(hasMoving);
        if (hasMoving && _shadowMovingVersion != world.MovingVersion) region = _shadow!.Rect;
        _shadowMovingVersion = world.MovingVersion;
        if (!region.IsEmpty) DrawShadow(region);
        EndShadow();
    }

    /// <summary>
    /// Brings the maps that drafts read up to date, and returns the fraction of the shadow map that was redrawn.
    /// </summary>
    public float UpdateDraft(in ViewState view, Vector3 toSun)
    {
        Follow(view, toSun, mayIncludeMoving: false);
        UpdateAbove();
        var texels = _staleDraft.Area;
        while (!_staleDraft.IsEmpty) DrawDraftShadow(DraftRect.Area);
        return texels / (float)DraftRect.Area;
    }

    /// <summary>Draws the next band of the maps that drafts read. Returns true when they are up to date.</summary>
    public bool AdvanceDraft(in ViewState view, Vector3 toSun)
    {
        Follow(view, toSun, mayIncludeMoving: false);
        if (!_staleAbove.IsEmpty) DrawAbove(AboveRect.Area / BandsPerMap);
        else if (!_changedAbove.IsEmpty) UpdateAbove();
        else if (!_staleDraft.IsEmpty) DrawDraftShadow(DraftRect.Area / BandsPerMap);
        else return true;
        return false;
    }

    /// <summary>Collects the moving shadow casters; the list is valid until the next call on this object.</summary>
    public DrawList CollectMovingCasters() => Collect(SunViewProjection, DrawFilter.Moving, shadowsOnly: true);

    /// <summary>False until <see cref="DrawMovingShadow"/>. Without the map everything would be in shadow.</summary>
    public bool HasMovingShadow => _movingShadow is not null;

    /// <summary>Redraws the moving objects' shadow map where they were and where they are.</summary>
    public void DrawMovingShadow()
    {
        if (_movingShadow is null)
        {
            _movingShadow = CreateDraftShadow();
            _movingCasters.Add(DraftRect);
        }

        var casters = CollectMovingCasters();
        _staleMoving.Clear();
        foreach (var rect in _movingCasters) _staleMoving.Add(rect);
        _movingCasters.Clear();
        foreach (var id in casters.Ids) _movingCasters.Add(InDraftShadow(DrawnWorld.Current.BoundsOf(id)));
        foreach (var rect in _movingCasters) _staleMoving.Add(rect);
        foreach (var rect in _staleMoving)
        {
            _movingShadow.Begin(rect);
            Gl.ClearDepth();
        }

        _movingShadow.Begin();
        DrawCasters(_movingShadow, casters, SunViewProjection, ShaderPass.Shadow, SunViewProjection);
    }

    /// <summary>
    /// Completes the top-down maps, and returns the part of the full shadow map that <see cref="DrawShadow"/> must cover before
    /// <see cref="EndShadow"/>.
    /// </summary>
    public PixelRect BeginShadow(bool includesMoving)
    {
        if (_deferred is { } deferred) InvalidateAbove(deferred);
        _deferred = null;
        UpdateAbove();
        ReleaseShadowOfOtherLevel();
        if (_shadow is null)
        {
            GpuDeleteQueue.Empty();
            _shadow = new GpuTarget(ShadowSize, ShadowSize, ColorFormat.None, DepthFormat.Depth16);
            _shadowInProgress = _staleShadow = _shadow.Rect;
        }

        _shadowInProgress = includesMoving == _shadowHasMoving ? _shadowInProgress.Union(_staleShadow) : _shadow.Rect;
        _shadowHasMoving = includesMoving;
        _staleShadow = default;
        return _shadowInProgress;
    }

    public void ReleaseShadowOfOtherLevel()
    {
        if (HasShadow) return;
        _shadow?.Release();
        _shadow = null;
    }

    public void DrawShadow(PixelRect region) =>
        Draw(_shadow!, region, SunViewProjection, ShaderPass.Shadow, _shadowHasMoving ? DrawFilter.All : DrawFilter.Static);

    public void EndShadow() => _shadowInProgress = default;

    public void Apply(GpuProgram program)
    {
        program.SetTexture(Uniforms.ShadowMap, _shadow?.Depth ?? 0);
        program.SetTexture(Uniforms.DraftShadowMap, _draftShadow?.Depth ?? 0);
        program.SetTexture(Uniforms.MovingShadowMap, _movingShadow?.Depth ?? 0);
        program.SetTexture(Uniforms.NearMap, _near!.Color);
        program.SetTexture(Uniforms.WideMap, _wide!.Color);
        program.Set(Uniforms.SunViewProjection, SunViewProjection);
        program.Set(Uniforms.ShadowScale, _shadowScale);
        program.Set(Uniforms.AboveArea, _aboveArea);
    }

    public void Release()
    {
        _shadow?.Release();
        _draftShadow?.Release();
        _movingShadow?.Release();
        _targets.Release();
        _painter.Release();
    }

    private static GpuTarget CreateDraftShadow()
    {
        var target = new GpuTarget(DraftShadowSize, DraftShadowSize, ColorFormat.None, DepthFormat.Depth16);
        GpuTexture.SetSampling(target.Depth, TextureFilter.Linear, repeats: false);
        Gl.EnableDepthComparison(target.Depth);
        return target;
    }

    private static bool IsSmall(in Bounds bounds) => bounds.Size.X < SmallArea && bounds.Size.Z < SmallArea;

    /// <summary>
    /// A long road or a row of flags dirties most of a map and hardly affects a draft's lighting. The top-down maps therefore get it
    /// with the full look, and the draft's shadow map, in which its shadow would be ragged, not at all.
    /// </summary>
    private static bool IsLongAndLow(in Bounds bounds) => bounds.Size.Y < LowHeight && !IsSmall(bounds);

    private static void RemoveLongAndLow(DrawList casters)
    {
        for (var i = casters.Opaque.Count - 1; i >= 0; i--)
            if (IsLongAndLow(DrawnWorld.Current.BoundsOf(casters.Ids[casters.Opaque[i].First]))) casters.Opaque.RemoveAt(i);
    }

    /// <summary>Fits the projections to the world and marks the outdated rectangles dirty.</summary>
    private void Follow(in ViewState view, Vector3 toSun, bool mayIncludeMoving)
    {
        var world = DrawnWorld.Current;
        _eye = view.Position;
        if (_version.Static != world.Changes.Version) _measured = world.BoundsOf(Layers, DrawFilter.Static, shadowsOnly: true);
        // The scene may consist of a single rotating model, as for a portrait.
        var filter = mayIncludeMoving && IsSmall(_measured) ? DrawFilter.All : DrawFilter.Static;
        var area = AreaFor(view, filter == DrawFilter.All ? world.BoundsOf(Layers, filter, shadowsOnly: true) : _measured);
        var hasMoved = filter == DrawFilter.All && _version.Moving != world.MovingVersion;
        if (area != _area || toSun != _toSun || filter != _filter || hasMoved || !world.Changes.HasHistorySince(_version.Static))
        {
            _filter = filter;
            Project(area, toSun);
        }
        else
            for (var version = _version.Static; version < world.Changes.Version; version++) Invalidate(world.Changes[version]);

        _version = (world.Changes.Version, world.MovingVersion);
    }

    /// <summary>The whole world; if that is too large for one map, the surroundings of the camera's focus.</summary>
    private Bounds AreaFor(in ViewState view, in Bounds all)
    {
        if (IsSmall(all)) return all;
        if (all.Size.X <= LargestArea && all.Size.Z <= LargestArea)
        {
            var stillFits = _area.Contains(all.Min) && _area.Contains(all.Max) && all.Size.X * all.Size.Z > 0.7f * _area.Size.X * _area.Size.Z;
            return stillFits ? _area : new Bounds(all.Min + _headroom.Min, all.Max + _headroom.Max);
        }

        var focus = view.Position + view.Forward * Math.Min(view.FocusDistance ?? LargestArea / 2, LargestArea);
        var center = new Vector3(MathF.Round(focus.X / FocusStep) * FocusStep, 0, MathF.Round(focus.Z / FocusStep) * FocusStep);
        var half = new Vector3(LargestArea / 2, 0, LargestArea / 2);
        var top = MathF.Ceiling(all.Max.Y / FocusStep) * FocusStep;
        return new Bounds((center - half) with { Y = MathF.Floor(all.Min.Y) }, (center + half) with { Y = top });
    }

    private void Project(in Bounds area, Vector3 toSun)
    {
        _area = area;
        _toSun = toSun;
        Generation++;

        var rotation = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Rotations.Look(-toSun)));
        var seen = area.Transformed(rotation);
        var size = seen.Size + new Vector3(2);
        SunViewProjection = rotation * Matrix4x4.CreateTranslation(-seen.Center) * Matrix4x4.CreateScale(new Vector3(2) / size);
        _shadowScale = new Vector4(1 / size.X, 1 / size.Y, size.Z, ShadowBias / size.Z);

        var side = Math.Max(area.Size.X, area.Size.Z) * 1.25f + 1;
        var height = area.Size.Y + 2;
        _aboveArea = new Vector4(area.Center.X - side / 2, area.Center.Z - side / 2, 1 / side, 0);
        _aboveViewProjection = new Matrix4x4(2 / side, 0, 0, 0, 0, 0, -2 / height, 0, 0, 2 / side, 0, 0,
            -area.Center.X * 2 / side, -area.Center.Z * 2 / side, area.Center.Y * 2 / height, 1);

        _staleAbove.Add(AboveRect);
        _staleDraft.Add(DraftRect);
        _staleShadow = _shadow?.Rect ?? default;
    }

    private void Invalidate(in StaticChange change)
    {
        if (!change.AffectsLight || (Layers & (1 << change.Layer)) == 0) return;
        if (_shadow is not null) _staleShadow = _staleShadow.Union(InDraftShadow(change.Bounds).Rescale(DraftRect, _shadow.Rect));
        if (IsLongAndLow(change.Bounds))
        {
            _deferred = _deferred?.Union(change.Bounds) ?? change.Bounds;
            return;
        }

        InvalidateAbove(change.Bounds);
        _staleDraft.Add(InDraftShadow(change.Bounds));
    }

    private void InvalidateAbove(in Bounds bounds) =>
        _staleAbove.Add(PixelRect.Covering(bounds, _aboveViewProjection, AboveRect).Inflate(1, AboveRect));

    private PixelRect InDraftShadow(in Bounds bounds) => PixelRect.Covering(bounds, SunViewProjection, DraftRect).Inflate(1, DraftRect);

    private void DrawDraftShadow(int area) =>
        Draw(_draftShadow ??= CreateDraftShadow(), _staleDraft.Take(area), SunViewProjection, ShaderPass.Shadow, DrawFilter.Static);

    private void DrawAbove(int area)
    {
        var region = _staleAbove.Take(area);
        Draw(Above, region, _aboveViewProjection, ShaderPass.Above, _filter);
        _changedAbove = _changedAbove.Union(region);
    }

    private void UpdateAbove()
    {
        while (!_staleAbove.IsEmpty) DrawAbove(AboveRect.Area);
        if (_changedAbove.IsEmpty) return;
        var between = _targets.Get("between", AboveRect, ColorFormat.RgbaHalf);
        _near = _targets.Get("near", AboveRect, ColorFormat.RgbaHalf);
        _wide = _targets.Get("wide", AboveRect, ColorFormat.RgbaHalf);
        var changed = Blur(Above, _near, NearBlur, _changedAbove);
        Blur(_near, _wide, WideBlur, changed);
        _changedAbove = default;

        PixelRect Blur(GpuTarget from, GpuTarget to, float metres, PixelRect region)
        {
            var step = metres * _aboveArea.Z / 5;
            var reached = region.Inflate(FullscreenPass.BlurReach(step, AboveSize), AboveRect);
            _resources.Fullscreen.Blur(from, between, to, new Vector2(step), reached);
            return reached;
        }
    }

    private void Draw(GpuTarget target, PixelRect region, in Matrix4x4 viewProjection, ShaderPass pass, DrawFilter filter)
    {
        var culling = region.Crop(viewProjection, target.Rect);
        target.Begin(region);
        Gl.Clear(default);
        var casters = Collect(culling, filter, shadowsOnly: pass == ShaderPass.Shadow);
        if (ReferenceEquals(target, _draftShadow)) RemoveLongAndLow(casters);
        DrawCasters(target, casters, viewProjection, pass, culling);
    }

    private void DrawCasters(GpuTarget target, DrawList list, in Matrix4x4 viewProjection, ShaderPass pass, in Matrix4x4 culling)
    {
        _passViewProjection = viewProjection;
        _painter.Tolerance = ReferenceEquals(target, _shadow) || IsSmall(_area) ? null : CoarseMapTolerance;
        _painter.Begin(list, pass, culling);
        _painter.DrawOpaque();
    }

    private DrawList Collect(in Matrix4x4 culling, DrawFilter filter, bool shadowsOnly)
    {
        _casters.Clear();
        DrawnWorld.Current.Collect(_casters, new Frustum(culling), Layers, _eye, filter, shadowsOnly);
        return _casters;
    }
}
