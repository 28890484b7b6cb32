using System.Numerics;
using System.Runtime.CompilerServices;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>
/// Covers the ground with surfaces that end along exact lines. Every piece is cut out of the ground's own triangles, so
/// whatever stands on the ground stands on what is drawn. Cells that are nearly planar merge into larger blocks.
/// </summary>
/// <param name="water">The distance that the shader gets as its first detail.</param>
/// <param name="second">Its second detail: the distance to the lawn for grass, to the middle of the street for asphalt.</param>
internal sealed class LandMesher(HeightGrid ground, LandField water, LandField second, MeshBuffer target)
{
    // The methods marked for optimization do their work once, while a scene loads. The runtime would begin to optimize
    // them only when all is over.

    // A triangle that is cut by every limit twice has no more corners than this.
    private const int MostCorners = 16;

    private const int LargestBlock = 32;
    private const float HeightTolerance = 0.06f;

    // The shaders ignore how large a distance is beyond this.
    private const float DetailReach = 4f;

    private readonly List<Block> _blocks = [];
    private readonly List<int> _perimeter = [];
    private int[] _shared = [];
    private bool[] _isBlockCorner = [];

    /// <summary>Covers what lies within all limits, at a height above the ground.</summary>
    public void Cover(LandPaint paint, float lift, params ReadOnlySpan<LandLimit> limits) => Cover(new Look(paint, lift, null), limits);

    /// <summary>As the other, but level: the face of still water.</summary>
    public void CoverLevel(LandPaint paint, float height, params ReadOnlySpan<LandLimit> limits) => Cover(new Look(paint, 0f, height), limits);

    /// <summary>
    /// Stands a band along the line where a distance has a value. It looks to where the distance grows, or the other
    /// way; its foot and its top are heights above the ground.
    /// </summary>
    public void Wall(
        LandPaint paint, LandField field, float at, bool looksOutward, float foot, float top,
        params ReadOnlySpan<LandLimit> limits) => Follow(field, at, limits, (triangle, from, to) =>
            StandBand(paint, triangle, field, looksOutward, foot, top, from, to));

    /// <summary>Hangs falling water along the rim of a lower one. It counts the metres fallen, and those across.</summary>
    public void Curtain(LandPaint paint, LandField lower, float foot, float top, params ReadOnlySpan<LandLimit> limits) =>
        Follow(lower, 0f, limits, (triangle, from, to) => HangBand(paint, triangle, lower, foot, top, from, to));

