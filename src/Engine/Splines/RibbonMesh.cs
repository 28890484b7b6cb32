/*
 * Turns a spline and its bands into a grid of vertices: rows run across the spline, and each band
 * owns a run of columns in every row. Build sizes the arrays from the row and column counts, then
 * places vertices, derives normals from them, merges straight rows and finally writes the
 * triangles. That order matters, because each step reads the results of the one before. A line
 * that changes every frame skips the merging and keeps spare rows instead, so that its arrays can
 * be reused.
 */
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Splines;

/// <summary>
/// Builds a mesh of bands along a spline, draped over the ground. It is subdivided finely enough to follow the terrain and the
/// spline's bends.
/// </summary>
public static class RibbonMesh
{
    private const float MaxRowSpacing = 1.5f;
    private const float MaxColumnSpacing = 1.5f;
    private const float MaxDegreesPerRow = 2f;
    private const float JoinOverlap = 0.04f;

    // Rows that deviate less from a straight, evenly sloped stretch are merged. In metres, and for unit normals.
    private const float StraightTolerance = 0.004f;
    /// <summary>
    /// The distance between two unit normals, so about 1.1 degrees.
    /// </summary>
    private const float NormalTolerance = 0.02f;
    private const int MaxMergedRows = 16;

    /// <summary>
    /// Writes the bands into a mesh, reusing its arrays if their lengths match. A zero-length spline gives an empty mesh.
    /// </summary>
    /// <param name="heightAt">Returns the ground height at a point.</param>
    /// <param name="isJoined">See <see cref="SplineRibbon.IsJoined"/>.</param>
    /// <param name="keepsSpareRows">For a line that changes every frame: arrays grow in large steps, padded with empty triangles.</param>
    public static void Build(
        Mesh mesh, Spline line, ReadOnlySpan<RibbonBand> bands, Func<Vector3, float> heightAt, bool isJoined = false, bool keepsSpareRows = false)
    {
        // A band with n columns of vertices has n - 1 cells across, and each cell becomes two
        // triangles, or six indices, between two rows.
        var shape = line.Shape;
        var rows = line.Length > 0f ? CountRows(shape) : 0;
        int columns = 0, cells = 0;
        foreach (var band in bands)
        {
            columns += ColumnsOf(band);
            cells += ColumnsOf(band) - 1;
        }

        var capacity = rows;
        if (keepsSpareRows && rows > 0 && columns > 0)
        {
            // The number of rows the current arrays can hold. They are kept while the line fits
            // and otherwise grow by half: 10 rows allocate 15, and a later build with 12 rows
            // allocates nothing.
            var present = mesh.Positions.Length / columns;
            capacity = present >= rows ? present : rows + rows / 2;
        }

        var positions = ReuseOrAllocate(mesh.Positions, capacity * columns);
        var normals = ReuseOrAllocate(mesh.Normals, capacity * columns);
        var uvs = ReuseOrAllocate(mesh.Uv0, capacity * columns);
        var parts = ReuseOrAllocate(mesh.Parts, 1);
        if (rows > 0 && columns > 0)
        {
            PlaceVertices(shape, bands, heightAt, isJoined, positions, uvs);
            // Only the rows in use are passed, because the end of the span marks the last row and
            // spare rows must not count as neighbours.
            PlaceNormals(bands, columns, positions.AsSpan(0, rows * columns), normals);
            if (!keepsSpareRows)
            {
                // Merging comes after the normals, which need the closely spaced neighbours and
                // are themselves part of the test for straightness.
                capacity = rows = MergeStraightRows(rows, columns, positions, normals, uvs);
                Array.Resize(ref positions, rows * columns);
                Array.Resize(ref normals, rows * columns);
                Array.Resize(ref uvs, rows * columns);
            }
        }

        // A newly allocated parts array holds null, hence the fallback to an empty one.
        var triangles = parts[0] = ReuseOrAllocate(parts[0] ?? [], Math.Max(capacity - 1, 0) * cells * 6);
        if (rows > 0 && columns > 0)
        {
            PlaceTriangles(bands, rows, columns, triangles);

            // Spare vertices must not widen the bounds.
            positions.AsSpan(rows * columns).Fill(positions[0]);
            // Zeroed indices form triangles with no area. This also wipes indices that a longer
            // line left in a reused array.
            triangles.AsSpan((rows - 1) * cells * 6).Clear();
        }

        mesh.Positions = positions;
        mesh.Normals = normals;
        mesh.Uv0 = uvs;
        mesh.Parts = parts;
        mesh.MarkChanged();
    }

