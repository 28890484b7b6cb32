/*
 * Sorts grid cells into outside, inside and outline. GetPointsOutsideOfPolygonalArea rasterizes
 * the outlines, then floods inwards from just beyond the grid; each FloodFillStep stops at the
 * outlines it meets and hands them on as seeds for the next step, which fills with the opposite
 * class. The steps share one array of classes, and Take changes a cell only from an expected
 * class, so no cell is collected twice.
 */
namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>Finds the cells outside the outlines. Runs once per scenario.</summary>
public sealed partial class AreaTraverser
{
    private enum PointClassification : byte
    {
        Unknown = 0,
        Boundary = 1,
        BoundaryFlooded = 2,
        Inside = 3,
        Outside = 4,
    }

    /// <summary>
    /// The grid cells outside or on the outlines. Starting from the grid's border, each outline crossed toggles between
    /// outside and inside, so holes are outside.
    /// </summary>
    public List<Cell> GetPointsOutsideOfPolygonalArea(IReadOnlyList<List<Vector2>> polygons, int width, int height)
    {
        var classes = new PointClassification[width, height];
        var result = GetBoundaryPoints(polygons, width, height);
        foreach (var cell in result) classes[cell.X, cell.Y] = PointClassification.Boundary;

        var seeds = new List<Cell>();
        // The seeds form a ring just beyond the grid, so the fill can start from each side even
        // where an outline runs along the border. A 3 by 2 grid gets 2 * 5 + 2 * 2 = 14 seeds.
        for (var x = -1; x <= width; x++) seeds.AddRange([new(x, -1), new(x, height)]);
        for (var y = 0; y < height; y++) seeds.AddRange([new(-1, y), new(width, y)]);
        // For an outline with a hole, the first pass fills the outside, the second the inside and
        // the third the hole as outside; then no outline is left to seed a fourth.
        for (var outside = true; seeds.Count > 0; outside = !outside)
        {
            var filled = FloodFillStep(classes, ref seeds, outside ? PointClassification.Outside : PointClassification.Inside);
            if (outside) result.AddRange(filled);
        }

        return result;
    }

    /// <summary>The distinct grid cells that the outlines pass through.</summary>
    private static List<Cell> GetBoundaryPoints(IReadOnlyList<List<Vector2>> polygons, int width, int height)
    {
        var line = new List<Cell>();
        // The step limit grows with the grid, to 3000 for 800 by 700 cells, because a line cut
        // short would leave a gap for the fill to leak through.
        foreach (var polygon in polygons)
            for (var i = 0; i < polygon.Count; i++)
                AddLine(line, polygon[i], polygon[(i + 1) % polygon.Count], Math.Max(MaxLineLength, 2 * (width + height)));
        return [.. line.Distinct().Where(cell => IsInGrid(cell, width, height))];
    }

    /// <summary>Flood-fills up to the next outlines and consumes them at their full thickness; they seed the next step.</summary>
    private static List<Cell> FloodFillStep(PointClassification[,] classes, ref List<Cell> seeds, PointClassification fill)
    {
        var filled = new List<Cell>();
        var outline = new List<Cell>();
        var stack = new Stack<Cell>(seeds);
        while (stack.TryPop(out var cell))
        {
            foreach (var direction in _directions)
            {
                var next = cell + direction;
                if (Take(classes, next, PointClassification.Boundary, PointClassification.BoundaryFlooded)) outline.Add(next);
                if (!Take(classes, next, PointClassification.Unknown, fill)) continue;
                filled.Add(next);
                stack.Push(next);
            }
        }

        // The list grows while it is walked, hence the index: a foreach would throw. Outlines that
        // touch are consumed as one.
        for (var i = 0; i < outline.Count; i++)
            foreach (var direction in _directions)
                if (Take(classes, outline[i] + direction, PointClassification.Boundary, PointClassification.BoundaryFlooded))
                    outline.Add(outline[i] + direction);
        seeds = outline;
        return filled;
    }

    private static bool Take(PointClassification[,] classes, Cell cell, PointClassification from, PointClassification to)
    {
        if (!IsInGrid(cell, classes.GetLength(0), classes.GetLength(1)) || classes[cell.X, cell.Y] != from) return false;
        classes[cell.X, cell.Y] = to;
        return true;
    }

    private static bool IsInGrid(Cell cell, int width, int height) => cell.X >= 0 && cell.Y >= 0 && cell.X < width && cell.Y < height;
}
