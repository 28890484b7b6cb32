using System.Numerics;
using Korvex.Engine.Physics;

namespace Korvex.Engine.Terrain;

/// <summary>
/// A height field of square cells with two triangles each. Lookups, raycasts and meshes all use this triangulation, so objects
/// placed on the terrain touch the rendered surface.
/// </summary>
public sealed class HeightGrid
{
    // Adjacent cells may compute slightly different heights along their shared edge.
    private const float EdgeTolerance = 0.001f;

    private readonly float[] _heights;
    private float _lowest;
    private float _highest;
    private bool _rangeIsOutdated = true;

    /// <param name="corner">The corner with the smallest x and z.</param>
    /// <param name="columns">Cells along x; there is one more height sample than cells.</param>
    /// <param name="rows">Cells along z; there is one more height sample than cells.</param>
    public HeightGrid(Vector2 corner, float cellSize, int columns, int rows)
    {
        Corner = corner;
        CellSize = cellSize;
        Columns = columns;
        Rows = rows;
        _heights = new float[(columns + 1) * (rows + 1)];
    }

    public Vector2 Corner { get; }
    public float CellSize { get; }
    public int Columns { get; }
    public int Rows { get; }
    public Rect Area => new(Corner.X, Corner.Y, Columns * CellSize, Rows * CellSize);

    public float Lowest
    {
        get
        {
            FindRange();
            return _lowest;
        }
    }

    public float Highest
    {
        get
        {
            FindRange();
            return _highest;
        }
    }

    public float this[int column, int row]
    {
        get => _heights[row * (Columns + 1) + column];
        set
        {
            _heights[row * (Columns + 1) + column] = value;
            _rangeIsOutdated = true;
        }
    }

    /// <summary>The position of a grid vertex.</summary>
    public Vector3 PointAt(int column, int row) =>
        new(Corner.X + column * CellSize, this[column, row], Corner.Y + row * CellSize);

    /// <summary>The interpolated height at a point, clamped to the grid's edges.</summary>
    public float HeightAt(float x, float z)
    {
        var u = Math.Clamp((x - Corner.X) / CellSize, 0f, Columns);
        var v = Math.Clamp((z - Corner.Y) / CellSize, 0f, Rows);
        var column = Math.Min((int)u, Columns - 1);
        var row = Math.Min((int)v, Rows - 1);
        return HeightIn(column, row, u - column, v - row);
    }

    /// <summary>The smooth normal at a grid vertex.</summary>
    public Vector3 NormalAt(int column, int row)
    {
        int left = Math.Max(column - 1, 0), right = Math.Min(column + 1, Columns);
        int below = Math.Max(row - 1, 0), above = Math.Min(row + 1, Rows);
        return Vector3.Normalize(new Vector3(
            (this[left, row] - this[right, row]) / (right - left),
            CellSize,
            (this[column, below] - this[column, above]) / (above - below)));
    }

    /// <summary>
    /// Finds a ray's first hit from above; rays from below pass through. The ray is clipped in world space, so that adjacent
    /// tiles compute identical boundaries and no ray slips between them.
    /// </summary>
    /// <param name="tile">The tile's corner in world space, like the ray. The contact is in tile space.</param>
    /// <param name="hole">Cells to skip because a finer grid replaces them.</param>
    internal bool Cast(
        Vector3 tile, Vector3 origin, Vector3 direction, float limit, CellRange hole, out Contact contact)
    {
        contact = default;
        float start = 0f, end = limit;
        var area = Area;
        if (!Clip(origin.X, direction.X, tile.X + area.XMin, tile.X + area.XMax, ref start, ref end)
            || !Clip(origin.Z, direction.Z, tile.Z + area.YMin, tile.Z + area.YMax, ref start, ref end)
            || !Clip(origin.Y, direction.Y, tile.Y + Lowest - CellSize, tile.Y + Highest + CellSize, ref start, ref end))
            return false;

        origin -= tile;

        // From here on, positions are in cells.
        var walk = new GridWalk(
            (new Vector2(origin.X, origin.Z) - Corner) / CellSize,
            new Vector2(direction.X, direction.Z) / CellSize, start, end, Columns, Rows);
        do
        {
            if (hole.Contains(walk.Column, walk.Row)
                || !IntersectCell(walk, origin.Y, direction.Y, out var t, out var isLowerHalf))
                continue;

            contact = new Contact(t, origin + direction * t, NormalIn(walk.Column, walk.Row, isLowerHalf));
            return true;
        }
        while (walk.Next());

        return false;
    }

