using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>
/// What one camera or pass draws. The list is reused every frame without allocating. Placements, tints and ids are parallel
/// arrays, of which each item references a range. Items that are added directly count as moving.
/// </summary>
public sealed class DrawList
{
    private static readonly Comparison<(DrawItem Item, float Distance)> _farFirst =
        static (a, b) => b.Distance.CompareTo(a.Distance);

    private Matrix4x4[] _placements = new Matrix4x4[256];
    private Vector4[] _tints = new Vector4[256];
    private int[] _ids = new int[256];

    /// <summary>In no particular order.</summary>
    public List<DrawItem> Opaque { get; } = [];

    /// <summary>Sorted back to front once the list is complete.</summary>
    public List<(DrawItem Item, float Distance)> Transparent { get; } = [];

    public ReadOnlySpan<Matrix4x4> Placements => _placements.AsSpan(0, PlacementCount);

    /// <summary>Colours mixed over the instances; alpha is the strength.</summary>
    public ReadOnlySpan<Vector4> Tints => _tints.AsSpan(0, PlacementCount);

    /// <summary>The instances' ids in the <see cref="DrawnWorld"/>; -1 for those added directly.</summary>
    public ReadOnlySpan<int> Ids => _ids.AsSpan(0, PlacementCount);

    public int PlacementCount { get; private set; }

    public void Clear()
    {
        Opaque.Clear();
        Transparent.Clear();
        PlacementCount = 0;
    }

    /// <summary>Whether the list contains an object of the <see cref="DrawnWorld"/>.</summary>
    public bool Shows(int id) => Ids.Contains(id);

    /// <summary>Adds an instance that is not part of the world, such as a canvas or a ribbon.</summary>
    public void Add(Mesh mesh, int part, Material material, PropertyBlock? block, in Matrix4x4 placement, float distance) =>
        Add(mesh, part, material, block, new ReadOnlySpan<Matrix4x4>(in placement), distance);

    /// <summary>Adds several instances as one item.</summary>
    public void Add(Mesh mesh, int part, Material material, PropertyBlock? block, ReadOnlySpan<Matrix4x4> placements, float distance)
    {
        var (first, count) = (PlacementCount, placements.Length);
        Reserve(count);
        placements.CopyTo(_placements.AsSpan(first));
        _tints.AsSpan(first, count).Clear();
        _ids.AsSpan(first, count).Fill(-1);
        PlacementCount += count;
        var item = new DrawItem(mesh, part, material, block, first, count, IsMoving: true);
        if (material.Queue == DrawQueue.Transparent) Transparent.Add((item, distance));
        else Opaque.Add(item);
    }

    /// <summary>Adds transparent instances as one item; the caller fills in their placements and tints.</summary>
    public void AddMany(Mesh mesh, Material material, int count, float distance, out Span<Matrix4x4> placements, out Span<Vector4> tints)
    {
        Reserve(count);
        placements = _placements.AsSpan(PlacementCount, count);
        tints = _tints.AsSpan(PlacementCount, count);
        _ids.AsSpan(PlacementCount, count).Fill(-1);
        Transparent.Add((new DrawItem(mesh, 0, material, null, PlacementCount, count, IsMoving: true), distance));
        PlacementCount += count;
    }

    /// <summary>Draws an instance elsewhere than it is.</summary>
    internal void Place(int index, in Matrix4x4 placement) => _placements[index] = placement;

    /// <summary>Appends the visible instances of a cell.</summary>
    internal void Take(DrawCell cell, in Frustum frustum, Vector3 eye, float detailFactor)
    {
        Reserve(cell.Count);
        foreach (ref readonly var instance in cell.Instances)
        {
            if (!frustum.Intersects(instance.Bounds)) continue;
            if (instance.Detail is { } detail && !detail.Shows(eye, detailFactor)) continue;
            _placements[PlacementCount] = instance.Placement;
            _tints[PlacementCount] = instance.Tint;
            _ids[PlacementCount++] = instance.Id;
        }
    }

    /// <summary>Copies consecutive instances of another list's item as an item of their own.</summary>
    internal void Take(DrawList from, in DrawItem item, int first, int count, float distance = 0)
    {
        Reserve(count);
        from._placements.AsSpan(first, count).CopyTo(_placements.AsSpan(PlacementCount));
        from._tints.AsSpan(first, count).CopyTo(_tints.AsSpan(PlacementCount));
        from._ids.AsSpan(first, count).CopyTo(_ids.AsSpan(PlacementCount));
        var copy = item with { First = PlacementCount, Count = count };
        PlacementCount += count;
        if (item.Material.Queue == DrawQueue.Transparent) Transparent.Add((copy, distance));
        else Opaque.Add(copy);
    }

    /// <summary>Turns the instances appended since <paramref name="first"/> into items.</summary>
    internal void Close(DrawBatch batch, int first, Vector3 eye)
    {
        var count = PlacementCount - first;
        if (count == 0) return;
        var kind = batch.Kind;
        var item = new DrawItem(kind.Mesh, kind.Part, kind.Material, kind.Block, first, count, batch.IsMoving);
        if (kind.Material.Queue != DrawQueue.Transparent)
        {
            Opaque.Add(item);
            return;
        }

        var center = batch.MeshBounds.Center;
        for (var i = first; i < PlacementCount; i++)
            Transparent.Add((item with { First = i, Count = 1 }, Vector3.Distance(eye, Vector3.Transform(center, _placements[i]))));
    }

    internal void Sort() => Transparent.Sort(_farFirst);

    private void Reserve(int count)
    {
        var wanted = PlacementCount + count;
        GrowingArray.Reserve(ref _placements, wanted);
        GrowingArray.Reserve(ref _tints, wanted);
        GrowingArray.Reserve(ref _ids, wanted);
    }
}
