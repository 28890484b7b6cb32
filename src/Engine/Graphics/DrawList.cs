using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>
/// What one camera draws in a frame. It is kept and filled anew, so that nothing is allocated. Placements, tints and
/// numbers of the things stand in arrays of the same order; an item names its stretch of them.
/// </summary>
public sealed class DrawList
{
    private static readonly Comparison<(DrawItem Item, float Distance)> _farFirst =
        static (a, b) => b.Distance.CompareTo(a.Distance);

    private Matrix4x4[] _placements = new Matrix4x4[256];
    private Vector4[] _tints = new Vector4[256];
    private int[] _ids = new int[256];

    /// <summary>Solid things, in any order.</summary>
    public List<DrawItem> Opaque { get; } = [];

    /// <summary>See-through things, from far to near once the list is complete.</summary>
    public List<(DrawItem Item, float Distance)> Transparent { get; } = [];

    public ReadOnlySpan<Matrix4x4> Placements => _placements.AsSpan(0, PlacementCount);

    /// <summary>Colours laid over the things; the alpha is the strength.</summary>
    public ReadOnlySpan<Vector4> Tints => _tints.AsSpan(0, PlacementCount);

    /// <summary>The things' numbers in the <see cref="DrawnWorld"/>; -1 for what was added to this list alone.</summary>
    public ReadOnlySpan<int> Ids => _ids.AsSpan(0, PlacementCount);

    public int PlacementCount { get; private set; }

    public void Clear()
    {
        Opaque.Clear();
        Transparent.Clear();
        PlacementCount = 0;
    }

    /// <summary>Whether the camera draws a thing of the <see cref="DrawnWorld"/>.</summary>
    public bool Shows(int id) => Ids.Contains(id);

    /// <summary>Adds a single thing that does not stand in the world, such as a canvas or a ribbon.</summary>
    public void Add(Mesh mesh, int part, Material material, PropertyBlock? block, in Matrix4x4 placement, float distance) =>
        Add(mesh, part, material, block, new ReadOnlySpan<Matrix4x4>(in placement), distance);

    /// <summary>The same thing in several places, as one item.</summary>
    public void Add(Mesh mesh, int part, Material material, PropertyBlock? block, ReadOnlySpan<Matrix4x4> placements, float distance)
    {
        var (first, count) = (PlacementCount, placements.Length);
        Reserve(count);
        placements.CopyTo(_placements.AsSpan(first));
        _tints.AsSpan(first, count).Clear();
        _ids.AsSpan(first, count).Fill(-1);
        PlacementCount += count;
        var item = new DrawItem(mesh, part, material, block, first, count);
        if (material.Queue == DrawQueue.Transparent) Transparent.Add((item, distance));
        else Opaque.Add(item);
    }

    /// <summary>Adds many equal see-through things as one item; the caller fills their places and colours.</summary>
    public void AddMany(Mesh mesh, Material material, int count, float distance, out Span<Matrix4x4> placements, out Span<Vector4> tints)
    {
        Reserve(count);
        placements = _placements.AsSpan(PlacementCount, count);
        tints = _tints.AsSpan(PlacementCount, count);
        _ids.AsSpan(PlacementCount, count).Fill(-1);
        Transparent.Add((new DrawItem(mesh, 0, material, null, PlacementCount, count), distance));
        PlacementCount += count;
    }

    internal void Take(DrawCell cell, Vector3 eye, float detailFactor)
    {
        Reserve(cell.Count);
        var details = cell.Details;
        if (details.IsEmpty)
        {
            cell.Placements.CopyTo(_placements.AsSpan(PlacementCount));
            cell.Tints.CopyTo(_tints.AsSpan(PlacementCount));
            cell.Ids.CopyTo(_ids.AsSpan(PlacementCount));
            PlacementCount += cell.Count;
            return;
        }

        for (var i = 0; i < cell.Count; i++)
        {
            if (details[i] is { } detail && !detail.Shows(eye, detailFactor)) continue;
            (_placements[PlacementCount], _tints[PlacementCount], _ids[PlacementCount]) =
                (cell.Placements[i], cell.Tints[i], cell.Ids[i]);
            PlacementCount++;
        }
    }

    /// <summary>Makes items of the placements taken since the first.</summary>
    internal void Close(in DrawKind kind, int first, Vector3 eye)
    {
        var count = PlacementCount - first;
        if (count == 0) return;
        if (kind.Material.Queue != DrawQueue.Transparent)
        {
            Opaque.Add(new DrawItem(kind.Mesh, kind.Part, kind.Material, kind.Block, first, count));
            return;
        }

        var center = kind.Mesh.Bounds.Center;
        for (var i = first; i < PlacementCount; i++)
            Transparent.Add((new DrawItem(kind.Mesh, kind.Part, kind.Material, kind.Block, i, 1),
                Vector3.Distance(eye, Vector3.Transform(center, _placements[i]))));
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
