using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Splines;

/// <summary>
/// Builds a mesh of bands along a spline, draped over the ground. It is subdivided finely enough to follow the terrain between
/// the spline's samples.
/// </summary>
public static class RibbonMesh
{
    private const float MaxRowSpacing = 1.5f;
    private const float MaxColumnSpacing = 1.5f;
    private const float JoinOverlap = 0.04f;

    /// <summary>
    /// Writes the bands into a mesh, reusing its arrays if their lengths match, as they do while a point is dragged. A
    /// zero-length spline gives an empty mesh.
    /// </summary>
    /// <param name="heightAt">Returns the ground height at a point.</param>
    /// <param name="isJoined">See <see cref="SplineRibbon.IsJoined"/>.</param>
    public static void Build(Mesh mesh, Spline line, ReadOnlySpan<RibbonBand> bands, Func<Vector3, float> heightAt, bool isJoined = false)
    {
        var shape = line.Shape;
        var rows = line.Length > 0f ? CountRows(shape) : 0;
        int columns = 0, cells = 0;
        foreach (var band in bands)
        {
            columns += ColumnsOf(band);
            cells += ColumnsOf(band) - 1;
        }

        var positions = ReuseOrAllocate(mesh.Positions, rows * columns);
        var normals = ReuseOrAllocate(mesh.Normals, rows * columns);
        var uvs = ReuseOrAllocate(mesh.Uv0, rows * columns);
        var triangles = ReuseOrAllocate(mesh.Parts.Length == 1 ? mesh.Parts[0] : [], Math.Max(rows - 1, 0) * cells * 6);
        if (rows > 0)
        {
            PlaceVertices(shape, bands, heightAt, isJoined, positions, uvs);
            PlaceNormals(bands, columns, positions, normals);
            PlaceTriangles(bands, rows, columns, triangles);
        }

        mesh.Positions = positions;
        mesh.Normals = normals;
        mesh.Uv0 = uvs;
        mesh.Parts = [triangles];
        mesh.MarkChanged();
    }

    private static void PlaceVertices(
        SplineSamples shape, ReadOnlySpan<RibbonBand> bands, Func<Vector3, float> heightAt, bool isJoined, Vector3[] positions, Vector2[] uvs)
    {
        var vertex = 0;
        for (var segment = 0; segment < shape.SegmentCount; segment++)
        {
            var parts = SubdivisionsOf(shape, segment);
            var first = segment * SplineSamples.PiecesPerSegment;
            var isLast = segment == shape.SegmentCount - 1;
            for (var row = 0; row < SplineSamples.PiecesPerSegment * parts + (isLast ? 1 : 0); row++)
            {
                shape.ReadAt(first + row / parts, row % parts / (float)parts, out var center, out var along, out var distance);
                if (isJoined && segment == 0 && row == 0) center -= along * JoinOverlap;
                if (isJoined && row == SplineSamples.PiecesPerSegment * parts) center += along * JoinOverlap;

                var right = Vectors.Normalize(Vector3.Cross(Vectors.Up, along));
                foreach (var band in bands)
                {
                    var columns = ColumnsOf(band);
                    var vPerMetre = isJoined ? MathF.Round(shape.Length * band.VPerMetre) / shape.Length : band.VPerMetre;
                    for (var column = 0; column < columns; column++, vertex++)
                    {
                        var fraction = column / (columns - 1f);
                        var place = center + right * Floats.Lerp(band.Left, band.Right, fraction);
                        place.Y = heightAt(place) + band.Height + band.Rise * fraction;
                        positions[vertex] = place;
                        uvs[vertex] = new Vector2(Floats.Lerp(band.ULeft, band.URight, fraction), distance * vPerMetre);
                    }
                }
            }
        }
    }

    // Normals come from neighbouring vertices of the same band, so that lighting follows the terrain.
    private static void PlaceNormals(ReadOnlySpan<RibbonBand> bands, int columns, Vector3[] positions, Vector3[] normals)
    {
        for (var row = 0; row < positions.Length; row += columns)
        {
            var back = Math.Max(row - columns, 0) - row;
            var ahead = Math.Min(row + columns, positions.Length - columns) - row;
            var first = row;
            foreach (var band in bands)
            {
                var last = first + ColumnsOf(band) - 1;
                for (var vertex = first; vertex <= last; vertex++)
                {
                    var along = positions[vertex + ahead] - positions[vertex + back];
                    var across = positions[Math.Min(vertex + 1, last)] - positions[Math.Max(vertex - 1, first)];
                    var normal = Vectors.Normalize(Vector3.Cross(along, across));
                    normals[vertex] = normal == Vector3.Zero ? Vectors.Up : normal;
                }

                first = last + 1;
            }
        }
    }

    private static void PlaceTriangles(ReadOnlySpan<RibbonBand> bands, int rows, int columns, int[] triangles)
    {
        var index = 0;
        for (var row = 0; row < rows - 1; row++)
        {
            var vertex = row * columns;
            foreach (var band in bands)
            {
                for (var cell = ColumnsOf(band) - 1; cell > 0; cell--, vertex++)
                {
                    triangles[index++] = vertex;
                    triangles[index++] = vertex + columns;
                    triangles[index++] = vertex + columns + 1;
                    triangles[index++] = vertex;
                    triangles[index++] = vertex + columns + 1;
                    triangles[index++] = vertex + 1;
                }

                vertex++;
            }
        }
    }

    private static int CountRows(SplineSamples shape)
    {
        var rows = 1;
        for (var segment = 0; segment < shape.SegmentCount; segment++)
            rows += SplineSamples.PiecesPerSegment * SubdivisionsOf(shape, segment);
        return rows;
    }

    // The number of mesh rows between two samples.
    private static int SubdivisionsOf(SplineSamples shape, int segment)
    {
        var first = segment * SplineSamples.PiecesPerSegment;
        var length = (shape.ParameterAt(first + SplineSamples.PiecesPerSegment) - shape.ParameterAt(first)) * shape.Length;
        return Math.Max((int)MathF.Ceiling(length / SplineSamples.PiecesPerSegment / MaxRowSpacing), 1);
    }

    private static int ColumnsOf(in RibbonBand band) =>
        Math.Max((int)MathF.Ceiling((band.Right - band.Left) / MaxColumnSpacing), 1) + 1;

    private static T[] ReuseOrAllocate<T>(T[] present, int count) => present.Length == count ? present : new T[count];
}
