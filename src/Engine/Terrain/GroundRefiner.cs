using System.Numerics;
using System.Runtime.CompilerServices;

namespace Korvex.Engine.Terrain;

/// <summary>
/// Adds a finer height grid to part of the tiles: the authored heights are interpolated smoothly and then deformed by curves. At
/// the rim of the refined area it blends into the unchanged coarse grid.
/// </summary>
public sealed class GroundRefiner
{
    // The width of the blend from the fine grid to the coarse one, in coarse cells.
    private const float RimCells = 1f;

    private readonly List<(Vector3 Corner, TerrainData Data)> _tiles = [];
    private readonly int _partsPerCell;

    /// <param name="partsPerCell">The number of subdivisions along each side of an authored cell.</param>
    public GroundRefiner(int partsPerCell) => _partsPerCell = partsPerCell;

    public void Add(Vector3 corner, TerrainData data) => _tiles.Add((corner, data));

    /// <summary>Refines every authored cell that an area touches, and one more on each side for the rim.</summary>
    public void Refine(Rect area, IReadOnlyList<GroundCurve> curves)
    {
        foreach (var (corner, data) in _tiles)
            Refine(corner, data, WithRim(area, corner, data.Heights.CellSize), curves);
    }

    private static Rect WithRim(Rect area, Vector3 corner, float cell)
    {
        var origin = new Vector2(corner.X, corner.Z);
        var min = (area.Min - origin) / cell;
        var max = (area.Max - origin) / cell;
        return Rect.FromMinMax(
            origin + new Vector2(MathF.Floor(min.X) - 1f, MathF.Floor(min.Y) - 1f) * cell,
            origin + new Vector2(MathF.Ceiling(max.X) + 1f, MathF.Ceiling(max.Y) + 1f) * cell);
    }

    private void Refine(Vector3 corner, TerrainData data, Rect area, IReadOnlyList<GroundCurve> curves)
    {
        var size = data.Heights.CellSize;
        var cells = new CellRange(
            Cell(area.XMin - corner.X), Cell(area.YMin - corner.Z), Cell(area.XMax - corner.X), Cell(area.YMax - corner.Z));
        if (cells.Columns <= 0 || cells.Rows <= 0)
        {
            data.SetDetail(CellRange.None, null);
            return;
        }

        var detail = new HeightGrid(
            new Vector2(cells.FirstColumn, cells.FirstRow) * size,
            size / _partsPerCell, cells.Columns * _partsPerCell, cells.Rows * _partsPerCell);

        // Splines build their samples lazily, which is not thread-safe, so force that now.
        foreach (var curve in curves)
            _ = curve.Line.Length;
        var reaches = curves.Select(static curve => curve.FindReach()).ToArray();

        // All refined rows of an authored row use the same four smooth rows. The margin covers rounding at the first and last one.
        var firstSmooth = cells.FirstRow - 2;
        var smooth = new float[cells.Rows + 6][];
        ParallelLoop.Run(smooth.Length, i => smooth[i] = SmoothRow(corner, data, firstSmooth + i, detail));
        ParallelLoop.Run(detail.Rows + 1, row =>
        {
            var v = detail.PointAt(0, row).Z / size;
            var authored = Math.Min((int)v, TerrainData.Cells - 1);
            var four = smooth.AsSpan(authored - 1 - firstSmooth, 4);
            for (var column = 0; column <= detail.Columns; column++)
            {
                var height = Cubic(four[0][column], four[1][column], four[2][column], four[3][column], v - authored);
                detail[column, row] = Shape(corner, data, detail.PointAt(column, row), height, area, curves, reaches) - corner.Y;
            }
        });
        data.SetDetail(cells, detail);

        int Cell(float distance) => Math.Clamp((int)MathF.Round(distance / size), 0, TerrainData.Cells);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static float Shape(
        Vector3 corner, TerrainData data, Vector3 local, float height, Rect area, IReadOnlyList<GroundCurve> curves, Rect?[] reaches)
    {
        var position = local + corner;
        var toRim = MathF.Min(
            MathF.Min(position.X - area.XMin, area.XMax - position.X), MathF.Min(position.Z - area.YMin, area.YMax - position.Z));
        if (toRim <= 0f) return Coarse();

        position.Y = height;
        var point = new Vector2(position.X, position.Z);
        for (var i = 0; i < reaches.Length; i++)
        {
            if (reaches[i] is not { } reach || reach.Contains(point)) position.Y = curves[i].Apply(position);
        }

        var rim = data.Heights.CellSize * RimCells;
        return toRim >= rim ? position.Y : Floats.Lerp(Coarse(), position.Y, toRim / rim);

        float Coarse() => corner.Y + data.Heights.HeightAt(local.X, local.Z);
    }

    /// <summary>
    /// Interpolates an authored row at every refined column. Interpolating four such rows along z gives the bicubic height.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private float[] SmoothRow(Vector3 corner, TerrainData data, int row, HeightGrid detail)
    {
        var heights = new float[detail.Columns + 1];
        for (var i = 0; i < heights.Length; i++)
        {
            var u = (detail.Corner.X + i * detail.CellSize) / data.Heights.CellSize;
            var column = Math.Min((int)u, TerrainData.Cells - 1);
            heights[i] = Cubic(
                HeightOf(corner, data, column - 1, row), HeightOf(corner, data, column, row),
                HeightOf(corner, data, column + 1, row), HeightOf(corner, data, column + 2, row), u - column);
        }

        return heights;
    }

    private static float Cubic(float before, float a, float b, float after, float t) =>
        a + 0.5f * t * (b - before + t * (2f * before - 5f * a + 4f * b - after + t * (3f * (a - b) + after - before)));

    // Beyond the tile's edge, sample the neighbouring tile, or clamp if there is none.
    private float HeightOf(Vector3 corner, TerrainData data, int column, int row)
    {
        if (column is >= 0 and <= TerrainData.Cells && row is >= 0 and <= TerrainData.Cells)
            return corner.Y + data.Heights[column, row];

        var size = data.Heights.CellSize;
        var x = corner.X + column * size;
        var z = corner.Z + row * size;
        foreach (var (other, neighbour) in _tiles)
        {
            if (x >= other.X && z >= other.Z && x <= other.X + neighbour.Size.X && z <= other.Z + neighbour.Size.Z)
                return other.Y + neighbour.Heights.HeightAt(x - other.X, z - other.Z);
        }

        return corner.Y + data.Heights[Math.Clamp(column, 0, TerrainData.Cells), Math.Clamp(row, 0, TerrainData.Cells)];
    }
}
