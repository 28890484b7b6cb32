/*
 * Answers whether a point, circle or rotated footprint lies in a scenario area, mostly by
 * forwarding to the adapter given at construction. It holds no area data of its own. Circle tests
 * take a world position and drop its height with ToXz before passing it on. The two rectangle
 * tests add logic: they first try a circle around the footprint, and look at its four corners only
 * when the circle does not settle the answer.
 */
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Adapters;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>Tests whether points, circles and footprints lie inside an area of the scenario.</summary>
public sealed class AreaBoundsAdapter(IReadableAreaAdapter readableAreaAdapter) : IDataReader
{
    /// <summary>
    /// Ratio of a square's diagonal to its side.
    /// </summary>
    private const float SQUARE_ROOT_TWO = 1.4142135f;

    private static readonly ILogger _logger = LoggerProvider.Get<AreaBoundsAdapter>();

    private readonly IReadableAreaAdapter _readableAreaAdapter = readableAreaAdapter;

    /// <summary>The circumradius of a square whose side is the longer of the x and z sizes.</summary>
    public static float GetRadius(Vector3 size) => CalcRadiusToCorner(MathF.Max(size.X, size.Z));

    /// <summary>
    /// Half the diagonal of a square, so a side of 10 gives 10 * 0.5 * 1.414 = 7.07. For a 4 by 10
    /// footprint GetRadius passes in the 10, which makes the circle wider than the footprint's own
    /// half diagonal of 5.39.
    /// </summary>
    public static float CalcRadiusToCorner(float side) => side * 0.5f * SQUARE_ROOT_TWO;

    public bool IsBoundCheckEnabled(AreaBoundsType boundsType) => _readableAreaAdapter.IsBoundCheckEnabled(boundsType);

    public Rect GetExtends(AreaBoundsType boundsType) => _readableAreaAdapter.GetExtents(boundsType);

    /// <inheritdoc cref="IReadableAreaAdapter.GetPolygons"/>
    public List<Polygon>? GetPolygons(AreaBoundsType boundsType) => _readableAreaAdapter.GetPolygons(boundsType);

    /// <summary>The closest point on the area's outline, even for a point inside.</summary>
    public Vector3 GetClosestPosition(Vector3 point, AreaBoundsType boundsType) => _readableAreaAdapter.GetClosestPoint(point, boundsType);

    public bool IsInBounds2D(Vector2 pointToCheck, AreaBoundsType boundsType) => _readableAreaAdapter.IsInBounds2D(pointToCheck, boundsType);

    public bool IsInBounds2D(Vector3 pointToCheck, AreaBoundsType boundsType) => _readableAreaAdapter.IsInBounds2D(pointToCheck, boundsType);

    public bool TryGetBoundsIntersection(Vector2 argStart, Vector2 argEnd, AreaBoundsType boundsType, out Vector2 intersection) =>
        _readableAreaAdapter.TryGetBoundsIntersection(argStart, argEnd, boundsType, out intersection);

    public bool TryGetBoundsIntersection(Point[] points, AreaBoundsType boundsType, out Vector2 intersection) =>
        _readableAreaAdapter.TryGetBoundsIntersection(points, boundsType, out intersection);

    public List<Vector2> GetBoundsIntersections(Point[] points, AreaBoundsType boundsType) =>
        _readableAreaAdapter.GetBoundsIntersections(points, boundsType);

    /// <summary>Whether any part of a circle is inside.</summary>
    public bool IsRadiusInBounds(float radius, Vector3 pointToCheck, AreaBoundsType boundsType) =>
        _readableAreaAdapter.IsRadiusInBounds2D(radius, pointToCheck.ToXz(), boundsType, out _, out _);

    public bool IsRadiusFullyInBounds(float radius, Vector3 pointToCheck, AreaBoundsType boundsType) =>
        IsRadiusFullyInBounds(radius, pointToCheck, boundsType, out _, out _);

    public bool IsRadiusFullyInBounds(
        float radius, Vector3 pointToCheck, AreaBoundsType boundsType, out bool pointOutOfBound, out float distanceToBorderSquared) =>
        _readableAreaAdapter.IsRadiusFullyInBounds2D(
            radius, pointToCheck.ToXz(), boundsType, out pointOutOfBound, out distanceToBorderSquared);

    /// <summary>Tests only the corners: an edge between them may still leave the area.</summary>
    public bool IsRectFullyInBounds2D(Vector3 position, Vector3 size, Quaternion rotation, AreaBoundsType boundsType)
    {
        // With the check off, any footprint passes. Otherwise the circle encloses the footprint,
        // so when the whole circle is inside, the corners need no test. A 4 by 10 footprint whose
        // centre is 6 from the border fails the circle test at 7.07 and goes on to its corners.
        if (!IsBoundCheckEnabled(boundsType) || IsRadiusFullyInBounds(GetRadius(size), position, boundsType)) return true;
        var rectangle = Quadrilateral.CreateRectangle(position, rotation, size.X, size.Z);
        var isInside = IsInBounds2D(rectangle.BottomLeft, boundsType) && IsInBounds2D(rectangle.BottomRight, boundsType) &&
                       IsInBounds2D(rectangle.TopLeft, boundsType) && IsInBounds2D(rectangle.TopRight, boundsType);
        return TraceResult(isInside);
    }

    /// <summary>Whether any part is inside.</summary>
    public bool IsRectInBounds2D(Vector3 position, Vector3 size, Quaternion rotation, AreaBoundsType boundsType)
    {
        // A disabled check or a circle that reaches the area answers true before the rectangle is
        // built.
        if (!IsBoundCheckEnabled(boundsType) || IsRadiusInBounds(GetRadius(size), position, boundsType)) return true;
        var rectangle = Quadrilateral.CreateRectangle(position, rotation, size.X, size.Z);
        // One corner inside is enough here, while IsRectFullyInBounds2D needs all four.
        var isInside = IsInBounds2D(rectangle.BottomLeft, boundsType) || IsInBounds2D(rectangle.BottomRight, boundsType) ||
                       IsInBounds2D(rectangle.TopLeft, boundsType) || IsInBounds2D(rectangle.TopRight, boundsType);
        return TraceResult(isInside);
    }

    /// <summary>
    /// Logs how the corner test ended and hands the result back unchanged. Answers settled by the
    /// circle or by a disabled check return earlier and are not traced.
    /// </summary>
    private static bool TraceResult(bool isInside)
    {
        _logger.Trace(isInside ? "small  radius check - testing corners - success" : "small radius check - testing corners - fail");
        return isInside;
    }
}
