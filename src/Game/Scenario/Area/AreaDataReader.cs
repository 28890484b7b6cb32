/*
 * Answers whether the area's occupancy flags allow or block something at a world-space point,
 * circle or quadrilateral. Each query converts its shape to grid space with AreaData, has
 * AreaTraverser list the covered cells, except for a single point, and then tests the flags of
 * those cells. It never changes a flag. The queries differ in strictness: one shared flag is
 * enough, all given flags must be there, or the cell's value must match exactly.
 */
using System.Diagnostics;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Core.Scenario.Data;

/// <inheritdoc/>
public sealed class AreaDataReader(AreaTraverser areaTraverser, AreaData areaData) : IAreaDataReader
{
    private readonly AreaTraverser _areaTraverser = areaTraverser;
    private readonly AreaData _areaData = areaData;
    private readonly ExclusionCalculator<Cell> _exclusionCalculator = new();
    /// <summary>
    /// Scratch list for the exclusion queries, which clear it before filling it. Two such queries
    /// at the same time would mix their cells.
    /// </summary>
    private readonly List<Cell> _allPointsToExcludeCached = [];

    /// <summary>
    /// True when the circle covers at least one cell and none has a flag outside the given ones.
    /// With flags A and B, a cell with only A passes, but a cell with A and C fails the whole
    /// circle. A free cell fails too, unless flags is Free itself or includeFreeFlagAsSet is true.
    /// </summary>
    public bool AnyFlagSet(Vector3 position, float radius, AreaFlags flags, bool includeFreeFlagAsSet)
    {
        var cells = _areaTraverser.GetPointsInsideRadius(_areaData.ToDataCoordinateSpace(position).ToXz(), _areaData.ToDataRadius(position, radius));
        foreach (var cell in cells)
            if (!(includeFreeFlagAsSet && IsFree(cell)) && !_areaData.SharesDisabledFlagsWith(cell.X, cell.Y, flags))
                return false;
        return cells.Count > 0;
    }

    public bool AnySameFlagSet(Vector3 position, AreaFlags flags, bool includeFreeFlagAsSet) =>
        HasAny(CellAt(position), flags, includeFreeFlagAsSet);

    public bool AnySameFlagSet(Quadrilateral worldRect, AreaFlags flags, bool includeFreeFlagAsSet) =>
        HasAny(CellsOf(worldRect), flags, includeFreeFlagAsSet);

    public bool AnySameFlagsSet(Quadrilateral worldRect, Quadrilateral worldRectToExclude, AreaFlags flags, bool includeFreeFlagAsSet)
    {
        _allPointsToExcludeCached.Clear();
        _allPointsToExcludeCached.AddRange(CellsOf(worldRectToExclude));
        return HasAnyOutsideExcluded(worldRect, flags, includeFreeFlagAsSet);
    }

    public bool AnySameFlagsSet(
        Quadrilateral worldRect, List<Quadrilateral> worldRectsToExclude, AreaFlags flags, bool includeFreeFlagAsSet)
    {
        _allPointsToExcludeCached.Clear();
        // AddRange copies the cells of each rectangle before the next CellsOf call refills the
        // traverser's list.
        foreach (var excluded in worldRectsToExclude) _allPointsToExcludeCached.AddRange(CellsOf(excluded));
        return HasAnyOutsideExcluded(worldRect, flags, includeFreeFlagAsSet);
    }

    public bool FlagsEquals(Vector3 position, AreaFlags flags)
    {
        var cell = CellAt(position);
        return FlagsEquals(cell.X, cell.Y, flags);
    }

    /// <summary>
    /// Compares the whole value, so a cell with A and B does not equal A. A cell outside the grid
    /// equals only OutOfBounds.
    /// </summary>
    public bool FlagsEquals(int x, int y, AreaFlags flags) => _areaData.GetFlags(x, y) == flags;

    /// <summary>
    /// A rectangle that covers no cell gives true, unlike the circle query above.
    /// </summary>
    public bool FlagsEquals(Quadrilateral worldRect, AreaFlags flags)
    {
        foreach (var cell in CellsOf(worldRect))
            if (!FlagsEquals(cell.X, cell.Y, flags)) return false;
        return true;
    }

