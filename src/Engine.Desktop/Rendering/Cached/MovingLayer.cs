using System.Numerics;
using System.Runtime.InteropServices;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>
/// Draws moving objects and their shadows over the cached static image. All work is limited to the rectangles around those that have
/// visibly moved.
/// </summary>
internal sealed class MovingLayer(GpuResources resources, ScenePainter scene)
{
    /// <summary>
    /// How far above the ground an object may be and still have its whole shadow. What the player holds may hang over a cliff and always
    /// has it.
    /// </summary>
    private const float LargestClearance = 2.5f;

    /// <summary>In pixels. Distant and slow objects, such as a mill's sails, are redrawn less often than others.</summary>
    private const float VisibleMotion = 0.5f;

    /// <summary>Shadows have soft edges.</summary>
    private const float VisibleShadowMotion = 1;

    private const int EdgeMargin = 3;

    /// <summary>The opaque objects in the layer, each once as it is seen and once as a shadow caster.</summary>
    private readonly Dictionary<(int Id, bool IsShadow), DrawnObject> _objects = [];

    /// <summary>Particles and overlays. They have no lasting identity, so all are redrawn whenever anything is.</summary>
    private readonly PixelRegion _others = new();
    private readonly PixelRegion _foundOthers = new();

    /// <summary>The part of the layer that must be drawn again.</summary>
    private readonly PixelRegion _stale = new(isDisjoint: true);

    /// <summary>Where the layer holds objects.</summary>
    private readonly PixelRegion _bodies = new(isDisjoint: true);

    /// <summary>What must be drawn into the stale region.</summary>
    private readonly DrawList _staleObjects = new();

    private int _othersHash;
    private int _pass;
    private bool _haveShadowsMoved;
    private bool _hasOverlay;
    private bool _isAnimated;
    private bool _hasLostColors = true;
    private bool _hasLostDepth;

    /// <summary>Where objects or their shadows are.</summary>
    public PixelRegion Drawn { get; } = new(isDisjoint: true);

    /// <summary>The dirty region: where objects have moved, appeared or disappeared since the caller last cleared it.</summary>
    public PixelRegion Damage { get; } = new(isDisjoint: true);

    /// <summary>Finds what has visibly moved since it was drawn. Returns true if there is anything, which <see cref="Draw"/> must follow.</summary>
    /// <param name="frame">The state of the camera.</param>
    /// <param name="view">What it sees. Objects that have hardly moved are put back to where they were drawn.</param>
    /// <param name="isStale">The view or the static image has changed, so that the layer and the whole window are drawn again.</param>
    public bool Locate(in WorldFrame frame, CameraView view, bool isStale)
    {
        if (isStale) Forget();
        if (!FindMoved(frame, view) && !isStale && !_isAnimated) return false;

        // An overlay clears the depth of the whole layer.
        var hadOverlay = _hasOverlay;
        _hasOverlay = view.Overlays.Exists(static overlay => overlay.List.PlacementCount > 0);
        if (_isAnimated || hadOverlay || _hasOverlay)
        {
            foreach (var rect in Drawn) Damage.Add(rect);
            foreach (var rect in _bodies) _stale.Add(rect);
        }

        if (_hasLostDepth)
            foreach (var rect in _bodies) _stale.Add(rect);
        _hasLostDepth = false;
        foreach (var rect in _others) MarkStale(rect, isShadow: false);
        foreach (var rect in _foundOthers) MarkStale(rect, isShadow: false);
        CollectRegions();
        return isStale || !Damage.IsEmpty;
    }

    /// <summary>Call when other passes have used the layer's depth attachment. Its objects are then drawn again with the next ones that move.</summary>
    public void ForgetDepth() => _hasLostDepth = true;

    /// <summary>Redraws what has moved, depth-tested against the static world.</summary>
    public void Draw(in WorldFrame frame, CameraView view, GpuTarget staticDraft, GpuTarget layer)
    {
        if (_haveShadowsMoved || !frame.Maps.HasMovingShadow) frame.Maps.DrawMovingShadow();
        _haveShadowsMoved = false;
        if (_hasLostColors)
        {
            // Other passes have drawn into the layer, and smoothing also reads the pixels around an object's rectangle.
            layer.Begin();
            Gl.ClearColor(Color.Clear);
            _hasLostColors = false;
        }

        if (_stale.IsEmpty) return;
        FullscreenPass.Use("StaticDepth", staticDraft.Depth);
        foreach (var rect in _stale)
        {
            layer.Begin(rect);
            Gl.ClearDepth();
            resources.Fullscreen.Draw(writesDepth: true);
        }

        // What objects cover outside the stale region is exactly what they already have there.
        CollectStale(view.List);
        layer.Begin();
        scene.Begin(frame, frame.Size, isLive: true);
        scene.DrawMoving(_staleObjects, view);
        _isAnimated = scene.IsAnimated;
        _stale.Clear();
    }

