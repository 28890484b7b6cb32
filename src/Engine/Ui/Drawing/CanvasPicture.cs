using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// The triangles of one canvas, ready to be drawn: in the world's units, which on the screen are pixels. It is put together
/// anew only after something on the canvas changed, and neighbours that look alike are joined.
/// </summary>
public sealed class CanvasPicture
{
    private const float SameScale = 0.0005f;
    private const int LongText = 4000;

    private readonly List<UiBatch> _batches = [];
    private readonly UiMesh _seenLetters = new();
    private readonly List<(float Alpha, Rect? Clip)> _inherited = [];
    private UiVertex[] _vertices = new UiVertex[256];
    private ushort[] _indices = new ushort[384];
    private int _vertexCount;
    private int _indexCount;
    private int _drawVersion = -1;
    private int _inheritedStamp = -1;
    private bool _isTooLarge;
    private Graphic? _cover;

    public IReadOnlyList<UiBatch> Batches => _batches;

    public ReadOnlySpan<UiVertex> Vertices => _vertices.AsSpan(0, _vertexCount);

    public ReadOnlySpan<ushort> Indices => _indices.AsSpan(0, _indexCount);

    /// <summary>Grows with every change, so that the graphics card's copy knows when it is old.</summary>
    public int Version { get; private set; }

    /// <summary>An opaque graphic fills the window, so nothing below this canvas is visible.</summary>
    public bool CoversWindow => _cover is { } cover && cover.MainTexture is not { IsDestroyed: true };

    /// <summary>A <see cref="Backdrop"/> fills the window.</summary>
    public bool BlursWindow { get; private set; }

    /// <summary>Belongs to the renderer.</summary>
    public IGpuCopy? Gpu { get; set; }

    internal void Update(Canvas canvas)
    {
        var isSame = _drawVersion == canvas.DrawVersion && (_inheritedStamp == InheritedUi.CurrentStamp || InheritsTheSame(canvas.Graphics));
        (_drawVersion, _inheritedStamp) = (canvas.DrawVersion, InheritedUi.CurrentStamp);
        if (isSame) return;
        Clear();
        _inherited.Clear();
        var (isOnScreen, scale) = (canvas.RenderKind != CanvasKind.World, canvas.PixelsPerUnit);
        var window = Rect.FromMinMax(Vector2.Zero, EngineHost.Current.Services.Device.ScreenSize);
        var graphics = canvas.Graphics;
        for (var i = 0; i < graphics.Count; i++) Add(graphics[i], isOnScreen ? window : null, scale);
    }

    /// <summary>A single mesh that is in its place already.</summary>
    internal void Show(UiMesh mesh, Material? material, Texture? texture)
    {
        Clear();
        if (mesh.IndexCount == 0 || mesh.VertexCount > ushort.MaxValue) return;
        AddVertices(mesh, Matrix4x4.Identity, 1);
        AddIndices(mesh);
        _vertexCount = mesh.VertexCount;
        _batches.Add(new UiBatch(0, _indexCount, material, texture, null, null));
    }

    /// <summary>A group or mask changed somewhere; most canvases have nothing to do with it.</summary>
    private bool InheritsTheSame(IReadOnlyList<Graphic> graphics)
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
        // Masks do not cut in the scene, where a canvas may be turned.
        var clip = window is null ? null : graphic.Mask?.WorldRect;
        _inherited.Add((alpha, graphic.Mask?.WorldRect));
        // Read before anything else, so that the next move is noticed.
        var place = graphic.Rectangle.ToWorld;
        if (window is not null) ScaledGraphics.Look(graphic, place, scale);
        if (mesh.IndexCount == 0 || alpha <= 0 || graphic.IsBlank) return;
        if (window is not null && graphic.StandsOnPixels && IsUpright(place, graphic.PixelsPerUnit))
            place.Translation = new Vector3(MathF.Round(place.M41), MathF.Round(place.M42), place.M43);
        var open = clip ?? window;
        if (graphic is Label && mesh.VertexCount > LongText && open is { } part) mesh = SeenLetters(mesh, place, part);
        if (_vertexCount + mesh.VertexCount > ushort.MaxValue)
        {
            if (!_isTooLarge) EngineLog.Error("The canvas holds more than can be drawn; the rest is left out.", graphic.Canvas);
            _isTooLarge = true;
            return;
        }