    private void Cover(in Look look, ReadOnlySpan<LandLimit> limits)
    {
        if (_shared.Length == 0)
        {
            _shared = new int[(ground.Columns + 1) * (ground.Rows + 1)];
            _isBlockCorner = new bool[_shared.Length];
        }

        Array.Fill(_shared, -1);
        Array.Clear(_isBlockCorner);
        _blocks.Clear();
        for (var row = 0; row < ground.Rows; row += LargestBlock)
        {
            for (var column = 0; column < ground.Columns; column += LargestBlock)
                Subdivide(look, new Block(column, row, LargestBlock), limits);
        }

        foreach (var block in _blocks)
        {
            if (block.Size == 1) CoverCell(look, block.Column, block.Row, limits);
            else CoverBlock(look, block);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Subdivide(in Look look, Block block, ReadOnlySpan<LandLimit> limits)
    {
        var (column, row, size) = block;
        if (column >= ground.Columns || row >= ground.Rows) return;
        if (size == 1 && !Touches(column, row, limits, out _)) return;
        if (size > 1 && !CanMerge(look, block, limits))
        {
            var half = size / 2;
            for (var i = 0; i < 4; i++)
                Subdivide(look, new Block(column + i % 2 * half, row + i / 2 * half, half), limits);
            return;
        }

        _blocks.Add(block);
        for (var i = 0; i < 4; i++)
            _isBlockCorner[IndexOf(column + i % 2 * size, row + i / 2 * size)] = true;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private bool CanMerge(in Look look, Block block, ReadOnlySpan<LandLimit> limits)
    {
        var (left, bottom, size) = block;
        var (right, top) = (left + size, bottom + size);
        if (right > ground.Columns || top > ground.Rows) return false;

        Vector3 a = ValuesAt(left, bottom), b = ValuesAt(right, bottom), c = ValuesAt(left, top), d = ValuesAt(right, top);

        // How far two triangles can lie from the bilinear patch through the corners.
        var twist = Vector3.Abs(a + d - b - c) / 4f;
        var least = Vector3.Min(Vector3.Min(a, b), Vector3.Min(c, d));
        var most = Vector3.Max(Vector3.Max(a, b), Vector3.Max(c, d));
        for (var row = bottom; row <= top; row++)
        {
            var share = (row - bottom) / (float)size;
            var (from, to) = (Vector3.Lerp(a, c, share), Vector3.Lerp(b, d, share));
            for (var column = left; column <= right; column++)
            {
                foreach (var limit in limits)
                {
                    if (limit.Field[column, row] < limit.Min || limit.Field[column, row] > limit.Max) return false;
                }

                var values = ValuesAt(column, row);
                var error = Vector3.Abs(values - Vector3.Lerp(from, to, (column - left) / (float)size)) + twist;
                if (look.Level == null && error.X > HeightTolerance) return false;
                if (MathF.Min(values.Y, least.Y) < DetailReach && error.Y > DetailTolerance(values.Y)) return false;

                var isSecondIgnored = MathF.Min(values.Z, least.Z) > DetailReach || MathF.Max(values.Z, most.Z) < -DetailReach;
                if (!isSecondIgnored && error.Z > DetailTolerance(values.Z)) return false;
            }
        }

        return true;
    }

    private static float DetailTolerance(float distance) => 0.15f + 0.15f * MathF.Abs(distance);

    private Vector3 ValuesAt(int column, int row) => new(ground[column, row], water[column, row], second[column, row]);

    private int IndexOf(int column, int row) => row * (ground.Columns + 1) + column;

    // The fan includes the corners of smaller neighbours, or cracks would open between the blocks.
    private void CoverBlock(in Look look, Block block)
    {
        var (column, row, size) = block;
        _perimeter.Clear();
        var (dx, dz) = (1, 0);
        for (var side = 0; side < 4; side++)
        {
            for (var i = 0; i < size; i++, column += dx, row += dz)
            {
                if (_isBlockCorner[IndexOf(column, row)]) _perimeter.Add(SharedCorner(look, column, row));
            }

            (dx, dz) = (-dz, dx);
        }

        if (_perimeter.Count == 4)
        {
            target.AddQuad(_perimeter[0], _perimeter[1], _perimeter[2], _perimeter[3]);
            return;
        }

        var centre = SharedCorner(look, column + size / 2, row + size / 2);
        for (var i = 0; i < _perimeter.Count; i++)
            target.AddTriangle(centre, _perimeter[i], _perimeter[(i + 1) % _perimeter.Count]);
    }

    private void Follow(LandField field, float at, ReadOnlySpan<LandLimit> limits, Action<LandTriangle, Vector3, Vector3> build)
    {
        Span<Vector3> corners = stackalloc Vector3[MostCorners];
        for (var row = 0; row < ground.Rows; row++)
        {
            for (var column = 0; column < ground.Columns; column++)
            {
                for (var half = 0; half < 2; half++)
                {
                    var triangle = new LandTriangle(column, row, half == 0);
                    if (!triangle.TryCrossLine(field, at, out corners[0], out corners[1])) continue;

                    var count = Clip(corners, 2, triangle, limits, isClosed: false);
                    if (count == 2) build(triangle, corners[0], corners[1]);
                }
            }
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static bool Touches(int column, int row, ReadOnlySpan<LandLimit> limits, out bool isWhole)
    {
        isWhole = true;
        foreach (var limit in limits)
        {
            float a = limit.Field[column, row], b = limit.Field[column + 1, row];
            float c = limit.Field[column, row + 1], d = limit.Field[column + 1, row + 1];
            var least = MathF.Min(MathF.Min(a, b), MathF.Min(c, d));
            var most = MathF.Max(MathF.Max(a, b), MathF.Max(c, d));
            if (most <= limit.Min || least >= limit.Max) return false;
            isWhole &= least >= limit.Min && most <= limit.Max;
        }

        return true;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void CoverCell(in Look look, int column, int row, ReadOnlySpan<LandLimit> limits)
    {
        Touches(column, row, limits, out var isWhole);
        Span<Vector3> corners = stackalloc Vector3[MostCorners];
        for (var half = 0; half < 2; half++)
        {
            var triangle = new LandTriangle(column, row, half == 0);
            if (isWhole)
            {
                target.AddTriangle(SharedCorner(look, triangle, 0), SharedCorner(look, triangle, 1), SharedCorner(look, triangle, 2));
                continue;
            }

            (corners[0], corners[1], corners[2]) = (Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ);
            var count = Clip(corners, 3, triangle, limits, isClosed: true);
            if (count < 3) continue;

            var first = AddCorner(look, triangle, corners[0]);
            var last = AddCorner(look, triangle, corners[1]);
            for (var i = 2; i < count; i++)
            {
                var next = AddCorner(look, triangle, corners[i]);
                target.AddTriangle(first, last, next);
                last = next;
            }
        }
    }

    // Corners are weights of the triangle's own three. What lies outside a limit is cut off.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static int Clip(
        Span<Vector3> corners, int count, in LandTriangle triangle, ReadOnlySpan<LandLimit> limits, bool isClosed)
    {
        foreach (var limit in limits)
        {
            var values = triangle.Read(limit.Field);
            count = CutOff(corners, count, values - new Vector3(limit.Min), isClosed);
            count = CutOff(corners, count, new Vector3(limit.Max) - values, isClosed);
        }

        return count;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static int CutOff(Span<Vector3> corners, int count, Vector3 inside, bool isClosed)
    {
        Span<Vector3> kept = stackalloc Vector3[MostCorners];
        var length = 0;
        for (var i = 0; i < count; i++)
        {
            var here = Vector3.Dot(corners[i], inside);
            if (here >= 0f) kept[length++] = corners[i];
            if (!isClosed && i == count - 1) break;

            var next = corners[(i + 1) % count];
            var there = Vector3.Dot(next, inside);
            if (here >= 0f != there >= 0f) kept[length++] = Vector3.Lerp(corners[i], next, here / (here - there));
        }

        kept[..length].CopyTo(corners);
        return length;
    }

    private int SharedCorner(in Look look, in LandTriangle triangle, int corner)
    {
        var (column, row) = triangle.Corner(corner);
        return SharedCorner(look, column, row);
    }

    private int SharedCorner(in Look look, int column, int row)
    {
        ref var shared = ref _shared[IndexOf(column, row)];
        if (shared < 0)
            shared = AddCorner(look, ground.PointAt(column, row), ground.NormalAt(column, row), new(water[column, row], second[column, row]));
        return shared;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private int AddCorner(in Look look, in LandTriangle triangle, Vector3 weights) => AddCorner(
        look, triangle.PointAt(ground, weights), triangle.NormalAt(ground, weights),
        new(Vector3.Dot(triangle.Read(water), weights), Vector3.Dot(triangle.Read(second), weights)));

    private int AddCorner(in Look look, Vector3 place, Vector3 normal, Vector2 details) => target.Add(
        place with { Y = look.Level ?? place.Y + look.Lift }, look.Level == null ? normal : Vectors.Up,
        look.Paint.Color, (float)look.Paint.Material, details);

    private void HangBand(
        LandPaint paint, in LandTriangle triangle, LandField lower, float foot, float top, Vector3 from, Vector3 to)
    {
        const int Pieces = 5;
        const float Reach = 1.3f;
        var outward = triangle.SlopeOf(lower) * -1f;
        var across = Vector3.Cross(Vectors.Up, outward);
        var a = triangle.PointAt(ground, from);
        var b = triangle.PointAt(ground, to);
        for (var i = 0; i < Pieces; i++)
            target.AddQuad(Corner(a, i + 1), Corner(b, i + 1), Corner(b, i), Corner(a, i));

        // What falls flies on a little.
        int Corner(Vector3 place, int piece)
        {
            var share = piece / (float)Pieces;
            var fallen = (top - foot) * share;
            return target.Add(
                (place + outward * Reach * MathF.Sqrt(share)) with { Y = top - fallen }, Vectors.Normalize(outward + Vectors.Up * (1.2f - share)),
                paint.Color, (float)paint.Material, new Vector2(fallen, Vector3.Dot(place, across)));
        }
    }

    private void StandBand(
        LandPaint paint, in LandTriangle triangle, LandField field, bool looksOutward, float foot, float top,
        Vector3 from, Vector3 to)
    {
        var normal = triangle.SlopeOf(field) * (looksOutward ? 1f : -1f);
        var a = triangle.PointAt(ground, from);
        var b = triangle.PointAt(ground, to);
        target.AddQuad(Corner(a, foot), Corner(b, foot), Corner(b, top), Corner(a, top));

        int Corner(Vector3 place, float height) =>
            target.Add(place + Vectors.Up * height, normal, paint.Color, (float)paint.Material);
    }

    private readonly record struct Look(LandPaint Paint, float Lift, float? Level);

    /// <summary>A square of cells; its size is a power of two.</summary>
    private readonly record struct Block(int Column, int Row, int Size);
}
