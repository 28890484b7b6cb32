/*
 * Samples a rectangle, or a circle inside its bounding square, through the static Sample method.
 * Each call builds a new Area with the bounds and an empty grid, clears the two static lists and
 * places one random point. It then grows outwards from randomly picked active points until none is
 * left. Accepted points pass through Add, which keeps the active list, the result list and the
 * grid in step. The lists belong to the class, so a call on any instance overwrites the result of
 * the one before.
 */
using Korvex.Vantor.Utilities.RandomProvider;

namespace Korvex.Vantor.Utilities.SpatialDistribution;

/// <summary>
/// Poisson disk sampling: fills an area with points a minimum distance apart. New points are tried around existing ones
/// until none fit; a grid with one point per cell speeds up the neighbour search.
/// </summary>
public sealed class UniformPoissonDiskSampler : ISpatialDistributor
{
    public const int DEFAULT_POINTS_PER_ITERATION = 30;

    private const float TWO_PI = 6.2831855f;

    private static readonly float _squareRootTwo = MathF.Sqrt(2f);

    // Shared by all calls, which run sequentially on the main thread.
    private static readonly List<Vector2> _activePoints = new(30);
    private static readonly List<Vector2> _points = new(100);

    /// <param name="topLeft">One corner of the area; the other may lie in any direction.</param>
    /// <param name="lowerRight">The opposite corner.</param>
    /// <param name="rejectionDistance">Maximum distance from the centre.</param>
    /// <param name="minimumDistance">Between any two points; above 0.</param>
    /// <param name="pointsPerIteration">Number of candidates tried around each point.</param>
    /// <param name="randomProvider">The same random sequence gives the same points.</param>
    public static IReadOnlyList<Vector2> Sample(
        Vector2 topLeft, Vector2 lowerRight, float? rejectionDistance, float minimumDistance, int pointsPerIteration,
        IRandomProvider randomProvider)
    {
        var area = new Area(topLeft, lowerRight, rejectionDistance, minimumDistance);
        _activePoints.Clear();
        _points.Clear();
        AddFirstPoint(area, randomProvider);
        // Ends because the minimum distance limits how many points fit: once the area is full,
        // each pick finds nothing and is removed.
        while (_activePoints.Count > 0)
        {
            var index = randomProvider.Range(0, _activePoints.Count);
            var point = _activePoints[index];
            var found = false;
            // The non-short-circuiting |= tries all candidates even after a success, so one pass
            // can add several points. With a count of 0, only the first point is returned.
            for (var i = 0; i < pointsPerIteration; i++) found |= AddNextPoint(area, point, randomProvider);
            // Retires the point as a starting place only; it stays in the result.
            if (!found) _activePoints.RemoveAt(index);
        }

        // This is the shared list itself, so a caller that keeps the points past the next call
        // must copy them.
        return _points;
    }

    public IReadOnlyList<Vector2> SampleCircle(
        Vector2 center, float radius, float minimumDistance, IRandomProvider randomProvider, int pointsPerIteration)
    {
        // Half the side of the square around the circle; the radius passed below cuts off its
        // corners.
        var corner = new Vector2(radius);
        return Sample(center - corner, center + corner, radius, minimumDistance, pointsPerIteration, randomProvider);
    }

    public IReadOnlyList<Vector2> SampleRectangle(
        Vector2 topLeft, Vector2 lowerRight, float minimumDistance, IRandomProvider randomProvider, int pointsPerIteration) =>
        Sample(topLeft, lowerRight, null, minimumDistance, pointsPerIteration, randomProvider);

    private static void AddFirstPoint(Area area, IRandomProvider randomProvider)
    {
        // Redraws until a point lies within the rejection distance. In a circle's bounding square,
        // about 79% of draws succeed (pi / 4). Without a rejection distance the first draw is
        // taken.
        while (true)
        {
            var x = area.TopLeft.X + area.Dimensions.X * randomProvider.NextFloat;
            var y = area.TopLeft.Y + area.Dimensions.Y * randomProvider.NextFloat;
            var point = new Vector2(x, y);
            if (area.IsRejected(point)) continue;
            Add(area, point);
            return;
        }
    }

