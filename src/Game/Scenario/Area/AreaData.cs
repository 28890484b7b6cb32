using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>
/// The buildable area as a grid of occupancy flags. In grid space, cell (i, j) starts at (i, j) and is one unit wide. The
/// first column starts at the world rectangle's left edge, the last one at its right edge.
/// </summary>
public sealed class AreaData
{
    // With fewer cells the grid could not reach from edge to edge.
    private const int MinCells = 2;

    private readonly AreaFlags[,] _flags;

    public AreaData(int width, int height, Rect worldMappings)
    {
        (Width, Height, WorldMappings) = (width, height, worldMappings);
        _flags = new AreaFlags[height, width];
        XTransform = (width - 1) / worldMappings.Width;
        ZTransform = (height - 1) / worldMappings.Height;
    }

    public int Height { get; }

    public int Width { get; }

    /// <summary>The grid's bounds in world space; the rectangle's y is world z.</summary>
    public Rect WorldMappings { get; }

    /// <summary>Cells per world unit.</summary>
    public float XTransform { get; }

    /// <inheritdoc cref="XTransform"/>
    public float ZTransform { get; }

    /// <param name="area">In world space; the rectangle's y is world z.</param>
    /// <param name="unitsPerCell">Cell size; the cell count is rounded down.</param>
    public static AreaData Over(Rect area, float unitsPerCell) => new(
        Math.Max((int)(area.Width / unitsPerCell), MinCells), Math.Max((int)(area.Height / unitsPerCell), MinCells), area);

    public Vector3 ToDataCoordinateSpace(Vector3 position) =>
        Quadrilateral.Normalize(position, WorldMappings.X, WorldMappings.Y, XTransform, ZTransform);

    public Quadrilateral ToDataCoordinateSpace(Quadrilateral source) =>
        source.Normalize(WorldMappings.X, WorldMappings.Y, XTransform, ZTransform);

    /// <summary>Converts a world-space length to grid space, measured along z.</summary>
    public float ToDataRadius(Vector3 position, float radius) => MathF.Abs(
        ToDataCoordinateSpace(position + new Vector3(0f, 0f, radius)).Z - ToDataCoordinateSpace(position).Z);

    /// <summary>The corner of a cell where its x and z are lowest.</summary>
    public Vector3 ToWorldCoordinateSpace(int x, float y, int z) =>
        new(x / XTransform + WorldMappings.X, y, z / ZTransform + WorldMappings.Y);

    public bool Contains(int x, int y) => x >= 0 && y >= 0 && x < Width && y < Height;

    public AreaFlags GetFlags(int x, int y) => Contains(x, y) ? _flags[y, x] : AreaFlags.OutOfBounds;

    public void SetFlags(int x, int y, AreaFlags flags)
    {
        if (Contains(x, y)) _flags[y, x] |= flags;
    }

    public void RemoveFlags(int x, int y, AreaFlags flags)
    {
        if (Contains(x, y)) _flags[y, x] &= ~flags;
    }

    /// <summary>Whether the cell has every one of the flags.</summary>
    public bool HasFlagsLocalCoordinates(int x, int y, AreaFlags flags) => (GetFlags(x, y) & flags) == flags;

    /// <summary>
    /// Whether the cell has no flags other than these. A free cell matches only when the free flag is requested.
    /// </summary>
    public bool SharesDisabledFlagsWith(int x, int y, AreaFlags flags)
    {
        var cell = GetFlags(x, y);
        return cell == AreaFlags.Free ? flags == AreaFlags.Free : (cell & ~flags) == 0;
    }

    /// <summary>Whether the cell has any of the flags. A free cell matches only when the free flag is requested.</summary>
    public bool HasAnySameFlagSet(int x, int y, AreaFlags flags)
    {
        var cell = GetFlags(x, y);
        return cell == AreaFlags.Free ? flags == AreaFlags.Free : (cell & flags) != 0;
    }
}