        var (min, max) = AddVertices(mesh, place, alpha);
        if (open is { } seen && (max.X <= seen.XMin || min.X >= seen.XMax || max.Y <= seen.YMin || min.Y >= seen.YMax)) return;
        // What the mask does not touch may be drawn together with its neighbours outside.
        if (clip is { } edge && min.X >= edge.XMin && min.Y >= edge.YMin && max.X <= edge.XMax && max.Y <= edge.YMax) clip = null;
        if (window is { } whole && clip is null && alpha >= 1 && Fills(place, min, max, whole))
        {
            BlursWindow |= graphic is Backdrop;
            if (graphic.IsOpaqueRectangle && ReferenceEquals(graphic.Material ?? Graphic.DefaultMaterial, Graphic.DefaultMaterial)) _cover = graphic;
        }

        AddIndices(mesh);
        var next = new UiBatch(_indexCount - mesh.IndexCount, mesh.IndexCount, graphic.Material, graphic.MainTexture, clip, graphic as Backdrop);
        _vertexCount += mesh.VertexCount;
        if (_batches.Count > 0 && _batches[^1].TakesMore(next)) _batches[^1] = _batches[^1] with { Count = _batches[^1].Count + next.Count };
        else _batches.Add(next);
    }

    /// <summary>Of a long text, such as a log that scrolls behind a mask, only what can be seen is kept. Letters are quads.</summary>
    private UiMesh SeenLetters(UiMesh mesh, in Matrix4x4 place, Rect open)
    {
        _seenLetters.Clear();
        var letters = mesh.Vertices;
        for (var i = 0; i + 3 < letters.Length; i += 4)
        {
            var (a, b) = (Vector3.Transform(letters[i].Position, place), Vector3.Transform(letters[i + 2].Position, place));
            var (min, max) = (Vector3.Min(a, b), Vector3.Max(a, b));
            if (max.X <= open.XMin || min.X >= open.XMax || max.Y <= open.YMin || min.Y >= open.YMax) continue;
            var first = _seenLetters.VertexCount;
            for (var corner = 0; corner < 4; corner++) _seenLetters.AddVertex(letters[i + corner]);
            _seenLetters.AddTriangle(first, first + 1, first + 2);
            _seenLetters.AddTriangle(first + 2, first + 3, first);
        }

        return _seenLetters;
    }

    private static bool Fills(in Matrix4x4 place, Vector2 min, Vector2 max, Rect window) =>
        MathF.Abs(place.M12) < SameScale && min.X < window.XMin + 0.5f && min.Y < window.YMin + 0.5f &&
        max.X > window.XMax - 0.5f && max.Y > window.YMax - 0.5f;

    /// <summary>Neither turned nor scaled against the canvas.</summary>
    private static bool IsUpright(in Matrix4x4 place, float scale) =>
        MathF.Abs(place.M11 - scale) < SameScale && MathF.Abs(place.M22 - scale) < SameScale && MathF.Abs(place.M12) < SameScale;

    /// <summary>Writes them behind the last ones that count; returns what they cover.</summary>
    private (Vector2 Min, Vector2 Max) AddVertices(UiMesh mesh, in Matrix4x4 place, float alpha)
    {
        GrowingArray.Reserve(ref _vertices, _vertexCount + mesh.VertexCount);
        var to = _vertices.AsSpan(_vertexCount, mesh.VertexCount);
        mesh.Vertices.CopyTo(to);
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        for (var i = 0; i < to.Length; i++)
        {
            ref var vertex = ref to[i];
            vertex.Position = Vector3.Transform(vertex.Position, place);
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
