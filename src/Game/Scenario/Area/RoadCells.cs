using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.Core.Scenario.Services;

/// <summary>
/// Reference-counts the roads and junctions on each cell, so that a cell loses its <see cref="AreaFlags.Road"/> flag exactly when
/// the last of them goes. A road's shape cannot be used to find its cells again: it shifts whenever one of its junctions changes.
/// </summary>
internal sealed class RoadCells(AreaDataWriter writer)
{
    private readonly Dictionary<Cell, int> _counts = [];
    private readonly List<Cell> _freed = [];

    /// <summary>Marks the cells of one shape. Pass the same list to <see cref="Remove"/> later.</summary>
    public void Add(List<Cell> cells)
    {
        foreach (var cell in cells) _counts[cell] = _counts.GetValueOrDefault(cell) + 1;
        writer.SetFlags(cells, AreaFlags.Road);
    }

    public void Remove(List<Cell> cells)
    {
        _freed.Clear();
        foreach (var cell in cells)
        {
            if (--_counts[cell] > 0) continue;

            _counts.Remove(cell);
            _freed.Add(cell);
        }

        writer.RemoveFlags(_freed, AreaFlags.Road);
    }
}
