using System.Numerics;
using System.Runtime.CompilerServices;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>
/// Covers the ground with surfaces that end along exact lines. Every piece is cut out of the ground's own triangles, so
/// whatever stands on the ground stands on what is drawn.
/// </summary>
internal sealed class LandMesher(HeightGrid ground, LandField water, LandField street, MeshBuffer target)
{
    // The methods marked for optimization do their work once, while a scene loads. The runtime would begin to optimize
    // them only when all is over.

    // A triangle that is cut by every limit twice has no more corners than this.
    private const int MostCorners = 16;

    private int[] _shared = [];

    /// <summary>Covers what lies within all limits, at a height above the ground.</summary>
    public void Cover(LandPaint paint, float lift, params ReadOnlySpan<LandLimit> limits) =>
        CoverInRows(paint, lift, Vector3.Zero, limits);

    /// <summary>As <see cref="Cover"/>, for a surface that counts rows instead of its distance to the water.</summary>
    /// <param name="across">A metre across the rows, in rows.</param>
    public void CoverInRows(LandPaint paint, float lift, Vector3 across, params ReadOnlySpan<LandLimit> limits)
    {
        ForgetCorners();
        var look = new Look(paint, lift, null, across);
        for (var row = 0; row < ground.Rows; row++)
        {
            for (var column = 0; column < ground.Columns; column++)
                CoverCell(look, column, row, limits);
        }
    }

    /// <summary>As <see cref="Cover"/>, but level: the face of still water.</summary>
    public void CoverLevel(LandPaint paint, float height, params ReadOnlySpan<LandLimit> limits)
    {
        ForgetCorners();
        var look = new Look(paint, 0f, height, Vector3.Zero);
        for (var row = 0; row < ground.Rows; row++)
        {
            for (var column = 0; column < ground.Columns; column++)
                CoverCell(look, column, row, limits);
        }
    }

    /// <summary>
    /// Stands a band along the line where a distance has a value. It looks to where the distance grows, or the other
    /// way; its foot and its top are heights above the ground.
    /// </summary>
    public void Wall(
        LandPaint paint, LandField field, float at, bool looksOutward, float foot, float top,
        params ReadOnlySpan<LandLimit> limits) => Wall(paint, field, at, looksOutward, _ => foot, top, limits);

    /// <summary>As the other, with a foot that depends on the distance to the water: the side of an arched bridge.</summary>
    public void Wall(
        LandPaint paint, LandField field, float at, bool looksOutward, Func<float, float> footAt, float top,
        params ReadOnlySpan<LandLimit> limits) => Follow(field, at, limits, (triangle, from, to) =>
            StandBand(paint, triangle, field, looksOutward, footAt, top, from, to));

    /// <summary>Hangs falling water along the rim of a lower one. It counts the metres fallen, and those across.</summary>
    public void Curtain(LandPaint paint, LandField lower, float foot, float top, params ReadOnlySpan<LandLimit> limits) =>
        Follow(lower, 0f, limits, (triangle, from, to) => HangBand(paint, triangle, lower, foot, top, from, to));

    // Only surfaces share corners; what only stands up needs no list of them.
    private void ForgetCorners()
    {
        if (_shared.Length == 0) _shared = new int[(ground.Columns + 1) * (ground.Rows + 1)];
        Array.Fill(_shared, -1);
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
    private void CoverCell(in Look look, int column, int row, ReadOnlySpan<LandLimit> limits)
    {
        var isWhole = true;
        foreach (var limit in limits)
        {
            float a = limit.Field[column, row], b = limit.Field[column + 1, row];
            float c = limit.Field[column, row + 1], d = limit.Field[column + 1, row + 1];
            var least = MathF.Min(MathF.Min(a, b), MathF.Min(c, d));
            var most = MathF.Max(MathF.Max(a, b), MathF.Max(c, d));
            if (most <= limit.Min || least >= limit.Max) return;
            isWhole &= least >= limit.Min && most <= limit.Max;
        }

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
        ref var shared = ref _shared[row * (ground.Columns + 1) + column];
        if (shared < 0)
            shared = AddCorner(look, triangle, corner == 0 ? Vector3.UnitX : corner == 1 ? Vector3.UnitY : Vector3.UnitZ);
        return shared;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private int AddCorner(in Look look, in LandTriangle triangle, Vector3 weights)
    {
        var place = triangle.PointAt(ground, weights);
        place.Y = look.Level ?? place.Y + look.Lift;
        var normal = look.Level == null ? triangle.NormalAt(ground, weights) : Vectors.Up;
        return target.Add(place, normal, look.Paint.Color, (float)look.Paint.Material, DetailsAt(look, place, triangle, weights));
    }

    private Vector2 DetailsAt(in Look look, Vector3 place, in LandTriangle triangle, Vector3 weights) => new(
        look.Across == Vector3.Zero ? Vector3.Dot(triangle.Read(water), weights) : Vector3.Dot(look.Across, place),
        Vector3.Dot(triangle.Read(street), weights));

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
        LandPaint paint, in LandTriangle triangle, LandField field, bool looksOutward, Func<float, float> footAt, float top,
        Vector3 from, Vector3 to)
    {
        var normal = triangle.SlopeOf(field) * (looksOutward ? 1f : -1f);
        var a = triangle.PointAt(ground, from);
        var b = triangle.PointAt(ground, to);
        var toWater = triangle.Read(water);
        target.AddQuad(
            Corner(a, footAt(Vector3.Dot(toWater, from))), Corner(b, footAt(Vector3.Dot(toWater, to))), Corner(b, top), Corner(a, top));

        int Corner(Vector3 place, float height) =>
            target.Add(place + Vectors.Up * height, normal, paint.Color, (float)paint.Material);
    }

    private readonly record struct Look(LandPaint Paint, float Lift, float? Level, Vector3 Across);
}
