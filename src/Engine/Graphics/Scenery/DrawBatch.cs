using System.Numerics;
using Korvex.Engine.Terrain;

namespace Korvex.Engine.Graphics;

/// <summary>The static or the moving instances of one kind, in a grid of cells.</summary>
internal sealed class DrawBatch(DrawKind kind, bool isMoving)
{
    private const float CellSize = 64;

    private readonly Dictionary<(int, int), DrawCell> _cells = [];
    private readonly List<DrawCell> _filled = [];
    private readonly bool _liesOnGround = TerrainHeightMap.IsReadBy(kind.Material.Shader);
    private int _stamp = kind.Stamp;

    public DrawKind Kind { get; } = kind;

    public bool IsMoving => isMoving;

    public int Count { get; private set; }

    public Bounds MeshBounds { get; private set; } = kind.Bounds ?? kind.Mesh.Bounds;

    /// <summary>The cells that are not empty.</summary>
    public List<DrawCell> Cells => _filled;

    public Bounds BoundsAt(in Matrix4x4 placement) =>
        _liesOnGround ? TerrainHeightMap.OnGround(MeshBounds.Transformed(placement)) : MeshBounds.Transformed(placement);

    public DrawCell CellAt(in Matrix4x4 placement)
    {
        var square = ((int)MathF.Floor(placement.M41 / CellSize), (int)MathF.Floor(placement.M43 / CellSize));
        if (_cells.TryGetValue(square, out var cell)) return cell;
        return _cells[square] = new DrawCell();
    }

    /// <summary>True once after the mesh, the material or the property block was changed in place.</summary>
    public bool PollChange()
    {
        var stamp = Kind.Stamp;
        if (stamp == _stamp) return false;
        _stamp = stamp;
        MeshBounds = Kind.Bounds ?? Kind.Mesh.Bounds;
        return true;
    }

    public void Added(DrawCell cell)
    {
        Count++;
        if (cell.Count == 1) _filled.Add(cell);
    }

    public void Removed(DrawCell cell)
    {
        Count--;
        if (cell.Count == 0) _filled.Remove(cell);
    }
}
