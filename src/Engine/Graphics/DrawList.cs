using System.Numerics;

namespace Korvex.Engine;

/// <summary>What one camera draws in a frame. It is kept and filled anew, so that nothing is allocated.</summary>
public sealed class DrawList
{
    private Matrix4x4[] _matrices = new Matrix4x4[256];

    /// <summary>Solid things, in any order.</summary>
    public List<DrawItem> Opaque { get; } = [];

    /// <summary>See-through things, from far to near once the list is complete.</summary>
    public List<(DrawItem Item, float Distance)> Transparent { get; } = [];

    public ReadOnlySpan<Matrix4x4> Matrices => _matrices.AsSpan(0, MatrixCount);

    public int MatrixCount { get; private set; }

    public void Clear()
    {
        Opaque.Clear();
        Transparent.Clear();
        MatrixCount = 0;
    }

    /// <summary>Room for matrices that the caller fills; the index of the first.</summary>
    public int Reserve(int count, out Span<Matrix4x4> room)
    {
        var first = MatrixCount;
        MatrixCount += count;
        if (MatrixCount > _matrices.Length) Array.Resize(ref _matrices, Math.Max(MatrixCount, _matrices.Length * 2));
        room = _matrices.AsSpan(first, count);
        return first;
    }

    public void Add(Mesh mesh, int part, Material material, PropertyBlock? block, in Matrix4x4 matrix, float distance)
    {
        var first = Reserve(1, out var room);
        room[0] = matrix;
        var item = new DrawItem(mesh, part, material, block, first, 1);
        if (material.Queue == DrawQueue.Transparent) Transparent.Add((item, distance));
        else Opaque.Add(item);
    }
}
