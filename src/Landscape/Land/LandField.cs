using System.Numerics;
using System.Runtime.CompilerServices;
using Korvex.Engine;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>
/// A distance field, sampled at the vertices of a grid and interpolated linearly. Land surfaces are clipped along its contours.
/// </summary>
internal sealed class LandField
{
    /// <summary>The cells along each side of a block, whose range of values is known.</summary>
    public const int BlockSize = 32;

    private const int CoarseStep = 8;

    private readonly float[] _values;
    private readonly int _width;
    private readonly (float Min, float Max)[] _ranges;
    private readonly int _blockColumns;

    public LandField(HeightGrid grid, Func<Vector3, float> distanceAt)
        : this(grid, (column, row) => distanceAt(grid.PointAt(column, row)))
    {
    }

    public LandField(HeightGrid grid, Func<int, int, float> valueAt)
    {
        _width = grid.Columns + 1;
        _values = new float[_width * (grid.Rows + 1)];
        ParallelLoop.Run(grid.Rows + 1, row =>
        {
            for (var column = 0; column < _width; column++)
                _values[row * _width + column] = valueAt(column, row);
        });
        (_ranges, _blockColumns) = FindRanges(grid);
    }

    /// <summary>The minimum (union) of several fields on the same grid.</summary>
    public LandField(HeightGrid grid, IReadOnlyCollection<LandField> fields)
    {
        _width = grid.Columns + 1;
        _values = new float[_width * (grid.Rows + 1)];
        Array.Fill(_values, LandShape.Far);
        foreach (var field in fields)
        {
            for (var i = 0; i < _values.Length; i++)
                _values[i] = MathF.Min(_values[i], field._values[i]);
        }

        (_ranges, _blockColumns) = FindRanges(grid);
    }

    public float this[int column, int row] => _values[row * _width + column];

    /// <summary>
    /// A field of which only the contour at 0 is used. Away from it, one distance stands for a whole group of vertices.
    /// </summary>
    public static LandField OfContour(HeightGrid grid, Func<Vector3, float> distanceAt)
    {
        // From a group's middle to beyond the cells around it.
        var reach = (CoarseStep + 2) * grid.CellSize;
        var groups = new float[grid.Columns / CoarseStep + 1, grid.Rows / CoarseStep + 1];
        ParallelLoop.Run(groups.GetLength(1), row =>
        {
            for (var column = 0; column < groups.GetLength(0); column++)
                groups[column, row] = distanceAt(grid.PointAt(0, 0) + new Vector3(column + 0.5f, 0f, row + 0.5f) * CoarseStep * grid.CellSize);
        });
        return new LandField(grid, (column, row) =>
            groups[column / CoarseStep, row / CoarseStep] is var distance && MathF.Abs(distance) > reach ? distance : distanceAt(grid.PointAt(column, row)));
    }

    /// <summary>Whether a contour passes through the block that contains a cell.</summary>
    public bool HasContour(int column, int row, float at) => RangeAround(column, row) is var (min, max) && min < at && max >= at;

    /// <summary>The smallest and largest value of the block that contains a cell.</summary>
    public (float Min, float Max) RangeAround(int column, int row) => _ranges[row / BlockSize * _blockColumns + column / BlockSize];

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private ((float Min, float Max)[] Ranges, int Columns) FindRanges(HeightGrid grid)
    {
        var columns = (grid.Columns + BlockSize - 1) / BlockSize;
        var rows = (grid.Rows + BlockSize - 1) / BlockSize;
        var ranges = new (float Min, float Max)[columns * rows];
        for (var i = 0; i < ranges.Length; i++)
        {
            var (min, max) = (float.MaxValue, float.MinValue);
            var (left, bottom) = (i % columns * BlockSize, i / columns * BlockSize);
            var width = Math.Min(BlockSize, grid.Columns - left) + 1;
            for (var row = bottom; row <= Math.Min(bottom + BlockSize, grid.Rows); row++)
            {
                foreach (var value in _values.AsSpan(row * _width + left, width))
                {
                    if (value < min) min = value;
                    if (value > max) max = value;
                }
            }

            ranges[i] = (min, max);
        }

        return (ranges, columns);
    }
}

/// <summary>Restricts a surface to where a distance field is between two values.</summary>
internal readonly record struct LandLimit(LandField Field, float Min, float Max)
{
    private const float Open = 10_000f;

    public static LandLimit Below(LandField field, float max) => new(field, -Open, max);

    public static LandLimit Above(LandField field, float min) => new(field, min, Open);

    /// <summary>Whether no part of the block around a cell is within the limit.</summary>
    public bool ExcludesBlock(int column, int row)
    {
        var (min, max) = Field.RangeAround(column, row);
        return max < Min || min > Max;
    }
}