    public bool FlagsEquals(Quadrilateral worldRect, AreaFlags[] flags)
    {
        foreach (var cell in CellsOf(worldRect))
        {
            // The cell's combined value must be one of the entries: a cell with A and B matches
            // neither entry of [A, B], but matches an entry that combines them.
            if (Array.IndexOf(flags, _areaData.GetFlags(cell.X, cell.Y)) >= 0) continue;

            DrawMismatch(cell);
            return false;
        }

        return true;
    }

    /// <summary>
    /// Further flags on a cell do no harm here, in contrast to FlagsEquals.
    /// </summary>
    public bool HasFlags(Quadrilateral worldRect, AreaFlags flags)
    {
        foreach (var cell in CellsOf(worldRect))
            if (!_areaData.HasFlagsLocalCoordinates(cell.X, cell.Y, flags)) return false;
        return true;
    }

    public void DrawDebug()
    {
    }

    /// <summary>Draws a red ray on every cell that is not free, for one frame.</summary>
    [Conditional("DEBUG_AREA_FLAGS")]
    public void DrawDebugConditional()
    {
        // Calls to this method are compiled only where DEBUG_AREA_FLAGS is defined, so arguments
        // and results must not matter to the game.
        const float height = 5f;
        for (var z = 0; z < _areaData.Height; z++)
        {
            for (var x = 0; x < _areaData.Width; x++)
            {
                if (IsFree(new Cell(x, z))) continue;

                var center = WorldCenterOf(new Cell(x, z));
                DebugLines.Draw(center, center + Vectors.Up * height, Color.Red);
            }
        }
    }

    private void DrawMismatch(Cell cell)
    {
        const float height = 20f;
        var center = WorldCenterOf(cell);
        DebugLines.Draw(center, center + Vectors.Up * height, Color.Blue);
    }

    /// <summary>
    /// ToWorldCoordinateSpace gives the lowest corner, so half a cell is added. The transforms are
    /// cells per world unit: at 2 a cell is 0.5 wide and the offset is 0.25.
    /// </summary>
    private Vector3 WorldCenterOf(Cell cell) =>
        _areaData.ToWorldCoordinateSpace(cell.X, 0f, cell.Y) + new Vector3(0.5f / _areaData.XTransform, 0f, 0.5f / _areaData.ZTransform);

    // The traverser reuses one list for all rectangles, so copy the excluded cells before the next query.
    private bool HasAnyOutsideExcluded(Quadrilateral worldRect, AreaFlags flags, bool includeFreeFlagAsSet) =>
        HasAny(_exclusionCalculator.Exclude(CellsOf(worldRect), _allPointsToExcludeCached), flags, includeFreeFlagAsSet);

    private bool HasAny(List<Cell> cells, AreaFlags flags, bool includeFreeFlagAsSet)
    {
        foreach (var cell in cells)
            if (HasAny(cell, flags, includeFreeFlagAsSet)) return true;
        return false;
    }

    /// <summary>
    /// The second test is needed because HasAnySameFlagSet matches a free cell only when flags is
    /// Free itself.
    /// </summary>
    private bool HasAny(Cell cell, AreaFlags flags, bool includeFreeFlagAsSet) =>
        _areaData.HasAnySameFlagSet(cell.X, cell.Y, flags) || (includeFreeFlagAsSet && IsFree(cell));

    private bool IsFree(Cell cell) => _areaData.GetFlags(cell.X, cell.Y) == AreaFlags.Free;

    private Cell CellAt(Vector3 position)
    {
        // A cell starts at its whole-number coordinate, so the fraction is cut, not rounded: grid
        // position (2.9, 4.2) lies in cell (2, 4). World z becomes the cell's Y.
        var place = _areaData.ToDataCoordinateSpace(position);
        return new Cell((int)place.X, (int)place.Z);
    }

    private List<Cell> CellsOf(in Quadrilateral worldRect) => _areaTraverser.GetPointsInRect(_areaData.ToDataCoordinateSpace(worldRect));
}
