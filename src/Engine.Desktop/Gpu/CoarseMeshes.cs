using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>
/// Generated levels of detail of one mesh, for drafts while the camera moves, where a software driver's cost is mostly per
/// triangle. They are computed in the background; until they are ready the mesh itself is drawn.
/// </summary>
internal sealed class CoarseMeshes
{
    private const int FewestTriangles = 100;
    private const int MostTriangles = 12_000;
    private const float LargestExtent = 45;

    /// <summary>One mesh at a time, so that the work never competes with drawing for more than one core.</summary>
    private static readonly TaskFactory _queue = new(new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler);

    private readonly Task<(Vector3[] Positions, int[][] Parts)[]>? _levels;
    private readonly GpuMesh?[] _uploaded = new GpuMesh?[MeshLevels.Tolerances.Length];

    /// <param name="mesh">The original.</param>
    /// <param name="hasFronts">False for a mesh that is drawn from both sides.</param>
    public CoarseMeshes(Mesh mesh, bool hasFronts)
    {
        var triangles = mesh.Parts.Sum(static part => part.Length) / 3;
        if (triangles is < FewestTriangles or > MostTriangles || mesh.Bounds.Size.Length() > LargestExtent) return;
        // A copy, because the owner may edit the mesh in place meanwhile.
        var copy = new Mesh
        {
            Positions = [.. mesh.Positions],
            Normals = mesh.Normals,
            Colors = mesh.Colors,
            Uv0 = mesh.Uv0,
            Parts = Array.ConvertAll(mesh.Parts, static part => part.ToArray()),
        };
        _levels = _queue.StartNew(() => MeshLevels.Create(copy, hasFronts));
    }

    /// <summary>
    /// The coarsest copy within a tolerance in metres, or null. A copy's first use counts against the frame's upload budget.
    /// </summary>
    public GpuMesh? Find(Mesh mesh, float tolerance, ref int uploadsLeft)
    {
        var level = MeshLevels.Tolerances.Length - 1;
        while (level >= 0 && MeshLevels.Tolerances[level] > tolerance) level--;
        if (level < 0 || _levels is not { IsCompletedSuccessfully: true }) return null;
        if (_uploaded[level] is { } known) return known;
        if (uploadsLeft <= 0) return null;
        uploadsLeft--;
        var (positions, parts) = _levels.Result[level];
        var copy = new GpuMesh();
        copy.Update(Compact(mesh, positions, parts));
        _levels.Result[level] = default;    // only the uploaded copy is needed from here on
        return _uploaded[level] = copy;
    }

    public void Release()
    {
        foreach (var copy in _uploaded) copy?.Release();
    }

    /// <summary>Drops unused vertices: software drivers transform the whole index range of a draw call.</summary>
    private static Mesh Compact(Mesh mesh, Vector3[] positions, int[][] parts)
    {
        var used = new List<int>();
        var renumbered = new int[positions.Length];
        var compactParts = Array.ConvertAll(parts, part => Array.ConvertAll(part, vertex =>
        {
            if (renumbered[vertex] == 0)
            {
                used.Add(vertex);
                renumbered[vertex] = used.Count;
            }

            return renumbered[vertex] - 1;
        }));
        return new Mesh
        {
            Positions = Pick(positions),
            Normals = Pick(mesh.Normals),
            Colors = Pick(mesh.Colors),
            Uv0 = Pick(mesh.Uv0),
            Uv1 = Pick(mesh.Uv1),
            Uv2 = Pick(mesh.Uv2),
            Uv3 = Pick(mesh.Uv3),
            Parts = compactParts,
        };

        T[] Pick<T>(T[] values)
        {
            if (values.Length < positions.Length) return [];
            var picked = new T[used.Count];
            for (var i = 0; i < picked.Length; i++) picked[i] = values[used[i]];
            return picked;
        }
    }
}