    private static void PlaceVertices(
        SplineSamples shape, ReadOnlySpan<RibbonBand> bands, Func<Vector3, float> heightAt, bool isJoined, Vector3[] positions, Vector2[] uvs)
    {
        var vertex = 0;
        for (var segment = 0; segment < shape.SegmentCount; segment++)
        {
            var rows = RowsOf(shape, segment);
            var first = segment * SplineSamples.PiecesPerSegment;
            var isLast = segment == shape.SegmentCount - 1;
            // A segment leaves its end to the next segment's first row, so only the last segment
            // places a closing row. CountRows must count the same way, or the arrays will not fit.
            for (var row = 0; row < rows + (isLast ? 1 : 0); row++)
            {
                // Spreads the rows evenly over the segment's samples. With 16 pieces and 5 rows,
                // for example, row 2 gives 32 / 5: sample 6 and a fraction of 2 / 5 towards the
                // next.
                var (sample, remainder) = Math.DivRem(row * SplineSamples.PiecesPerSegment, rows);
                shape.ReadAt(first + sample, remainder / (float)rows, out var center, out var along, out var distance);
                // Both ends are pushed outwards by the overlap, while the distance used for V
                // stays as it was.
                if (isJoined && segment == 0 && row == 0) center -= along * JoinOverlap;
                if (isJoined && row == rows) center += along * JoinOverlap;

                var right = Vectors.Normalize(Vector3.Cross(Vectors.Up, along));
                foreach (var band in bands)
                {
                    var columns = ColumnsOf(band);
                    // A joined ribbon stretches its texture to a whole number of repeats, so the
                    // pattern matches at the ends. For 10.3 m at 0.25 per metre, 2.575 rounds to 3
                    // and V grows by about 0.291 per metre.
                    var vPerMetre = isJoined ? MathF.Round(shape.Length * band.VPerMetre) / shape.Length : band.VPerMetre;
                    for (var column = 0; column < columns; column++, vertex++)
                    {
                        var fraction = column / (columns - 1f);
                        var place = center + right * Floats.Lerp(band.Left, band.Right, fraction);
                        // The spline's own height is discarded here. In a band with no width both
                        // columns share one ground point, and only the rise separates them.
                        place.Y = heightAt(place) + band.Height + band.Rise * fraction;
                        positions[vertex] = place;
                        uvs[vertex] = new Vector2(Floats.Lerp(band.ULeft, band.URight, fraction), distance * vPerMetre);
                    }
                }
            }
        }
    }

    // Normals come from neighbouring vertices of the same band, so that lighting follows the terrain.
    private static void PlaceNormals(ReadOnlySpan<RibbonBand> bands, int columns, ReadOnlySpan<Vector3> positions, Vector3[] normals)
    {
        // The row variable is the index of the row's first vertex, not a row number. The offsets
        // to the neighbouring rows become 0 at the first and last row, where the slope is taken
        // from one side only.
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
                    // Neighbours are clamped to the band, so a kerb's face and the asphalt beside
                    // it keep a hard edge between them.
                    var across = positions[Math.Min(vertex + 1, last)] - positions[Math.Max(vertex - 1, first)];
                    var normal = Vectors.Normalize(Vector3.Cross(along, across));
                    // Coinciding vertices span no area and give no direction.
                    normals[vertex] = normal == Vector3.Zero ? Vectors.Up : normal;
                }

