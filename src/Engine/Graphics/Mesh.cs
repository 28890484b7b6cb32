using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Vertex attributes and triangles. Front faces are clockwise. Several renderers may share a mesh; call <see cref="MarkChanged"/>
/// after modifying it in place.
/// </summary>
public sealed class Mesh : EngineObject
{
    private Bounds? _explicitBounds;
    private Bounds _computed;
    private int _computedVersion = -1;

    public Vector3[] Positions
    {
        get;
        set
        {
            field = value;
            _computedVersion = -1;
        }
    } = [];

    public Vector3[] Normals { get; set; } = [];

    /// <summary>Stored as floats, because junctions keep weights here that need more than 8 bits.</summary>
    public Vector4[] Colors { get; set; } = [];

    public Vector2[] Uv0 { get; set; } = [];

    public Vector2[] Uv1 { get; set; } = [];

    public Vector2[] Uv2 { get; set; } = [];

    public Vector2[] Uv3 { get; set; } = [];

    /// <summary>The submeshes: one index array per material, three indices per triangle.</summary>
    public int[][] Parts { get; set; } = [];

    /// <summary>The default material of each submesh, as imported with a model; null means the standard material.</summary>
    public IReadOnlyList<Material?> Materials { get; set; } = [];

    public bool IsReadable { get; set; } = true;

    /// <summary>
    /// Generates the vertices lazily on first draw; they are freed afterwards. For terrain, most of which is never seen up close.
    /// Such a mesh needs explicit bounds.
    /// </summary>
    public Action<Mesh>? Generator { get; set; }

    public int Version { get; private set; }

    /// <summary>The GPU buffers; owned by the renderer.</summary>
    public IGpuCopy? Gpu { get; set; }

    /// <summary>Set explicitly, or else computed from the positions. Set them if a shader moves the vertices.</summary>
    public Bounds Bounds
    {
        get
        {
            if (_explicitBounds is { } bounds) return bounds;
            if (_computedVersion == Version) return _computed;
            _computedVersion = Version;
            if (Positions.Length == 0) return _computed = default;
            var (min, max) = (Positions[0], Positions[0]);
            foreach (var position in Positions)
            {
                min = Vector3.Min(min, position);
                max = Vector3.Max(max, position);
            }

            return _computed = new Bounds(min, max);
        }
        set => _explicitBounds = value;
    }

    public void MarkChanged() => Version++;

    /// <summary>Where a line segment, in the mesh's own space, first meets a triangle of the submesh from either side.</summary>
    /// <returns>The part of the segment before that point, or infinity if it meets none.</returns>
    public float FindCrossing(Vector3 from, Vector3 to, int part)
    {
        var nearest = float.PositiveInfinity;
        var (along, indices) = (to - from, Parts[part]);
        for (var i = 0; i < indices.Length; i += 3)
        {
            var corner = Positions[indices[i]];
            var (first, second, start) = (Positions[indices[i + 1]] - corner, Positions[indices[i + 2]] - corner, from - corner);

            // The determinants of Cramer's rule: where the segment meets the triangle's plane, and that point in the triangle's own axes.
            var normal = Vector3.Cross(first, second);
            var across = Vector3.Cross(along, start);
            var scale = -Vector3.Dot(along, normal);
            if (scale == 0f) continue;
            var (distance, u, v) = (Vector3.Dot(start, normal) / scale, Vector3.Dot(second, across) / -scale, Vector3.Dot(first, across) / scale);
            if (distance is >= 0f and <= 1f && u >= 0f && v >= 0f && u + v <= 1f) nearest = MathF.Min(nearest, distance);
        }

        return nearest;
    }

    /// <summary>Creates a mesh with the same arrays.</summary>
    internal Mesh Share()
    {
        var shared = new Mesh
        {
            Name = Name,
            Positions = Positions,
            Normals = Normals,
            Colors = Colors,
            Uv0 = Uv0,
            Uv1 = Uv1,
            Uv2 = Uv2,
            Uv3 = Uv3,
            Parts = Parts,
            Materials = Materials,
        };
        (shared._computed, shared._computedVersion) = (_computed, _computedVersion);
        return shared;
    }

    internal void Generate() => Generator?.Invoke(this);

    internal void DiscardGenerated()
    {
        if (Generator is null) return;
        (Positions, Normals, Colors, Uv0, Uv1, Parts) = ([], [], [], [], [], [[]]);
    }

    protected override void OnReleased()
    {
        Gpu?.Release();
        Gpu = null;
    }
}
