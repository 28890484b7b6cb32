using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// The batched geometry of one canvas, in world units (pixels on screen canvases). It is rebuilt only when the canvas changes;
/// consecutive graphics with the same material, texture and clip share a batch.
/// </summary>
public sealed class CanvasGeometry
{
    private const float ScaleTolerance = 0.0005f;
    private const int GlyphCullingThreshold = 4000;

    private readonly List<UiBatch> _batches = [];
    private readonly UiMesh _visibleGlyphs = new();
    private readonly List<(float Alpha, Rect? Clip)> _inherited = [];
    private UiVertex[] _vertices = new UiVertex[256];
    private ushort[] _indices = new ushort[384];
    private int _vertexCount;
    private int _indexCount;
    private int _drawVersion = -1;
    private int _inheritedVersion = -1;
    private bool _isTooLarge;
    private Graphic? _cover;

    public IReadOnlyList<UiBatch> Batches => _batches;

    public ReadOnlySpan<UiVertex> Vertices => _vertices.AsSpan(0, _vertexCount);

    public ReadOnlySpan<ushort> Indices => _indices.AsSpan(0, _indexCount);

    /// <summary>Incremented on every rebuild, so that the renderer knows when to upload again.</summary>
    public int Version { get; private set; }

    /// <summary>An opaque graphic fills the window, so nothing below this canvas is visible.</summary>
    public bool CoversWindow => _cover is { } cover && cover.MainTexture is not { IsDestroyed: true };

    /// <summary>A <see cref="Backdrop"/> fills the window.</summary>
    public bool BlursWindow { get; private set; }

    /// <summary>The GPU buffers; owned by the renderer.</summary>
    public IGpuCopy? Gpu { get; set; }

    internal void Update(Canvas canvas)
    {
        var isSame = _drawVersion == canvas.DrawVersion && (_inheritedVersion == InheritedUi.CurrentVersion || IsInheritedStateUnchanged(canvas.Graphics));
        (_drawVersion, _inheritedVersion) = (canvas.DrawVersion, InheritedUi.CurrentVersion);
        if (isSame) return;
        Clear();
        _inherited.Clear();
        var (isOnScreen, scale) = (canvas.RenderKind != CanvasKind.World, canvas.PixelsPerUnit);
        var window = Rect.FromMinMax(Vector2.Zero, EngineHost.Current.Services.Device.ScreenSize);
        var graphics = canvas.Graphics;
        for (var i = 0; i < graphics.Count; i++) Add(graphics[i], isOnScreen ? window : null, scale);
    }

    /// <summary>Replaces the geometry with a single mesh that is already in world space.</summary>
    internal void Show(UiMesh mesh, Material? material, Texture? texture)
    {
        Clear();
        if (mesh.IndexCount == 0 || mesh.VertexCount > ushort.MaxValue) return;
        AddVertices(mesh, Matrix4x4.Identity, 1);
        AddIndices(mesh);
        _vertexCount = mesh.VertexCount;
        _batches.Add(new UiBatch(0, _indexCount, material, texture, null, null));
    }

    /// <summary>Checks whether a global group or mask change affects this canvas; usually it does not.</summary>
    private bool IsInheritedStateUnchanged(IReadOnlyList<Graphic> graphics)
    {
        if (graphics.Count != _inherited.Count) return false;
        for (var i = 0; i < graphics.Count; i++)
            if (_inherited[i] != (graphics[i].GroupAlpha, graphics[i].Mask?.WorldRect)) return false;
        return true;
    }

    private void Clear()
    {
        _batches.Clear();
        _cover = null;
        BlursWindow = false;
        _vertexCount = _indexCount = 0;
        Version++;
    }