    /// <summary>Sweeps a shape against the terrain triangles within its bounds.</summary>
    internal bool Intersects(in MovingShape shape, Vector3 offset, CellRange hole, ref Contact contact)
    {
        var end = shape.Start + shape.Movement;
        var min = Vector3.Min(shape.Start, end) - shape.Extents - offset;
        var max = Vector3.Max(shape.Start, end) + shape.Extents - offset;
        var found = false;
        var cells = CellsAround(min, max);
        for (var row = cells.FirstRow; row < cells.EndRow; row++)
        {
            for (var column = cells.FirstColumn; column < cells.EndColumn; column++)
            {
                if (hole.Contains(column, row) || !OverlapsHeightRange(column, row, min.Y, max.Y)) continue;

                var a = PointAt(column, row) + offset;
                var b = PointAt(column + 1, row) + offset;
                var c = PointAt(column + 1, row + 1) + offset;
                var d = PointAt(column, row + 1) + offset;
                found |= KeepNearer(shape, new TriangleSupport(a, c, b), found, ref contact);
                found |= KeepNearer(shape, new TriangleSupport(a, d, c), found, ref contact);
            }
        }

        return found;
    }

    private static bool KeepNearer(in MovingShape shape, in TriangleSupport triangle, bool found, ref Contact contact)
    {
        if (!shape.Intersects(triangle, Quaternion.Identity, Vector3.Zero, out var touch)
            || (found && touch.Fraction >= contact.Fraction))
            return false;
        contact = touch;
        return true;
    }

    private static bool Clip(float origin, float direction, float min, float max, ref float start, ref float end)
    {
        if (direction == 0f) return origin >= min && origin <= max;

        var first = (min - origin) / direction;
        var second = (max - origin) / direction;
        start = MathF.Max(start, MathF.Min(first, second));
        end = MathF.Min(end, MathF.Max(first, second));
        return start <= end;
    }

    // The cell's diagonal runs from its first to its last corner; u and v go from 0 to 1.
    private float HeightIn(int column, int row, float u, float v)
    {
        var first = this[column, row];
        var last = this[column + 1, row + 1];
        if (u >= v)
        {
            var corner = this[column + 1, row];
            return first + (corner - first) * u + (last - corner) * v;
        }
        else
        {
            var corner = this[column, row + 1];
            return first + (corner - first) * v + (last - corner) * u;
        }
    }

    private Vector3 NormalIn(int column, int row, bool isLowerHalf)
    {
        var first = this[column, row];
        var last = this[column + 1, row + 1];
        var corner = isLowerHalf ? this[column + 1, row] : this[column, row + 1];
        return Vector3.Normalize(isLowerHalf
            ? new Vector3(first - corner, CellSize, corner - last)
            : new Vector3(corner - last, CellSize, first - corner));
    }

    // Within a triangle the ray's height above the terrain is linear, so a sign change between the ends means a hit.
    private bool IntersectCell(in GridWalk walk, float originY, float directionY, out float t, out bool isLowerHalf)
    {
        var from = walk.Enter;
        var above = originY + directionY * from - HeightAlong(walk, from, out isLowerHalf);
        var diagonal = walk.Diagonal;
        if (diagonal > from && diagonal < walk.Exit)
        {
            if (Crosses(walk, originY, directionY, ref from, ref above, diagonal, out t)) return true;
            isLowerHalf = !isLowerHalf;
        }

        return Crosses(walk, originY, directionY, ref from, ref above, walk.Exit, out t);
    }

    private bool Crosses(
        in GridWalk walk, float originY, float directionY, ref float from, ref float above, float to, out float t)
    {
        var next = originY + directionY * to - HeightAlong(walk, to, out _);
        t = above <= 0f ? from : from + (to - from) * (above / (above - next));
        var crosses = above >= -EdgeTolerance && next <= 0f && above > next;
        (from, above) = (to, next);
        return crosses;
    }

    private float HeightAlong(in GridWalk walk, float t, out bool isLowerHalf)
    {
        var uv = walk.InCell(t);
        isLowerHalf = uv.X >= uv.Y;
        return HeightIn(walk.Column, walk.Row, uv.X, uv.Y);
    }

    private CellRange CellsAround(Vector3 min, Vector3 max) => new(
        Math.Clamp((int)MathF.Floor((min.X - Corner.X) / CellSize), 0, Columns),
        Math.Clamp((int)MathF.Floor((min.Z - Corner.Y) / CellSize), 0, Rows),
        Math.Clamp((int)MathF.Floor((max.X - Corner.X) / CellSize) + 1, 0, Columns),
        Math.Clamp((int)MathF.Floor((max.Z - Corner.Y) / CellSize) + 1, 0, Rows));

    private bool OverlapsHeightRange(int column, int row, float min, float max)
    {
        float a = this[column, row], b = this[column + 1, row], c = this[column, row + 1], d = this[column + 1, row + 1];
        return MathF.Max(MathF.Max(a, b), MathF.Max(c, d)) >= min && MathF.Min(MathF.Min(a, b), MathF.Min(c, d)) <= max;
    }

    private void FindRange()
    {
        if (!_rangeIsOutdated) return;

        _rangeIsOutdated = false;
        _lowest = float.MaxValue;
        _highest = float.MinValue;
        foreach (var height in _heights)
        {
            _lowest = MathF.Min(_lowest, height);
            _highest = MathF.Max(_highest, height);
        }
    }
}
