using System.Numerics;
using System.Runtime.InteropServices;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>
/// Draws moving objects and their shadows over the cached static image. All work is limited to the rectangles that they cover.
/// </summary>
internal sealed class MovingLayer(GpuResources resources, ScenePainter scene)
{
    /// <summary>How far above the ground an object may be and still have its whole shadow; a dragged structure floats.</summary>
    private const float LargestClearance = 2.5f;

    private const int EdgeMargin = 3;

    private readonly PixelRegion _found = new();
    private readonly PixelRegion _drawn = new();
    private int _drawnHash;
    private int _foundHash;
    private bool _isAnimated;

    /// <summary>The dirty region: where objects have appeared or disappeared since the caller last cleared it.</summary>
    public PixelRegion Damage { get; } = new(isDisjoint: true);

    /// <summary>Computes the screen rectangles of the moving objects; returns true if they need to be redrawn.</summary>
    public bool Locate(in WorldFrame frame, CameraView view)
    {
        var hash = new HashCode();
        _found.Clear();
        Locate(view.List, DrawFilter.Moving, frame, frame.View.ViewProjection, isShadow: false, ref hash);
        Locate(frame.Maps.CollectMovingCasters(), DrawFilter.Moving, frame, frame.View.ViewProjection, isShadow: true, ref hash);
        foreach (var overlay in view.Overlays) Locate(overlay.List, DrawFilter.All, frame, overlay.ViewProjection, isShadow: false, ref hash);
        _foundHash = hash.ToHashCode();
        return _foundHash != _drawnHash || _isAnimated;
    }

    /// <summary>Draws the located objects into the layer, depth-tested against the static world.</summary>
    public void Draw(in WorldFrame frame, CameraView view, GpuTarget staticDraft, GpuTarget layer)
    {
        _drawnHash = _foundHash;
        _isAnimated = false;
        foreach (var rect in _drawn) Damage.Add(rect);
        foreach (var rect in _found) Damage.Add(rect);
        _drawn.Clear();
        if (_found.IsEmpty) return;
        foreach (var rect in _found) _drawn.Add(rect);
        foreach (var rect in _drawn) Gl.CopyDepth(staticDraft, layer, rect);
        frame.Maps.DrawMovingShadow();
        foreach (var rect in _drawn)
        {
            layer.Begin(rect.Inflate(EdgeMargin, frame.Size));
            Gl.ClearColor(default);
        }

        layer.Begin();
        scene.Begin(frame, frame.Size, isLive: true);
        scene.DrawMoving(view, ShaderPass.MovingDraft);
        _isAnimated = scene.IsAnimated;
    }

    /// <summary>Overwrites the objects' rectangles in the output, which already shows the static image.</summary>
    public void Composite(in WorldFrame frame, GpuTarget image, GpuTarget staticDraft, GpuTarget layer, GpuTarget? output)
    {
        if (_drawn.IsEmpty) return;
        var program = FullscreenPass.Use("Composite", image.Color);
        Matrix4x4.Invert(frame.View.ViewProjection, out var clipToWorld);
        frame.Maps.Apply(program);
        program.SetTexture(Uniforms.StaticDepth, staticDraft.Depth);
        program.SetTexture(Uniforms.MovingLayer, layer.Color);
        program.Set(Uniforms.ClipToSun, clipToWorld * Matrix4x4.CreateTranslation(0, 0.2f, 0) * frame.Maps.SunViewProjection);
        program.Set(Uniforms.TargetSize, new Vector2(frame.Size.Width, frame.Size.Height));
        program.Set(Uniforms.ShadeTint, frame.Light.ShadeTint);
        foreach (var rect in _drawn)
        {
            resources.Begin(output, rect);
            resources.Fullscreen.Draw();
        }
    }

    private void Locate(DrawList list, DrawFilter filter, in WorldFrame frame, in Matrix4x4 viewProjection, bool isShadow, ref HashCode hash)
    {
        foreach (var item in list.Opaque)
            if (item.Matches(filter)) Locate(list, item, frame, viewProjection, isShadow, ref hash);
        if (isShadow) return;
        foreach (var (item, _) in list.Transparent)
            if (item.Matches(filter)) Locate(list, item, frame, viewProjection, isShadow, ref hash);
    }

    private void Locate(DrawList list, in DrawItem item, in WorldFrame frame, in Matrix4x4 viewProjection, bool isShadow, ref HashCode hash)
    {
        var isSeen = false;
        for (var i = item.First; i < item.First + item.Count; i++)
        {
            var bounds = list.Ids[i] >= 0 ? DrawnWorld.Current.BoundsOf(list.Ids[i]) : item.Mesh.Bounds.Transformed(list.Placements[i]);
            var rect = isShadow ? frame.CoveringShadow(bounds, bounds.Min.Y - LargestClearance) : PixelRect.Covering(bounds, default, viewProjection, frame.Size);
            if (rect.IsEmpty) continue;
            _found.Add(rect.Inflate(EdgeMargin, frame.Size));
            hash.AddBytes(MemoryMarshal.AsBytes(list.Placements.Slice(i, 1)));
            hash.Add(list.Tints[i]);
            isSeen = true;
        }

        if (!isSeen) return;
        var kind = new DrawKind(item.Mesh, item.Part, item.Material, item.Block);
        hash.Add(kind);
        hash.Add(kind.Stamp);
    }
}