    private void Add(Graphic graphic, Rect? window, float scale)
    {
        var (mesh, alpha) = (graphic.Mesh, graphic.GroupAlpha);
        // Masks do not clip on world canvases, which may be rotated.
        var clip = window is null ? null : graphic.Mask?.WorldRect;
        _inherited.Add((alpha, graphic.Mask?.WorldRect));
        // Read the transform even if the graphic is skipped: this clears its dirty flag, so the next move is reported.
        var toWorld = graphic.Rectangle.ToWorld;
        if (window is not null) ScaledGraphics.Track(graphic, toWorld, scale);
        if (mesh.IndexCount == 0 || alpha <= 0 || graphic.IsBlank) return;
        if (window is not null && graphic.IsPixelSnapped && IsUntransformed(toWorld, graphic.PixelsPerUnit))
            toWorld.Translation = new Vector3(MathF.Round(toWorld.M41), MathF.Round(toWorld.M42), toWorld.M43);
        var visibleRect = clip ?? window;
        if (graphic is Label && mesh.VertexCount > GlyphCullingThreshold && visibleRect is { } part) mesh = CullGlyphs(mesh, toWorld, part);
        if (_vertexCount + mesh.VertexCount > ushort.MaxValue)
        {
            if (!_isTooLarge) EngineLog.Error("The canvas exceeds the vertex limit; the remaining graphics are not drawn.", graphic.Canvas);
            _isTooLarge = true;
            return;
        }

        var (min, max) = AddVertices(mesh, toWorld, alpha);
        if (visibleRect is { } seen && (max.X <= seen.XMin || min.X >= seen.XMax || max.Y <= seen.YMin || min.Y >= seen.YMax)) return;
        // A graphic entirely inside its mask needs no clipping and can be batched with unclipped neighbours.
        if (clip is { } edge && min.X >= edge.XMin && min.Y >= edge.YMin && max.X <= edge.XMax && max.Y <= edge.YMax) clip = null;
        if (window is { } whole && clip is null && alpha >= 1 && Fills(toWorld, min, max, whole))
        {
            BlursWindow |= graphic is Backdrop;
            if (graphic.IsOpaqueRectangle && ReferenceEquals(graphic.Material ?? Graphic.DefaultMaterial, Graphic.DefaultMaterial)) _cover = graphic;
        }

        AddIndices(mesh);
        var next = new UiBatch(_indexCount - mesh.IndexCount, mesh.IndexCount, graphic.Material, graphic.MainTexture, clip, graphic as Backdrop);
        _vertexCount += mesh.VertexCount;
        if (_batches.Count > 0 && _batches[^1].CanMergeWith(next)) _batches[^1] = _batches[^1] with { Count = _batches[^1].Count + next.Count };
        else _batches.Add(next);
    }

    /// <summary>Culls the glyph quads of a long text, such as a scrolling log, to the visible rectangle.</summary>
    private UiMesh CullGlyphs(UiMesh mesh, in Matrix4x4 toWorld, Rect visibleRect)
    {
        _visibleGlyphs.Clear();
        var vertices = mesh.Vertices;
        for (var i = 0; i + 3 < vertices.Length; i += 4)
        {
            var (a, b) = (Vector3.Transform(vertices[i].Position, toWorld), Vector3.Transform(vertices[i + 2].Position, toWorld));
            var (min, max) = (Vector3.Min(a, b), Vector3.Max(a, b));
            if (max.X <= visibleRect.XMin || min.X >= visibleRect.XMax || max.Y <= visibleRect.YMin || min.Y >= visibleRect.YMax) continue;
            var first = _visibleGlyphs.VertexCount;
            for (var corner = 0; corner < 4; corner++) _visibleGlyphs.AddVertex(vertices[i + corner]);
            _visibleGlyphs.AddTriangle(first, first + 1, first + 2);
            _visibleGlyphs.AddTriangle(first + 2, first + 3, first);
        }

        return _visibleGlyphs;
    }

    private static bool Fills(in Matrix4x4 toWorld, Vector2 min, Vector2 max, Rect window) =>
        MathF.Abs(toWorld.M12) < ScaleTolerance && min.X < window.XMin + 0.5f && min.Y < window.YMin + 0.5f &&
        max.X > window.XMax - 0.5f && max.Y > window.YMax - 0.5f;

    /// <summary>True if not rotated or scaled relative to the canvas.</summary>
    private static bool IsUntransformed(in Matrix4x4 toWorld, float scale) =>
        MathF.Abs(toWorld.M11 - scale) < ScaleTolerance && MathF.Abs(toWorld.M22 - scale) < ScaleTolerance && MathF.Abs(toWorld.M12) < ScaleTolerance;

    /// <summary>Writes transformed vertices after the committed ones, without committing them; returns their bounds.</summary>
    private (Vector2 Min, Vector2 Max) AddVertices(UiMesh mesh, in Matrix4x4 toWorld, float alpha)
    {
        GrowingArray.Reserve(ref _vertices, _vertexCount + mesh.VertexCount);
        var to = _vertices.AsSpan(_vertexCount, mesh.VertexCount);
        mesh.Vertices.CopyTo(to);
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        for (var i = 0; i < to.Length; i++)
        {
            ref var vertex = ref to[i];
            vertex.Position = Vector3.Transform(vertex.Position, toWorld);
            min = Vector3.Min(min, vertex.Position);
            max = Vector3.Max(max, vertex.Position);
            if (alpha < 1) vertex.Color = vertex.Color with { A = (byte)(vertex.Color.A * alpha + 0.5f) };
        }

        return (new Vector2(min.X, min.Y), new Vector2(max.X, max.Y));
    }

    private void AddIndices(UiMesh mesh)
    {
        GrowingArray.Reserve(ref _indices, _indexCount + mesh.IndexCount);
        foreach (var index in mesh.Indices) _indices[_indexCount++] = (ushort)(_vertexCount + index);
    }
}
