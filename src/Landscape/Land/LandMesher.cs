/*
 * Turns a height grid into two kinds of geometry: surfaces that fill the area within distance
 * limits, and strips that follow a contour. A surface takes two passes over reused scratch arrays:
 * the first splits the grid into square blocks and marks their corners, the second writes the
 * triangles, because a block must know its neighbours' corners to join them without gaps. Strips
 * look for the contour in the cells, clip what they find and pass the segments to a callback.
 * Surfaces and walls append vertices to the mesh buffer as they go, while a waterfall first
 * gathers its whole rim.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>
/// Builds land surfaces by clipping the terrain's own triangles along distance field contours, so the mesh matches height
/// queries. Nearly planar cells are merged into larger blocks.
/// </summary>
/// <param name="water">The distance passed to the shader as the first detail value.</param>
/// <param name="second">The second detail value: the distance to the lawn for grass, or to the street's centre for asphalt.</param>
internal sealed class LandMesher(HeightGrid ground, LandField water, LandField second, MeshBuffer target)
{
    // These methods run once, during a scene load. Tiered compilation would optimize too late, so the hot ones use
    // AggressiveOptimization.

    // The maximum vertex count of a triangle that is clipped twice by every limit.
    private const int MaxClippedVertices = 16;

    /// <summary>
    /// Matches the fields' own blocks, so one test can rule out a whole block. It must be a power
    /// of two, as Subdivide halves it down to 1.
    /// </summary>
    private const int MaxBlockSize = LandField.BlockSize;
    private const float HeightTolerance = 0.06f;

    // The shaders treat all distances beyond this alike.
    private const float MaxDetailDistance = 4f;

    private readonly List<Block> _blocks = [];
    private readonly List<int> _perimeter = [];
    /// <summary>
    /// The mesh buffer's index for each grid vertex, or -1 while the current surface has not used
    /// it.
    /// </summary>
    private int[] _shared = [];
    /// <summary>
    /// True where a block of the current surface has a corner, so a larger neighbour must place a
    /// vertex there too.
    /// </summary>
    private bool[] _isBlockCorner = [];

    /// <summary>Covers the area within all limits, at an offset above the terrain.</summary>
    public void Cover(LandPaint paint, float lift, params ReadOnlySpan<LandLimit> limits) => Cover(new Surface(paint, lift, null), limits);

    /// <summary>Covers the area within all limits at a fixed height, as for still water.</summary>
    public void CoverLevel(LandPaint paint, float height, params ReadOnlySpan<LandLimit> limits) => Cover(new Surface(paint, 0f, height), limits);

    /// <summary>
    /// Builds a vertical wall along a contour of a distance field. It faces along the gradient or against it; foot and top are
    /// heights above the terrain.
    /// </summary>
    public void Wall(
        LandPaint paint, LandField field, float at, bool facesOutward, float foot, float top,
        params ReadOnlySpan<LandLimit> limits) => TraceContour(field, at, limits, (triangle, from, to) =>
            AddWallQuad(paint, triangle, field, facesOutward, foot, top, from, to));

    /// <summary>Builds a waterfall along the rim of a lower body of water.</summary>
    public void Waterfall(LandPaint paint, LandField lower, float foot, float top, params ReadOnlySpan<LandLimit> limits)
    {
        // Pairs of segment ends in grid order, not in order along the rim.
        var rim = new List<Vector3>();
        var outward = Vector3.Zero;
        TraceContour(lower, 0f, limits, (triangle, from, to) =>
        {
            rim.Add(triangle.PointAt(ground, from));
            rim.Add(triangle.PointAt(ground, to));
            // The sum of the reversed gradients points, on average, to where the field's values
            // fall. It is not normalized here.
            outward -= triangle.GradientOf(lower);
        });
        if (rim.Count > 0) new LandWaterfall(rim, outward, paint, target).Build(foot, top);
    }

    private void Cover(in Surface surface, ReadOnlySpan<LandLimit> limits)
    {
        if (_shared.Length == 0)
        {
            _shared = new int[(ground.Columns + 1) * (ground.Rows + 1)];
            _isBlockCorner = new bool[_shared.Length];
        }

        // A vertex carries its surface's paint and height, so an index from an earlier surface
        // must not be reused.
        Array.Fill(_shared, -1);
        Array.Clear(_isBlockCorner);
        _blocks.Clear();
        for (var row = 0; row < ground.Rows; row += MaxBlockSize)
        {
            for (var column = 0; column < ground.Columns; column += MaxBlockSize)
            {
                if (!IsExcluded(column, row, limits)) Subdivide(surface, new Block(column, row, MaxBlockSize), limits);
            }
        }

        // This must wait until all blocks are known, as a large block also needs the corners of
        // neighbours that come after it.
        foreach (var block in _blocks)
        {
            if (block.Size == 1) CoverCell(surface, block.Column, block.Row, limits);
            else CoverBlock(surface, block);
        }
    }

    /// <summary>
    /// Splits a block into quarters until it can be drawn in one piece or is a single cell, then
    /// records it. Blocks that stick out of the grid fail CanMerge, so they shrink until the
    /// outside parts can be dropped.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Subdivide(in Surface surface, Block block, ReadOnlySpan<LandLimit> limits)
    {
        var (column, row, size) = block;
        if (column >= ground.Columns || row >= ground.Rows) return;
        if (size == 1 && !Touches(column, row, limits, out _)) return;
        if (size > 1 && !CanMerge(surface, block, limits))
        {
            var half = size / 2;
            for (var i = 0; i < 4; i++)
                Subdivide(surface, new Block(column + i % 2 * half, row + i / 2 * half, half), limits);
            return;
        }

        _blocks.Add(block);
        for (var i = 0; i < 4; i++)
            _isBlockCorner[IndexOf(column + i % 2 * size, row + i / 2 * size)] = true;
    }

    /// <summary>
    /// Compares every vertex of the block, borders included, with the bilinear patch through its
    /// corners. One vertex outside a limit or beyond a tolerance is enough to refuse, so a merged
    /// block needs no clipping.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private bool CanMerge(in Surface surface, Block block, ReadOnlySpan<LandLimit> limits)
    {
        var (left, bottom, size) = block;
        var (right, top) = (left + size, bottom + size);
        if (right > ground.Columns || top > ground.Rows) return false;

        // X is the height, Y the water distance and Z the second distance. For corner heights 0,
        // 0, 0 and 1 the patch is 0.25 high at its centre, but a diagonal is at 0 or 0.5 there.
        // The twist is then 0.25, too much for a surface that follows the terrain.
        Vector3 a = ValuesAt(left, bottom), b = ValuesAt(right, bottom), c = ValuesAt(left, top), d = ValuesAt(right, top);

        // The maximum deviation of two triangles from the bilinear patch through the corners.
        var twist = Vector3.Abs(a + d - b - c) / 4f;
        var min = Vector3.Min(Vector3.Min(a, b), Vector3.Min(c, d));
        var max = Vector3.Max(Vector3.Max(a, b), Vector3.Max(c, d));
        for (var row = bottom; row <= top; row++)
        {
            var fraction = (row - bottom) / (float)size;
            var (from, to) = (Vector3.Lerp(a, c, fraction), Vector3.Lerp(b, d, fraction));
            for (var column = left; column <= right; column++)
            {
                foreach (var limit in limits)
                {
                    if (limit.Field[column, row] < limit.Min || limit.Field[column, row] > limit.Max) return false;
                }

                var values = ValuesAt(column, row);
                var error = Vector3.Abs(values - Vector3.Lerp(from, to, (column - left) / (float)size)) + twist;
                if (surface.Level == null && error.X > HeightTolerance) return false;
                // A near corner counts even if this vertex is far away, since interpolation would
                // spread the corner's error across the block.
                if (MathF.Min(values.Y, min.Y) < MaxDetailDistance && error.Y > DetailTolerance(values.Y)) return false;

                // Unlike water, the second distance is also ignored deep on its negative side, if
                // this vertex and all four corners lie below -4.
                var isSecondIgnored = MathF.Min(values.Z, min.Z) > MaxDetailDistance || MathF.Max(values.Z, max.Z) < -MaxDetailDistance;
                if (!isSecondIgnored && error.Z > DetailTolerance(values.Z)) return false;
            }
        }

        return true;
    }

    /// <summary>
    /// Allows more error further from the contour: 0.15 on the line itself, 0.45 at a distance of
    /// 2.
    /// </summary>
    private static float DetailTolerance(float distance) => 0.15f + 0.15f * MathF.Abs(distance);

    private Vector3 ValuesAt(int column, int row) => new(ground[column, row], water[column, row], second[column, row]);

    private int IndexOf(int column, int row) => row * (ground.Columns + 1) + column;

    // The fan includes the vertices of smaller neighbours, or T-junctions would open cracks.
    private void CoverBlock(in Surface surface, Block block)
    {
        var (column, row, size) = block;
        _perimeter.Clear();
        var (dx, dz) = (1, 0);
        // Walks once round the block in the directions (1, 0), (0, 1), (-1, 0) and (0, -1). Each
        // side includes its start but not its end, so no corner is added twice. The walk ends
        // where it began, which the centre below relies on.
        for (var side = 0; side < 4; side++)
        {
            for (var i = 0; i < size; i++, column += dx, row += dz)
            {
                if (_isBlockCorner[IndexOf(column, row)]) _perimeter.Add(SharedCorner(surface, column, row));
            }

            (dx, dz) = (-dz, dx);
        }

        if (_perimeter.Count == 4)
        {
            target.AddQuad(_perimeter[0], _perimeter[1], _perimeter[2], _perimeter[3]);
            return;
        }

        // A merged block has a size of at least 2, so its centre is a grid vertex. A fan from a
        // corner instead would get flat triangles along a side with extra vertices.
        var centre = SharedCorner(surface, column + size / 2, row + size / 2);
        for (var i = 0; i < _perimeter.Count; i++)
            target.AddTriangle(centre, _perimeter[i], _perimeter[(i + 1) % _perimeter.Count]);
    }

    /// <summary>
    /// Finds the contour in each half of a cell, shortens it to the part within the limits and
    /// passes it on as two barycentric points of that triangle. Segments arrive row by row, not in
    /// order along the contour.
    /// </summary>
    private void TraceContour(LandField field, float at, ReadOnlySpan<LandLimit> limits, Action<LandTriangle, Vector3, Vector3> build)
    {
        Span<Vector3> corners = stackalloc Vector3[MaxClippedVertices];
        for (var row = 0; row < ground.Rows; row++)
        {
            for (var column = 0; column < ground.Columns; column++)
            {
                if (column % MaxBlockSize == 0 && (!field.HasContour(column, row, at) || IsExcluded(column, row, limits)))
                {
                    // The loop's own increment adds the missing 1 and lands on the next block's
                    // first column.
                    column += MaxBlockSize - 1;
                    continue;
                }

                for (var half = 0; half < 2; half++)
                {
                    var triangle = new LandTriangle(column, row, half == 0);
                    if (!triangle.TryFindContour(field, at, out corners[0], out corners[1])) continue;

                    var count = Clip(corners, 2, triangle, limits, isClosed: false);
                    if (count == 2) build(triangle, corners[0], corners[1]);
                }
            }
        }
    }

    private static bool IsExcluded(int column, int row, ReadOnlySpan<LandLimit> limits)
    {
        foreach (var limit in limits)
        {
            if (limit.ExcludesBlock(column, row)) return true;
        }

        return false;
    }

    /// <summary>
    /// Tests each limit on its own against the cell's four corner values; merely reaching a limit
    /// does not count. With limits of 0 and 4, the values 1, 2, 3, 5 touch without being whole, and
    /// -2, -1, 0, 0 do not touch. isWhole has a meaning only if the result is true.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static bool Touches(int column, int row, ReadOnlySpan<LandLimit> limits, out bool isWhole)
    {
        isWhole = true;
        foreach (var limit in limits)
        {
            float a = limit.Field[column, row], b = limit.Field[column + 1, row];
            float c = limit.Field[column, row + 1], d = limit.Field[column + 1, row + 1];
            var min = MathF.Min(MathF.Min(a, b), MathF.Min(c, d));
            var max = MathF.Max(MathF.Max(a, b), MathF.Max(c, d));
            if (max <= limit.Min || min >= limit.Max) return false;
            isWhole &= min >= limit.Min && max <= limit.Max;
        }

        return true;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void CoverCell(in Surface surface, int column, int row, ReadOnlySpan<LandLimit> limits)
    {
        Touches(column, row, limits, out var isWhole);
        Span<Vector3> corners = stackalloc Vector3[MaxClippedVertices];
        for (var half = 0; half < 2; half++)
        {
            var triangle = new LandTriangle(column, row, half == 0);
            if (isWhole)
            {
                target.AddTriangle(SharedCorner(surface, triangle, 0), SharedCorner(surface, triangle, 1), SharedCorner(surface, triangle, 2));
                continue;
            }

            (corners[0], corners[1], corners[2]) = (Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ);
            var count = Clip(corners, 3, triangle, limits, isClosed: true);
            // Even if the cell touches every limit, this half may lie outside one of them.
            if (count < 3) continue;

            var first = AddCorner(surface, triangle, corners[0]);
            var last = AddCorner(surface, triangle, corners[1]);
            // Clipping keeps the polygon convex and its winding unchanged, so a fan from the first
            // corner covers it. Five corners give three triangles.
            for (var i = 2; i < count; i++)
            {
                var next = AddCorner(surface, triangle, corners[i]);
                target.AddTriangle(first, last, next);
                last = next;
            }
        }
    }

    // Clips a polygon, given in barycentric coordinates, against all limits.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static int Clip(
        Span<Vector3> corners, int count, in LandTriangle triangle, ReadOnlySpan<LandLimit> limits, bool isClosed)
    {
        foreach (var limit in limits)
        {
            // The weights add up to 1, so subtracting a limit from all three values also subtracts
            // it from any interpolated value. Values of 1, 3 and 5 with a minimum of 2 become -1,
            // 1 and 3, and the negative part is cut off.
            var values = triangle.Read(limit.Field);
            // Each half plane adds at most one corner to a convex polygon, so a triangle with six
            // limits has up to 3 + 6 * 2 = 15, which fits the buffer.
            count = ClipHalfPlane(corners, count, values - new Vector3(limit.Min), isClosed);
            count = ClipHalfPlane(corners, count, new Vector3(limit.Max) - values, isClosed);
        }

        return count;
    }

    /// <summary>
    /// Keeps the part where the dot product with inside is at least 0, adding a point where an edge
    /// changes sign. The result overwrites corners, which needs room for more than count.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static int ClipHalfPlane(Span<Vector3> corners, int count, Vector3 inside, bool isClosed)
    {
        Span<Vector3> kept = stackalloc Vector3[MaxClippedVertices];
        var length = 0;
        for (var i = 0; i < count; i++)
        {
            var here = Vector3.Dot(corners[i], inside);
            if (here >= 0f) kept[length++] = corners[i];
            // An open line has no edge from its last point back to its first.
            if (!isClosed && i == count - 1) break;

            var next = corners[(i + 1) % count];
            var there = Vector3.Dot(next, inside);
            // The signs differ, so the divisor is not 0. With 1 here and -3 there, the crossing
            // lies at 1 / 4 of the edge.
            if (here >= 0f != there >= 0f) kept[length++] = Vector3.Lerp(corners[i], next, here / (here - there));
        }

        kept[..length].CopyTo(corners);
        return length;
    }

    private int SharedCorner(in Surface surface, in LandTriangle triangle, int corner)
    {
        var (column, row) = triangle.Corner(corner);
        return SharedCorner(surface, column, row);
    }

    private int SharedCorner(in Surface surface, int column, int row)
    {
        ref var shared = ref _shared[IndexOf(column, row)];
        if (shared < 0)
            shared = AddCorner(surface, ground.PointAt(column, row), ground.NormalAt(column, row), new(water[column, row], second[column, row]));
        return shared;
    }

    /// <summary>
    /// Clipped corners can lie anywhere in a cell, so they bypass the shared vertices and
    /// interpolate everything from their triangle.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private int AddCorner(in Surface surface, in LandTriangle triangle, Vector3 weights) => AddCorner(
        surface, triangle.PointAt(ground, weights), triangle.NormalAt(ground, weights),
        new(Vector3.Dot(triangle.Read(water), weights), Vector3.Dot(triangle.Read(second), weights)));

    /// <summary>
    /// A level replaces both the terrain's height and the lift: ground at 2 with a lift of 0.1
    /// gives 2.1, but a level of 1.5 gives 1.5.
    /// </summary>
    private int AddCorner(in Surface surface, Vector3 position, Vector3 normal, Vector2 details) => target.Add(
        position with { Y = surface.Level ?? position.Y + surface.Lift }, surface.Level == null ? normal : Vectors.Up,
        surface.Paint.Color, (float)surface.Paint.Material, details);

    private void AddWallQuad(
        LandPaint paint, in LandTriangle triangle, LandField field, bool facesOutward, float foot, float top,
        Vector3 from, Vector3 to)
    {
        // The gradient is one vector per triangle and the quad's vertices are its own, so each
        // quad is shaded flat.
        var normal = triangle.GradientOf(field) * (facesOutward ? 1f : -1f);
        var a = triangle.PointAt(ground, from);
        var b = triangle.PointAt(ground, to);
        target.AddQuad(Corner(a, foot), Corner(b, foot), Corner(b, top), Corner(a, top));

        int Corner(Vector3 position, float height) =>
            target.Add(position + Vectors.Up * height, normal, paint.Color, (float)paint.Material);
    }

    /// <summary>
    /// A null level means that the surface follows the terrain; otherwise the lift has no effect.
    /// </summary>
    private readonly record struct Surface(LandPaint Paint, float Lift, float? Level);

    /// <summary>A square of cells; its size is a power of two.</summary>
    private readonly record struct Block(int Column, int Row, int Size);
}