    /// <summary>Draws the static image with the objects and their shadows into a region of the output; null is the window.</summary>
    /// <param name="frame">What the layer was drawn for.</param>
    /// <param name="image">The static world as it is shown.</param>
    /// <param name="staticDraft">Its depth.</param>
    /// <param name="layer">The moving objects.</param>
    /// <param name="output">A target of the frame's size.</param>
    /// <param name="region">Must be disjoint, because the objects are blended.</param>
    public void Composite(in WorldFrame frame, GpuTarget image, GpuTarget staticDraft, GpuTarget layer, GpuTarget? output, PixelRegion region)
    {
        if (region.IsEmpty) return;
        var program = FullscreenPass.Use("MovingShadows", image.Color);
        Matrix4x4.Invert(frame.View.ViewProjection, out var clipToWorld);
        frame.Maps.Apply(program);
        program.SetTexture(Uniforms.StaticDepth, staticDraft.Depth);
        program.Set(Uniforms.ClipToSun, clipToWorld * Matrix4x4.CreateTranslation(0, 0.2f, 0) * frame.Maps.SunViewProjection);
        program.Set(Uniforms.ShadeTint, frame.Light.ShadeTint);
        foreach (var rect in region)
        {
            resources.Begin(output, rect);
            resources.Fullscreen.Draw();
        }

        FullscreenPass.Use("MovingObjects", layer.Color).Set(Uniforms.TargetSize, new Vector2(frame.Size.Width, frame.Size.Height));
        foreach (var rect in region)
        {
            foreach (var body in _bodies)
            {
                var seen = rect.Intersect(body);
                if (seen.IsEmpty) continue;
                resources.Begin(output, seen);
                resources.Fullscreen.Draw(Blending.Premultiplied);
            }
        }
    }

    /// <summary>The pixels that an object may cover, or with <paramref name="isShadow"/> also its shadow.</summary>
    private static PixelRect Covering(Mesh mesh, int id, in Matrix4x4 placement, in WorldFrame frame, bool isShadow)
    {
        // Meshes that lie on the terrain reach beyond their own bounds.
        var world = DrawnWorld.Current;
        var bounds = world.BoundsOf(id);
        var clearance = world.IsMarkedMoving(id) ? Math.Max(LargestClearance, bounds.Min.Y - frame.Light.FloorHeight) : LargestClearance;
        if (bounds != mesh.Bounds.Transformed(placement)) return isShadow ? frame.CoveringShadow(bounds, clearance) : frame.Covering(bounds);
        var outline = GpuResources.Upload(mesh).Outline(mesh);
        return isShadow
            ? frame.CoveringShadow(outline, placement, clearance)
            : PixelRect.Covering(outline, placement * frame.View.ViewProjection, frame.Size);
    }

    /// <summary>Whether the middle of any side of a box has moved by so many pixels.</summary>
    private static bool HasMoved(in Bounds box, in Matrix4x4 from, in Matrix4x4 to, in WorldFrame frame, float pixels)
    {
        if (from == to) return false;
        var (before, after) = (from * frame.View.ViewProjection, to * frame.View.ViewProjection);
        var half = new Vector2(frame.Size.Width, frame.Size.Height) / 2;
        for (var side = 0; side < 6; side++)
        {
            var offset = Vector3.Zero;
            offset[side / 2] = box.Size[side / 2] * (side % 2 - 0.5f);
            var (a, b) = (Vector4.Transform(box.Center + offset, before), Vector4.Transform(box.Center + offset, after));
            var distance = (new Vector2(a.X, a.Y) / a.W - new Vector2(b.X, b.Y) / b.W) * half;

            // False for a point in the camera's plane, which is not a number.
            if (!(distance.Length() < pixels)) return true;
        }

        return false;
    }

    private void Forget()
    {
        _hasLostColors = true;
        _objects.Clear();
        _others.Clear();
        _bodies.Clear();
        _stale.Clear();
        Drawn.Clear();
        Damage.Clear();
    }

    /// <summary>Marks the objects stale that have visibly moved, appeared or disappeared. Returns true if there are any.</summary>
    private bool FindMoved(in WorldFrame frame, CameraView view)
    {
        _pass++;
        var hasMoved = LocateOthers(frame, view);
        foreach (var item in view.List.Opaque)
            if (item.IsMoving) hasMoved |= LocateObjects(view.List, item, frame, isShadow: false);
        var casters = frame.Maps.CollectMovingCasters();
        foreach (var item in casters.Opaque) hasMoved |= LocateObjects(casters, item, frame, isShadow: true);
        foreach (var (key, known) in _objects)
        {
            if (known.Pass == _pass) continue;
            _objects.Remove(key);
            hasMoved |= MarkStale(known.Rect, key.IsShadow);
        }

        return hasMoved;
    }

    /// <summary>Collects the moving objects that reach into the stale region. Transparent ones always do.</summary>
    private void CollectStale(DrawList list)
    {
        _staleObjects.Clear();
        foreach (var item in list.Opaque)
        {
            if (!item.IsMoving) continue;
            var end = item.First + item.Count;
            for (var first = item.First; first < end; first++)
            {
                var last = first;
                while (last < end && IsStale(list.Ids[last])) last++;
                if (last > first) _staleObjects.Take(list, item, first, last - first);
                first = last;
            }
        }

        foreach (var (item, distance) in list.Transparent)
            if (item.IsMoving) _staleObjects.Take(list, item, item.First, item.Count, distance);
    }

