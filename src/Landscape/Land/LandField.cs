using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>
/// A distance field, sampled at the vertices of a grid and interpolated linearly. Land surfaces are clipped along its contours.
/// </summary>
internal sealed class LandField
{
    private readonly float[] _values;
    private readonly int _width;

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
    }

    public float this[int column, int row] => _values[row * _width + column];
}

/// <summary>Restricts a surface to where a distance field is between two values.</summary>
internal readonly record struct LandLimit(LandField Field, float Min, float Max)
{
    private const float Open = 10_000f;

    public static LandLimit Below(LandField field, float max) => new(field, -Open, max);

    public static LandLimit Above(LandField field, float min) => new(field, min, Open);
}