                first = last + 1;
            }
        }
    }

    // Moves the rows that are needed to the front and returns their number.
    private static int MergeStraightRows(int rows, int columns, Vector3[] positions, Vector3[] normals, Vector2[] uvs)
    {
        // The first row stays. Each pass extends a stretch as far as it is straight and keeps the
        // row at its end, so the last row is kept too: 40 straight rows leave rows 0, 16, 32 and
        // 39.
        var kept = 1;
        for (var row = 0; row < rows - 1; kept++)
        {
            var next = row + 1;
            while (next + 1 < rows && next - row < MaxMergedRows && IsStraight(row, next + 1)) next++;
            row = next;
            // Copying in place works because the kept index never exceeds the row's, so rows still
            // to be read are not overwritten.
            Array.Copy(positions, row * columns, positions, kept * columns, columns);
            Array.Copy(normals, row * columns, normals, kept * columns, columns);
            Array.Copy(uvs, row * columns, uvs, kept * columns, columns);
        }

        return kept;

        bool IsStraight(int from, int to)
        {
            var (start, end) = (from * columns, to * columns);
            var length = Vector3.Distance(positions[start], positions[end]);
            for (var between = start + columns; between < end; between += columns)
            {
                // The first column's distances set the fraction for the whole row, so a row passes
                // only if all its columns advance in step.
                var fraction = Vector3.Distance(positions[start], positions[between]) / length;
                for (var i = 0; i < columns; i++)
                {
                    var place = Vector3.Lerp(positions[start + i], positions[end + i], fraction);
                    var uv = Vector2.Lerp(uvs[start + i], uvs[end + i], fraction);
                    // The negated comparison also rejects NaN, which arises when the start and end
                    // coincide and the length is 0.
                    if (!(Vector3.Distance(place, positions[between + i]) < StraightTolerance) ||
                        Vector2.Distance(uv, uvs[between + i]) > StraightTolerance ||
                        Vector3.Distance(normals[start + i], normals[between + i]) > NormalTolerance ||
                        Vector3.Distance(normals[end + i], normals[between + i]) > NormalTolerance) return false;
                }
            }

            return true;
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
                    // Both triangles wind the same way, with the cross product of their first two
                    // edges pointing up on flat ground, as the normals do.
                    triangles[index++] = vertex;
                    triangles[index++] = vertex + columns;
                    triangles[index++] = vertex + columns + 1;
                    triangles[index++] = vertex;
                    triangles[index++] = vertex + columns + 1;
                    triangles[index++] = vertex + 1;
                }

                // Skips the band's last column, so that no cell connects it to the next band.
                vertex++;
            }
        }
    }

    private static int CountRows(SplineSamples shape)
    {
        // Starts at one for the row that closes the last segment.
        var rows = 1;
        for (var segment = 0; segment < shape.SegmentCount; segment++)
            rows += RowsOf(shape, segment);
        return rows;
    }

    // The number of mesh rows between two control points. A bend adds at most one for each sample.
    private static int RowsOf(SplineSamples shape, int segment)
    {
        var first = segment * SplineSamples.PiecesPerSegment;
        var turn = 0f;
        shape.ReadAt(first, 0f, out _, out var previous, out var start);
        var end = start;
        for (var i = 1; i <= SplineSamples.PiecesPerSegment; i++)
        {
            shape.ReadAt(first + i, 0f, out _, out var tangent, out end);
            // For small angles the chord between two unit vectors is the angle in radians.
            turn += Vector3.Distance(previous, tangent);
            previous = tangent;
        }

        var forBend = Math.Min((int)MathF.Ceiling(float.RadiansToDegrees(turn) / MaxDegreesPerRow), SplineSamples.PiecesPerSegment);
        // The stricter of the two limits wins: 12 m need 8 rows for spacing, but a turn of 29
        // degrees asks for 15 if there are that many pieces. Even a segment without length gets
        // one row.
        return Math.Max(Math.Max((int)MathF.Ceiling((end - start) / MaxRowSpacing), forBend), 1);
    }

    /// <summary>
    /// Counts vertices, not cells: a width of 4 m needs 3 cells and so 4 columns. The minimum is 2,
    /// which keeps the division by columns - 1 valid for a band with no width.
    /// </summary>
    private static int ColumnsOf(in RibbonBand band) =>
        Math.Max((int)MathF.Ceiling((band.Right - band.Left) / MaxColumnSpacing), 1) + 1;

    /// <summary>
    /// The length must match exactly, as the mesh takes the whole array. A reused array still holds
    /// its old contents, which the caller has to overwrite.
    /// </summary>
    private static T[] ReuseOrAllocate<T>(T[] present, int count) => present.Length == count ? present : new T[count];
}
