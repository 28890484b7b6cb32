using System.Numerics;
using Korvex.Engine.Terrain;

namespace Korvex.Engine.Graphics;

/// <summary>All things of one kind, sorted by the square of the ground on which they stand.</summary>
internal sealed class DrawBatch(DrawKind kind)
{
    public const float CellSize = 64;

    private readonly Dictionary<(int, int), DrawCell> _cells = [];
    private readonly List<DrawCell> _filled = [];
    private readonly bool _liesOnGround = GroundPicture.IsReadBy(kind.Material.Shader);

    public DrawKind Kind { get; } = kind;

    public int Count { get; private set; }

    /// <summary>Only squares on which something stands.</summary>
    public List<DrawCell> Cells => _filled;

    public static (int X, int Z) SquareOf(in Matrix4x4 placement) =>
        ((int)MathF.Floor(placement.M41 / CellSize), (int)MathF.Floor(placement.M43 / CellSize));

    public Bounds BoundsOf(DrawCell cell, in Bounds mesh) =>
        _liesOnGround ? GroundPicture.OnGround(cell.BoundsFor(mesh)) : cell.BoundsFor(mesh);

    public DrawCell CellFor((int, int) square)
    {
        if (_cells.TryGetValue(square, out var cell)) return cell;
        return _cells[square] = new DrawCell();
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
