/*
 * Samples signed distances at the nodes of a grid laid over the land, then cuts cells where the
 * sampled values pass zero. Fill hands out the part of a cell that lies inside all given borders,
 * as a polygon; Trace walks the same cells and hands out the line of a single border. Both take
 * their numbers from ValuesOf, which keeps the samples of a distance for later calls on the same
 * instance. Callers build their own geometry in the callback.
 */
using System.Numerics;

namespace Korvex.Engine;

/// <summary>
/// Cuts the land into regions with clean borders: a grid whose cells are clipped where a distance passes zero. Thin
/// bands such as kerbs stay clean, because a border is straight within a cell.
/// </summary>
public sealed class GroundRegions
{
    private readonly Vector2 _corner;
    private readonly float _cell;
    private readonly int _columns;
    private readonly int _rows;
    /// <summary>
    /// Raw samples, before offset and side. Delegates made from the same method on the same object
    /// are equal, so a method passed anew still finds its entry.
    /// </summary>
    private readonly Dictionary<Func<Vector2, float>, float[]> _values = [];

    public GroundRegions(GroundOutline outline, float cell = 1)
    {
        _cell = cell;
        _corner = outline.Min - new Vector2(cell);
        // Leaves at least one cell of margin on each side: an outline from 0 to 10 with cells of 1
        // has its corner at -1 and 12 columns, so the grid ends at 11. These are counts of cells;
        // there is one more node each way.
        var size = outline.Max - _corner;
        (_columns, _rows) = ((int)MathF.Ceiling(size.X / cell) + 1, (int)MathF.Ceiling(size.Y / cell) + 1);
    }

    /// <summary>Where a distance, moved by an offset, is at most zero. Turned round it is the other side.</summary>
    public readonly record struct Border(Func<Vector2, float> Distance, float Offset = 0, bool Outside = false);

    /// <summary>Calls back for each piece of land inside all borders, with the corners of the piece.</summary>
    public void Fill(ReadOnlySpan<Border> borders, Action<IReadOnlyList<Vector2>> piece)
    {
        var values = new float[borders.Length][];
        for (var k = 0; k < borders.Length; k++) values[k] = ValuesOf(borders[k]);
        var (corners, next) = (new List<Clipped>(), new List<Clipped>());
        var result = new List<Vector2>();
        for (var row = 0; row < _rows; row++)
            for (var column = 0; column < _columns; column++)
            {
                corners.Clear();
                foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(0, 0), (1, 0), (1, 1), (0, 1)])
                {
                    var node = (row + y) * (_columns + 1) + column + x;
                    // A corner carries its values for all borders, because a corner made by one
                    // cut must still be measured against the next.
                    var at = new float[borders.Length];
                    for (var k = 0; k < at.Length; k++) at[k] = values[k][node];
                    corners.Add(new Clipped(_corner + new Vector2(column + x, row + y) * _cell, at));
                }

                for (var k = 0; k < borders.Length && corners.Count > 2; k++)
                {
                    Clip(corners, next, k);
                    (corners, next) = (next, corners);
                }

                if (corners.Count < 3) continue;
                // The list is reused for the next piece, so a callback must not hold on to it.
                result.Clear();
                foreach (var corner in corners) result.Add(corner.Position);
                piece(result);
            }
    }

    /// <summary>Calls back for each stretch of the line on which a border passes zero.</summary>
    public void Trace(Border border, Action<Vector2, Vector2> stretch)
    {
        var values = ValuesOf(border);
        Span<Vector2> ends = stackalloc Vector2[4];
        Span<int> nodes = stackalloc int[4];
        for (var row = 0; row < _rows; row++)
            for (var column = 0; column < _columns; column++)
            {
                var first = row * (_columns + 1) + column;
                nodes[0] = first;
                nodes[1] = first + 1;
                nodes[2] = first + _columns + 2;
                nodes[3] = first + _columns + 1;
                var found = 0;
                for (var k = 0; k < 4; k++)
                {
                    var (a, b) = (nodes[k], nodes[(k + 1) % 4]);
                    // The ends lie on different sides of zero, so the divisor is not zero. Values
                    // of -0.4 and 0.6 cross 0.4 of the way from a to b.
                    if (values[a] <= 0 != values[b] <= 0)
                        ends[found++] = Vector2.Lerp(PositionOf(a), PositionOf(b), values[a] / (values[a] - values[b]));
                }

                if (found >= 2) stretch(ends[0], ends[1]);
            }
    }

    /// <summary>
    /// Goes once round the polygon, keeping inside corners and putting a new one on each edge that
    /// passes zero, so the order round the piece is kept.
    /// </summary>
    private static void Clip(List<Clipped> corners, List<Clipped> into, int border)
    {
        into.Clear();
        for (var i = 0; i < corners.Count; i++)
        {
            var (a, b) = (corners[i], corners[(i + 1) % corners.Count]);
            var (va, vb) = (a.Values[border], b.Values[border]);
            if (va <= 0) into.Add(a);
            if (va <= 0 == vb <= 0) continue;
            var t = va / (va - vb);
            var values = new float[a.Values.Length];
            for (var k = 0; k < values.Length; k++) values[k] = float.Lerp(a.Values[k], b.Values[k], t);
            into.Add(new Clipped(Vector2.Lerp(a.Position, b.Position, t), values));
        }
    }

    private float[] ValuesOf(Border border)
    {
        if (!_values.TryGetValue(border.Distance, out var raw))
        {
            raw = new float[(_columns + 1) * (_rows + 1)];
            // Rows run on several threads and write separate stretches of the array, so a distance
            // must allow calls at the same time.
            Parallel.For(0, _rows + 1, row =>
            {
                for (var column = 0; column <= _columns; column++)
                    raw[row * (_columns + 1) + column] = border.Distance(_corner + new Vector2(column, row) * _cell);
            });
            _values[border.Distance] = raw;
        }

        // Makes a new array, so the raw samples can serve other offsets. A distance of 5 with
        // offset -4.5 gives 0.5, which is outside; turned round it gives -0.5, inside.
        return Array.ConvertAll(raw, v => border.Outside ? -(v + border.Offset) : v + border.Offset);
    }

    private Vector2 PositionOf(int node) => _corner + new Vector2(node % (_columns + 1), node / (_columns + 1)) * _cell;

    private readonly record struct Clipped(Vector2 Position, float[] Values);
}