    private bool IsStale(int id)
    {
        if (!_objects.TryGetValue((id, false), out var known)) return true;
        foreach (var rect in _stale)
            if (!rect.Intersect(known.Rect).IsEmpty) return true;
        return false;
    }

    /// <summary>Updates the regions in which the layer holds anything.</summary>
    private void CollectRegions()
    {
        Drawn.Clear();
        _bodies.Clear();
        _others.Clear();
        foreach (var rect in _foundOthers)
        {
            _others.Add(rect);
            _bodies.Add(rect);
            Drawn.Add(rect);
        }

        foreach (var (key, known) in _objects)
        {
            if (!key.IsShadow) _bodies.Add(known.Rect);
            Drawn.Add(known.Rect);
        }
    }

    /// <summary>Returns false if there is nothing to redraw.</summary>
    private bool MarkStale(PixelRect rect, bool isShadow)
    {
        if (rect.IsEmpty) return false;
        Damage.Add(rect);
        if (isShadow) _haveShadowsMoved = true;
        else _stale.Add(rect);
        return true;
    }

    private bool LocateObjects(DrawList list, in DrawItem item, in WorldFrame frame, bool isShadow)
    {
        var kind = new DrawKind(item.Mesh, item.Part, item.Material, item.Block);
        var look = HashCode.Combine(kind, kind.Stamp);
        var hasMoved = false;
        for (var i = item.First; i < item.First + item.Count; i++)
        {
            if (list.Ids[i] < 0) continue;
            ref var known = ref CollectionsMarshal.GetValueRefOrAddDefault(_objects, (list.Ids[i], isShadow), out var isKnown);
            known.Pass = _pass;
            var placement = list.Placements[i];
            var ownLook = HashCode.Combine(look, list.Tints[i]);
            var visibleMotion = isShadow ? VisibleShadowMotion : VisibleMotion;
            if (isKnown && known.Look == ownLook && !HasMoved(item.Mesh.Bounds, known.Placement, placement, frame, visibleMotion))
            {
                if (!isShadow) list.Place(i, known.Placement);
                continue;
            }

            var rect = Covering(item.Mesh, list.Ids[i], placement, frame, isShadow).Inflate(EdgeMargin, frame.Size);
            hasMoved |= MarkStale(known.Rect, isShadow) | MarkStale(rect, isShadow);
            known = new DrawnObject(placement, ownLook, rect, _pass);
        }

        return hasMoved;
    }

    /// <summary>Returns true if they have changed.</summary>
    private bool LocateOthers(in WorldFrame frame, CameraView view)
    {
        var hash = new HashCode();
        _foundOthers.Clear();
        foreach (var item in view.List.Opaque)
            if (item.IsMoving) LocateOthers(view.List, item, frame, frame.View.ViewProjection, ref hash, withIds: false);
        foreach (var (item, _) in view.List.Transparent)
            if (item.IsMoving) LocateOthers(view.List, item, frame, frame.View.ViewProjection, ref hash, withIds: true);
        foreach (var overlay in view.Overlays)
        {
            foreach (var item in overlay.List.Opaque) LocateOthers(overlay.List, item, frame, overlay.ViewProjection, ref hash, withIds: true);
            foreach (var (item, _) in overlay.List.Transparent) LocateOthers(overlay.List, item, frame, overlay.ViewProjection, ref hash, withIds: true);
        }

        var previous = _othersHash;
        _othersHash = hash.ToHashCode();
        return _othersHash != previous;
    }

    private void LocateOthers(DrawList list, in DrawItem item, in WorldFrame frame, in Matrix4x4 viewProjection, ref HashCode hash, bool withIds)
    {
        var isSeen = false;
        for (var i = item.First; i < item.First + item.Count; i++)
        {
            if (list.Ids[i] >= 0 && !withIds) continue;
            var bounds = list.Ids[i] >= 0 ? DrawnWorld.Current.BoundsOf(list.Ids[i]) : item.Mesh.Bounds.Transformed(list.Placements[i]);
            var rect = PixelRect.Covering(bounds, viewProjection, frame.Size).Inflate(EdgeMargin, frame.Size);
            if (rect.IsEmpty) continue;
            _foundOthers.Add(rect);
            hash.AddBytes(MemoryMarshal.AsBytes(list.Placements.Slice(i, 1)));
            hash.Add(list.Tints[i]);
            isSeen = true;
        }

        if (!isSeen) return;
        var kind = new DrawKind(item.Mesh, item.Part, item.Material, item.Block);
        hash.Add(kind);
        hash.Add(kind.Stamp);
    }

    /// <param name="Placement">Where it was drawn.</param>
    /// <param name="Look">A hash of everything else that it was drawn with.</param>
    /// <param name="Rect">The pixels that it or its shadow may cover.</param>
    /// <param name="Pass">When it was last found.</param>
    private record struct DrawnObject(Matrix4x4 Placement, int Look, PixelRect Rect, int Pass);
}
