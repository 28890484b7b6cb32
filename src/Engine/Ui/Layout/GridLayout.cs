/*
 * Derives a column count, then measures and places the children that LayoutGroup.Measure collected
 * in Placed. The count is either authored or derived from the available width, so the row count is
 * reliable only once the width is set. Place handles one axis per call, using the child's index
 * for its column or row.
 */
using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>Arranges children in equal cells, row by row from the top left.</summary>
public sealed class GridLayout : LayoutGroup
{
    [Authored] private Vector2 _cellSize = new(100, 100);
    [Authored] private Vector2 _spacing;
    [Authored("_constraintCount")] private int _columns;

    public Vector2 CellSize
    {
        get => _cellSize;
        set => Set(ref _cellSize, value);
    }

    public Vector2 Spacing
    {
        get => _spacing;
        set => Set(ref _spacing, value);
    }

    /// <summary>
    /// A row of n cells has n - 1 gaps, so one spacing is added before dividing: width 320, cell
    /// 100 and spacing 10 give 330 / 110 = 3. The small tolerance keeps a column that fits exactly.
    /// </summary>
    private int FittingColumns => _columns > 0
        ? _columns
        : Math.Max(1, (int)MathF.Floor((AvailableSize(0) + _spacing.X + 0.001f) / MathF.Max(0.001f, _cellSize.X + _spacing.X)));

    protected override float PreferredContentSize(int axis)
    {
        if (Placed.Count == 0) return 0;
        // Without a fixed column count, the preferred width is the current width.
        if (axis == 0) return _columns > 0 ? Extent(Math.Min(_columns, Placed.Count), 0) : AvailableSize(0);
        // Rounds up: 7 children in 3 columns need (7 + 2) / 3 = 3 rows.
        return Extent((Placed.Count + FittingColumns - 1) / FittingColumns, 1);
    }

    protected override void Place(int axis)
    {
        var columns = FittingColumns;
        var lines = axis == 0 ? Math.Min(columns, Placed.Count) : (Placed.Count + columns - 1) / columns;
        // Negative when the cells exceed the space, so centred content then overflows on both
        // sides.
        var start = (AvailableSize(axis) - Extent(lines, axis)) * AlignmentAlong(axis);
        var step = Along(_cellSize + _spacing, axis);
        for (var i = 0; i < Placed.Count; i++)
            PlaceChild(Placed[i], axis, start + step * (axis == 0 ? i % columns : i / columns), Along(_cellSize, axis));
    }

    private float Extent(int cells, int axis) => cells * Along(_cellSize, axis) + Math.Max(0, cells - 1) * Along(_spacing, axis);
}
