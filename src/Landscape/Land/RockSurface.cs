using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>
/// Adds smooth surfaces through a grid of points. Large faces stay flat and narrow ones between them turn into bevels. What leaves the
/// land is cut off, and the cut shows solid rock.
/// </summary>
internal sealed class RockSurface(LandShape shape, LandPalette palette, HeightGrid ground, MeshBuffer target)
{
    private readonly LandPaint[] _layers = RockLayers.PaintsOf(palette);

    /// <param name="rows">Bottom up. The points of each run from left to right as seen from outside.</param>
    /// <param name="isClosed">The last point of each row is the first one again.</param>
    /// <param name="paintOf">The paint of the band above a row, at a column, at its lower or upper side.</param>
    public void Add(IReadOnlyList<Vector3[]> rows, bool isClosed, Func<int, int, bool, LandPaint> paintOf)
    {
        var normals = NormalsOf(rows, isClosed);
        var inside = DistancesInside(rows);
        var columns = rows[0].Length;
        var (lower, upper) = (new Corner[columns], new Corner[columns]);
        for (var band = 0; band + 1 < rows.Count; band++)
        {
            for (var column = 0; column < columns; column++)
            {
                lower[column] = At(band, column, isUpper: false);
                upper[column] = At(band, column, isUpper: true);
                if (column == 0) continue;

                AddTriangle(lower[column - 1], lower[column], upper[column]);
                AddTriangle(lower[column - 1], upper[column], upper[column - 1]);
            }
        }

        Corner At(int band, int column, bool isUpper)
        {
            var row = isUpper ? band + 1 : band;
            var corner = new Corner(rows[row][column], normals[row][column], paintOf(band, column, isUpper), inside[row][column], 0);
            return corner.Inside < 0f ? corner : corner with { Index = Add(corner) };
        }
    }

    // How far each point lies inside the edge; for points far from it only a lower bound, which spares most of the slow queries.
    private float[][] DistancesInside(IReadOnlyList<Vector3[]> rows)
    {
        var first = Array.ConvertAll(rows[0], point => -shape.ToEdge(point));
        return [.. rows.Select(row => row.Select((point, column) =>
        {
            var atLeast = first[column] - ((point - rows[0][column]) with { Y = 0f }).Length();
            return atLeast > 0f ? atLeast : -shape.ToEdge(point);
        }).ToArray())];
    }

    private static Vector3[][] NormalsOf(IReadOnlyList<Vector3[]> rows, bool isClosed)
    {
        var normals = rows.Select(static row => new Vector3[row.Length]).ToArray();
        for (var row = 0; row + 1 < rows.Count; row++)
        {
            for (var column = 0; column + 1 < rows[row].Length; column++)
            {
                // The length of the product is twice the quad's area. Its square keeps large faces flat up to their bevels.
                var normal = Vector3.Cross(rows[row + 1][column + 1] - rows[row][column], rows[row][column + 1] - rows[row + 1][column]);
                normal *= normal.Length();
                normals[row][column] += normal;
                normals[row][column + 1] += normal;
                normals[row + 1][column] += normal;
                normals[row + 1][column + 1] += normal;
            }
        }

        foreach (var row in normals)
        {
            if (isClosed) row[0] = row[^1] = row[0] + row[^1];
            for (var i = 0; i < row.Length; i++)
                row[i] = Vectors.Normalize(row[i]);
        }

        return normals;
    }

    private void AddTriangle(in Corner a, in Corner b, in Corner c)
    {
        if (Vector3.Cross(b.Position - a.Position, c.Position - a.Position) == Vector3.Zero) return;
        if (a.Inside >= 0f && b.Inside >= 0f && c.Inside >= 0f)
        {
            target.AddTriangle(a.Index, b.Index, c.Index);
            return;
        }

        Span<Corner> kept = [default, default, default, default];
        Span<Corner> cut = [default, default];
        var (keptCount, cutCount) = (0, 0);
        ReadOnlySpan<Corner> corners = [a, b, c];
        for (var i = 0; i < 3; i++)
        {
            var (here, next) = (corners[i], corners[(i + 1) % 3]);
            if (here.Inside >= 0f) kept[keptCount++] = here;
            if (here.Inside >= 0f == next.Inside >= 0f) continue;

            kept[keptCount++] = cut[cutCount++] = Corner.Between(here, next, here.Inside / (here.Inside - next.Inside));
        }

        if (cutCount < 2) return;
        for (var i = 2; i < keptCount; i++)
            target.AddTriangle(Add(kept[0]), Add(kept[i - 1]), Add(kept[i]));
        AddCut(cut[0].Position, cut[1].Position);
    }

    // Fills the section between an edge of the cut and the ground below it.
    private void AddCut(Vector3 a, Vector3 b)
    {
        const float Overlap = 0.15f;
        var outward = Vectors.Normalize(Vector3.Cross(shape.Outline.TangentAt(shape.Outline.Nearest((a + b) * 0.5f, out _)), Vectors.Up));
        var (fromA, fromB) = (ground.HeightAt(a.X, a.Z) - Overlap, ground.HeightAt(b.X, b.Z) - Overlap);
        for (var layer = 0; layer < _layers.Length && (fromA < a.Y || fromB < b.Y); layer++)
        {
            var toA = Math.Clamp(RockLayers.TopAt(layer, a), fromA, MathF.Max(a.Y, fromA));
            var toB = Math.Clamp(RockLayers.TopAt(layer, b), fromB, MathF.Max(b.Y, fromB));
            target.AddFacet(_layers[layer], outward, a with { Y = fromA }, b with { Y = fromB }, b with { Y = toB }, a with { Y = toA });
            (fromA, fromB) = (toA, toB);
        }
    }

    private int Add(in Corner corner) => target.Add(corner.Position, corner.Normal, corner.Paint);

    /// <param name="Inside">The distance from the edge of the land, negative outside.</param>
    /// <param name="Index">Its vertex in the mesh, unless it lies outside.</param>
    private readonly record struct Corner(Vector3 Position, Vector3 Normal, LandPaint Paint, float Inside, int Index)
    {
        public static Corner Between(in Corner a, in Corner b, float part) =>
            new(Vector3.Lerp(a.Position, b.Position, part), Vector3.Lerp(a.Normal, b.Normal, part), part < 0.5f ? a.Paint : b.Paint, 0f, 0);
    }
}
