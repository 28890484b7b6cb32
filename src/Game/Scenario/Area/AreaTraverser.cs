using System.Diagnostics;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>
/// Rasterizes shapes given in grid space. Result collections are reused and valid until the next query of the same kind.
/// </summary>
public sealed partial class AreaTraverser
{
    private const int MaxLineLength = 1000;

    private static readonly ILogger _logger = LoggerProvider.Get<AreaTraverser>();
    private static readonly Cell[] _directions = [new(0, 1), new(1, 0), new(0, -1), new(-1, 0)];

    private readonly HashSet<Cell> _pointsInRadiusResult = [];
    private readonly List<Cell> _getPointsInRectResult = [];
    private readonly HashSet<Cell> _alreadyVisited = [];
    private Quadrilateral _lastGetPointsInRectRequest;

    /// <summary>
    /// Adds the cells along a line. The first one is left out unless it is the only one: in a closed chain of lines it is the
    /// last of the line before.
    /// </summary>
    public void FastVoxelTraversalAlgorithm(List<Cell> result, Vector2 origin, Vector2 target) =>
        AddLine(result, origin, target, MaxLineLength);

    /// <summary>The cells on the outline and inside. Some may appear twice.</summary>
    public List<Cell> GetPointsInRect(Quadrilateral localQuadrilateral)
    {
        if (localQuadrilateral == _lastGetPointsInRectRequest) return _getPointsInRectResult;
        _lastGetPointsInRectRequest = localQuadrilateral;
        _getPointsInRectResult.Clear();

        // Truncation rounds negative coordinates the wrong way, so a shape that overhangs the grid is moved onto it first.
        var shift = new Cell(Math.Min(0, (int)MathF.Floor(localQuadrilateral.MinX)), Math.Min(0, (int)MathF.Floor(localQuadrilateral.MinZ)));
        if (shift != default) localQuadrilateral = localQuadrilateral.Normalize(shift.X, shift.Y, 1f, 1f);

        var (bottomLeft, bottomRight) = (localQuadrilateral.BottomLeftVec2, localQuadrilateral.BottomRightVec2);
        var (topLeft, topRight) = (localQuadrilateral.TopLeftVec2, localQuadrilateral.TopRightVec2);
        FastVoxelTraversalAlgorithm(_getPointsInRectResult, bottomLeft, bottomRight);
        FastVoxelTraversalAlgorithm(_getPointsInRectResult, bottomRight, topRight);
        FastVoxelTraversalAlgorithm(_getPointsInRectResult, topRight, topLeft);
        FastVoxelTraversalAlgorithm(_getPointsInRectResult, topLeft, bottomLeft);
        _alreadyVisited.Clear();
        foreach (var cell in _getPointsInRectResult) _alreadyVisited.Add(cell);
        TraverseInside(localQuadrilateral);
        for (var i = 0; i < _getPointsInRectResult.Count; i++) _getPointsInRectResult[i] += shift;
        return _getPointsInRectResult;
    }

    /// <summary>The lower half of the circle, mirrored about the cell nearest to its centre.</summary>
    public HashSet<Cell> GetPointsInsideRadius(Vector2 pos, float radius)
    {
        _pointsInRadiusResult.Clear();
        if (radius < 0f || float.IsInfinity(radius))
        {
            _logger.Warn("Tried to get {0} radius points. Defaulting to empty set.", radius);
            return _pointsInRadiusResult;
        }

        var xMin = (int)MathF.Floor(pos.X - radius);
        var xMax = (int)MathF.Ceiling(pos.X + radius);
        var yMin = (int)MathF.Floor(pos.Y - radius);
        var yMax = (int)MathF.Ceiling(pos.Y + radius);
        var centerX = xMin + (xMax - xMin) / 2;
        var centerY = yMin + (yMax - yMin) / 2;
        for (var y = yMin; y <= pos.Y; y++)
        {
            for (var x = centerX; x <= xMax && Vector2.DistanceSquared(new Vector2(x, y), pos) < radius * radius; x++)
            {
                _pointsInRadiusResult.Add(new Cell(x, y));
                _pointsInRadiusResult.Add(new Cell(2 * centerX - x, y));
                _pointsInRadiusResult.Add(new Cell(x, 2 * centerY - y));
                _pointsInRadiusResult.Add(new Cell(2 * centerX - x, 2 * centerY - y));
            }
        }

        return _pointsInRadiusResult;
    }

