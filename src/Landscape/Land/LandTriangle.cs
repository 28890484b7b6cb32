/*
 * Maps barycentric weights within half a grid cell to positions and normals, and reads distance
 * fields at its corners. The methods share the corner order of Corner: X weighs corner 0, Y corner
 * 1 and Z corner 2. Weights from TryFindContour therefore fit PointAt and NormalAt directly.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>One of the two triangles of a terrain cell. Points in it are barycentric coordinates.</summary>
internal readonly record struct LandTriangle(int Column, int Row, bool IsLowerHalf)
{
    /// <summary>
    /// Corners 0 and 1 span the diagonal shared by both halves. For cell (4, 7), corner 2 is (5, 7)
    /// in the lower half and (4, 8) in the upper.
    /// </summary>
    public (int Column, int Row) Corner(int corner) => corner switch
    {
        0 => (Column, Row),
        1 => (Column + 1, Row + 1),
        _ => IsLowerHalf ? (Column + 1, Row) : (Column, Row + 1),
    };

    public Vector3 Read(LandField field)
    {
        var (column, row) = Corner(2);
        return new Vector3(field[Column, Row], field[Column + 1, Row + 1], field[column, row]);
    }

    public Vector3 PointAt(HeightGrid ground, Vector3 weights)
    {
        var (column, row) = Corner(2);
        return ground.PointAt(Column, Row) * weights.X + ground.PointAt(Column + 1, Row + 1) * weights.Y
            + ground.PointAt(column, row) * weights.Z;
    }

    public Vector3 NormalAt(HeightGrid ground, Vector3 weights)
    {
        var (column, row) = Corner(2);
        return Vectors.Normalize(
            ground.NormalAt(Column, Row) * weights.X + ground.NormalAt(Column + 1, Row + 1) * weights.Y
            + ground.NormalAt(column, row) * weights.Z);
    }

    /// <summary>The normalized horizontal gradient of a distance field.</summary>
    public Vector3 GradientOf(LandField field)
    {
        var values = Read(field);
        // Each difference runs along one cell side, never the diagonal. Normalizing drops the cell
        // size, which presumes square cells.
        return Vectors.Normalize(IsLowerHalf
            ? new Vector3(values.Z - values.X, 0f, values.Y - values.Z)
            : new Vector3(values.Y - values.Z, 0f, values.Z - values.X));
    }

    /// <summary>Finds the segment in which a contour of a distance field crosses the triangle, if it does.</summary>
    public bool TryFindContour(LandField field, float at, out Vector3 from, out Vector3 to)
    {
        var values = Read(field) - new Vector3(at);
        from = to = default;
        // Zero counts as positive, so a corner exactly on the contour still gives two crossings or
        // none.
        if (values.X >= 0f == values.Y >= 0f && values.X >= 0f == values.Z >= 0f) return false;

        var found = 0;
        for (var i = 0; i < 3; i++)
        {
            var next = (i + 1) % 3;
            if (values[i] >= 0f == values[next] >= 0f) continue;

            var crossing = Vector3.Zero;
            // The signs differ here, so the divisor cannot be zero. Values 3 and -1 give weights
            // 0.25 and 0.75, which interpolate to 0.
            crossing[next] = values[i] / (values[i] - values[next]);
            crossing[i] = 1f - crossing[next];
            (from, to) = (to, crossing);
            found++;
        }

        return found == 2;
    }
}
