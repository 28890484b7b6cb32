using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Triangles with what their vertices carry. Front faces are clockwise as seen. Several renderers may share one; after
/// changing it in place call <see cref="MarkChanged"/>.
/// </summary>
public sealed class Mesh : EngineObject
{
    private Bounds? _given;
    private Bounds _computed;
    private int _computedFor = -1;

    public Vector3[] Positions
    {
        get;
        set
        {
            field = value;
            _computedFor = -1;
        }
    } = [];

    public Vector3[] Normals { get; set; } = [];

    /// <summary>As floats: junctions keep weights here that a byte would round away.</summary>
    public Vector4[] Colors { get; set; } = [];

    public Vector2[] Uv0 { get; set; } = [];

    public Vector2[] Uv1 { get; set; } = [];

    public Vector2[] Uv2 { get; set; } = [];

    public Vector2[] Uv3 { get; set; } = [];

    /// <summary>Three indices a triangle, one array for each part; a part has one material.</summary>
    public int[][] Parts { get; set; } = [];

    /// <summary>How its parts look where nobody says otherwise; null is the town's own look. Models bring pictures along here.</summary>
    public IReadOnlyList<Material?> Materials { get; set; } = [];

    public bool IsReadable { get; set; } = true;

    /// <summary>
    /// Makes the corners only when the mesh is first drawn, and lets go of them afterwards: for land of which most is
    /// never seen close by. Such a mesh needs given bounds.
    /// </summary>
    public Action<Mesh>? Maker { get; set; }

    public int Version { get; private set; }

    /// <summary>Belongs to the renderer.</summary>
    public IGpuCopy? Gpu { get; set; }

    /// <summary>Given, or computed from the positions. Where a shader moves the vertices only given ones are right.</summary>
    public Bounds Bounds
    {
        get
        {
            if (_given is { } given) return given;
            if (_computedFor == Version) return _computed;
            _computedFor = Version;
            if (Positions.Length == 0) return _computed = default;
            var (min, max) = (Positions[0], Positions[0]);
            foreach (var position in Positions)
            {
                min = Vector3.Min(min, position);
                max = Vector3.Max(max, position);
            }

            return _computed = new Bounds(min, max);
        }
        set => _given = value;
    }

    public void MarkChanged() => Version++;

    internal void Make() => Maker?.Invoke(this);

    internal void ForgetMade()
    {
        if (Maker is null) return;
        (Positions, Normals, Colors, Uv0, Uv1, Parts) = ([], [], [], [], [], [[]]);
    }

    protected override void OnReleased()
    {
        Gpu?.Release();
        Gpu = null;
    }
}