    /// <summary>
    /// Marks a cell with a vertical debug line. The traverser has no world mapping, so the ray is in grid space.
    /// </summary>
    [Conditional("DEBUG_RAYS")]
    public static void DebugRay(Cell cell, Color color, float seconds = 0f)
    {
        const float height = 5f;
        var center = new Vector3(cell.X + 0.5f, 0f, cell.Y + 0.5f);
        DebugLines.Draw(center, center + Vectors.Up * height, color, seconds);
    }

    private static void AddLine(List<Cell> result, Vector2 origin, Vector2 target, int longest)
    {
        if (!float.IsFinite(origin.X + origin.Y + target.X + target.Y))
        {
            _logger.Error("Erroneous input to voxel traversal. Origin [{0}], target [{1}]", origin, target);
            return;
        }

        int x = (int)origin.X, y = (int)origin.Y, targetX = (int)target.X, targetY = (int)target.Y;
        if (x == targetX && y == targetY)
        {
            result.Add(new Cell(x, y));
            return;
        }

        var direction = target - origin;
        int stepX = MathF.Sign(direction.X), stepY = MathF.Sign(direction.Y);
        float maxX = GetTMax(origin.X, direction.X), maxY = GetTMax(origin.Y, direction.Y);
        float deltaX = GetTDelta(direction.X), deltaY = GetTDelta(direction.Y);
        bool reachedX = x == targetX, reachedY = y == targetY;
        for (var count = 0; count < longest && !(reachedX && reachedY); count++)
        {
            if (maxX < maxY)
            {
                x += stepX;
                reachedX |= x == targetX;
                maxX += deltaX;
            }
            else
            {
                y += stepY;
                reachedY |= y == targetY;
                maxY += deltaY;
            }

            result.Add(new Cell(x, y));
        }
    }

    /// <summary>The fraction of the line at which the next cell begins.</summary>
    private static float GetTMax(float start, float direction)
    {
        var share = start - (int)start;
        return (direction < 0f ? share : 1f - share) / MathF.Abs(direction);
    }

    private static float GetTDelta(float direction) => 1f / MathF.Abs(direction);

    /// <summary>Adds, row by row, the cells whose centres lie inside. This also fills a road's piece that is twisted in a tight curve.</summary>
    private void TraverseInside(in Quadrilateral shape)
    {
        if (!float.IsFinite(shape.MinX + shape.MaxX + shape.MinZ + shape.MaxZ)) return;

        ReadOnlySpan<Vector2> corners = [shape.BottomLeftVec2, shape.BottomRightVec2, shape.TopRightVec2, shape.TopLeftVec2];
        Span<float> crossings = stackalloc float[corners.Length];
        for (var y = (int)shape.MinZ; y < shape.MaxZ; y++)
        {
            var count = 0;
            var middle = y + 0.5f;
            for (var i = 0; i < corners.Length; i++)
            {
                var (from, to) = (corners[i], corners[(i + 1) % corners.Length]);
                if (from.Y > middle != to.Y > middle) crossings[count++] = from.X + (to.X - from.X) * (middle - from.Y) / (to.Y - from.Y);
            }

            crossings[..count].Sort();
            for (var i = 0; i < count; i += 2)
            {
                for (var x = (int)MathF.Round(crossings[i]); x + 0.5f < crossings[i + 1]; x++)
                    if (!_alreadyVisited.Contains(new Cell(x, y))) _getPointsInRectResult.Add(new Cell(x, y));
            }
        }
    }
}