    private static bool AddNextPoint(Area area, Vector2 point, IRandomProvider randomProvider)
    {
        var next = GenerateRandomAround(point, area.MinimumDistance, randomProvider);
        // The bounds check must come first: Cell uses absolute offsets, so a point outside would
        // be mirrored into a wrong cell or land beyond the grid.
        if (!area.Contains(next) || area.IsRejected(next) || area.IsTooClose(next)) return false;
        Add(area, next);
        return true;
    }

    private static void Add(Area area, Vector2 point)
    {
        _activePoints.Add(point);
        _points.Add(point);
        area.Occupy(point);
    }

    private static Vector2 GenerateRandomAround(Vector2 center, float minimumDistance, IRandomProvider randomProvider)
    {
        // Between one and two minimum distances, for example 2 to 4 for a minimum of 2. Anything
        // nearer would collide with the centre point itself.
        var radius = randomProvider.NextFloat * minimumDistance + minimumDistance;
        var angle = randomProvider.NextFloat * TWO_PI;
        return new Vector2(center.X + radius * MathF.Sin(angle), center.Y + radius * MathF.Cos(angle));
    }

    /// <summary>The area of one sampling and its grid.</summary>
    private sealed class Area
    {
        private readonly Vector2 _lowerRight;
        private readonly Vector2 _center;
        private readonly float? _rejectionSqDistance;
        private readonly float _cellSize;
        private readonly Vector2?[,] _grid;

        public Area(Vector2 topLeft, Vector2 lowerRight, float? rejectionDistance, float minimumDistance)
        {
            TopLeft = topLeft;
            _lowerRight = lowerRight;
            Dimensions = lowerRight - topLeft;
            _center = (topLeft + lowerRight) / 2;
            MinimumDistance = minimumDistance;
            // Makes a cell's diagonal equal to the minimum distance, so one cell has no room for
            // two accepted points. For a minimum of 2 the side is about 1.414.
            _cellSize = minimumDistance / _squareRootTwo;
            // Null stays null, which turns rejection off for rectangles. Squared to match
            // DistanceSquared.
            _rejectionSqDistance = rejectionDistance * rejectionDistance;
            // The extra cell holds points on the far edge, which Contains accepts. With a width of
            // 10 and a minimum of 2, 10 / 1.414 gives 7, so there are 8 columns and X = 10 falls
            // into the last.
            _grid = new Vector2?[(int)(MathF.Abs(Dimensions.X) / _cellSize) + 1, (int)(MathF.Abs(Dimensions.Y) / _cellSize) + 1];
        }

        public Vector2 TopLeft { get; }

        public Vector2 Dimensions { get; }

        public float MinimumDistance { get; }

        public bool Contains(Vector2 point) =>
            IsBetween(point.X, TopLeft.X, _lowerRight.X) && IsBetween(point.Y, TopLeft.Y, _lowerRight.Y);

        public bool IsRejected(Vector2 point) =>
            _rejectionSqDistance is { } limit && Vector2.DistanceSquared(_center, point) > limit;

        public void Occupy(Vector2 point)
        {
            var (x, y) = Cell(point);
            _grid[x, y] = point;
        }

        /// <summary>
        /// The minimum distance spans about 1.41 cells, so a conflicting neighbour is at most two
        /// cells away on each axis. Checking that block of 5 by 5 cells, clipped at the grid's
        /// edges, is enough.
        /// </summary>
        public bool IsTooClose(Vector2 point)
        {
            var (x, y) = Cell(point);
            for (var i = Math.Max(0, x - 2); i < Math.Min(_grid.GetLength(0), x + 3); i++)
                for (var j = Math.Max(0, y - 2); j < Math.Min(_grid.GetLength(1), y + 3); j++)
                    if (_grid[i, j] is { } neighbour && Vector2.Distance(neighbour, point) < MinimumDistance)
                        return true;
            return false;
        }

        private static bool IsBetween(float value, float a, float b) => value >= Math.Min(a, b) && value <= Math.Max(a, b);

        /// <summary>
        /// Absolute offsets keep the indices from going negative when the second corner lies left
        /// of or above the first.
        /// </summary>
        private (int X, int Y) Cell(Vector2 point) =>
            ((int)(MathF.Abs(point.X - TopLeft.X) / (double)_cellSize), (int)(MathF.Abs(point.Y - TopLeft.Y) / (double)_cellSize));
    }
}
