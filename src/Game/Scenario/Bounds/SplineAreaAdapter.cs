/*
 * Answers queries about the scene's areas by fetching the PolygonalSplineArea for an
 * AreaBoundsType from IScenarioBounds and passing the call on. The point and radius tests first
 * consult a bit mask of enabled checks, which two console commands change at run time. Extents,
 * polygons, closest points and border intersections ignore that mask and use the area even while
 * its check is off. The adapter keeps no geometry of its own, so InitializeBoundsArea and
 * UpdateSplines act directly on the scene's areas.
 */
using Korvex.Quendel.DevCon;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.Core.Scenario.Adapters;

/// <summary>The scene's spline areas. Each area's check can be disabled; everything then counts as inside.</summary>
public sealed class SplineAreaAdapter : IAreaAdapter
{
    private readonly IScenarioBounds _scenarioBounds;
    /// <summary>
    /// One bit per area whose check is on. The constructor combines the enum's values, so checks
    /// start enabled.
    /// </summary>
    private AreaBoundsType _areasWithBoundCheckEnabled;

    public SplineAreaAdapter(IScenarioBounds scenarioBounds)
    {
        _scenarioBounds = scenarioBounds;
        // Registration lets the console reach the CheatCommand methods on this instance; without a
        // console service the step is skipped.
        GlobalServices.Get<IDevConsoleService>()?.RegisterObject(this);
        foreach (var boundsType in Enum.GetValues<AreaBoundsType>()) _areasWithBoundCheckEnabled |= boundsType;
    }

    public Rect GetExtents(AreaBoundsType boundsType) => AreaOf(boundsType).GetExtents();

    public List<Polygon> GetPolygons(AreaBoundsType boundsType) => AreaOf(boundsType).GetPolygons();

    /// <summary>
    /// Tests for any shared bit: for a combination of areas, one enabled check is enough to give
    /// true.
    /// </summary>
    public bool IsBoundCheckEnabled(AreaBoundsType boundsType) => (boundsType & _areasWithBoundCheckEnabled) > 0;

    public Vector3 GetClosestPoint(Vector3 point, AreaBoundsType boundsType) => AreaOf(boundsType).GetClosestBoundaryPoint(point);

    public bool IsInBounds2D(Vector2 pointToCheck, AreaBoundsType boundsType) =>
        !IsBoundCheckEnabled(boundsType) || AreaOf(boundsType).IsInsideArea(pointToCheck);

    public bool IsInBounds2D(Vector3 pointToCheck, AreaBoundsType boundsType) =>
        !IsBoundCheckEnabled(boundsType) || AreaOf(boundsType).IsInsideArea(pointToCheck);

    /// <summary>
    /// When the check is off, PassesUnchecked returns true and || skips the area query. Otherwise
    /// the query runs and overwrites both out values. The area expects a squared radius, so 3 is
    /// passed as 9.
    /// </summary>
    public bool IsRadiusInBounds2D(
        float radius, Vector2 pointToCheck, AreaBoundsType boundsType, out bool pointOutOfBound, out float distanceToBorderSquared) =>
        PassesUnchecked(boundsType, out pointOutOfBound, out distanceToBorderSquared) ||
        AreaOf(boundsType).IsCircleWithSquaredRadiusInsideArea(
            radius * radius, pointToCheck, out pointOutOfBound, out distanceToBorderSquared);

    public bool IsRadiusFullyInBounds2D(
        float radius, Vector2 pointToCheck, AreaBoundsType boundsType, out bool pointOutOfBound, out float distanceToBorderSquared) =>
        PassesUnchecked(boundsType, out pointOutOfBound, out distanceToBorderSquared) ||
        AreaOf(boundsType).IsCircleWithSquaredRadiusFullyInsideArea(
            radius * radius, pointToCheck, out pointOutOfBound, out distanceToBorderSquared);

    public bool TryGetBoundsIntersection(Vector2 argStart, Vector2 argEnd, AreaBoundsType boundsType, out Vector2 intersection) =>
        AreaOf(boundsType).TryGetIntersectionWithBoundary(argStart, argEnd, out intersection);

    public bool TryGetBoundsIntersection(Point[] points, AreaBoundsType boundsType, out Vector2 intersection) =>
        AreaOf(boundsType).TryGetIntersectionWithBoundary(PositionsOf(points), out intersection);

    public List<Vector2> GetBoundsIntersections(Point[] points, AreaBoundsType boundsType) =>
        AreaOf(boundsType).GetIntersectionsWithBoundary(PositionsOf(points));

    public void SetBuildableAreaVisible(bool isVisible) => AreaOf(AreaBoundsType.BuildableArea).SetVisible(isVisible);

    public void InitializeBoundsArea(List<Polygon> polygons, AreaBoundsType boundsType) => AreaOf(boundsType).Initialize(polygons);

    [CheatCommand("EnableBoundCheck", "Set a bounds type active.", "", GameArea.Global)]
    public void EnableBoundCheck(AreaBoundsType boundsType) => _areasWithBoundCheckEnabled |= boundsType;

    /// <summary>
    /// Clears the bits of the given type and leaves the others, so IsInBounds2D then returns true
    /// for that area wherever the point lies.
    /// </summary>
    [CheatCommand("SetBoundsCheckInactive", "Set the bounds for the buildable area or camera active.", "", GameArea.Global)]
    public void DisableBoundCheck(AreaBoundsType boundsType) => _areasWithBoundCheckEnabled &= ~boundsType;

    public void UpdateSplines()
    {
        // Visits the enum's defined values, so a new AreaBoundsType needs a case in
        // ScenarioBounds.GetAreaBounds, or this loop throws.
        foreach (var boundsType in Enum.GetValues<AreaBoundsType>()) AreaOf(boundsType).UpdateSplines();
    }

    private static Vector3[] PositionsOf(Point[] points) => Array.ConvertAll(points, static point => point.Position);

    private PolygonalSplineArea AreaOf(AreaBoundsType boundsType) => _scenarioBounds.GetAreaBounds(boundsType);

    /// <summary>
    /// Fills the out values for the unchecked case: not out of bounds and infinitely far from the
    /// border, so a comparison with a distance limit sees no border nearby.
    /// </summary>
    private bool PassesUnchecked(AreaBoundsType boundsType, out bool pointOutOfBound, out float distanceToBorderSquared)
    {
        (pointOutOfBound, distanceToBorderSquared) = (false, float.PositiveInfinity);
        return !IsBoundCheckEnabled(boundsType);
    }
}
