/*
 * Stands in for a scene's areas with fixed answers and no state. Point and circle tests answer
 * false, but IsBoundCheckEnabled does too, so the rectangle tests in AreaBoundsAdapter return true
 * before they test anything. The visibility and check switches do nothing, while setting outlines
 * or asking for the list of intersections throws.
 */
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.Core.Scenario.Adapters;

/// <summary>Null object for scenes without areas: nothing is inside, and areas cannot be set.</summary>
public sealed class NullAreaAdapter : IAreaAdapter
{
    public Rect GetExtents(AreaBoundsType boundsType) => default;

    public List<Polygon>? GetPolygons(AreaBoundsType boundsType) => null;

    public bool IsBoundCheckEnabled(AreaBoundsType boundsType) => false;

    /// <summary>
    /// Returns the point itself, so a distance measured to the result is zero.
    /// </summary>
    public Vector3 GetClosestPoint(Vector3 point, AreaBoundsType boundsType) => point;

    public bool IsInBounds2D(Vector2 pointToCheck, AreaBoundsType boundsType) => false;

    public bool IsInBounds2D(Vector3 pointToCheck, AreaBoundsType boundsType) => false;

    /// <summary>
    /// Both outputs are constants, not measurements; only the return value carries an answer.
    /// </summary>
    public bool IsRadiusInBounds2D(
        float radius, Vector2 pointToCheck, AreaBoundsType boundsType, out bool pointOutOfBound, out float distanceToBorderSquared)
    {
        (pointOutOfBound, distanceToBorderSquared) = (false, 0f);
        return false;
    }

    public bool IsRadiusFullyInBounds2D(
        float radius, Vector2 pointToCheck, AreaBoundsType boundsType, out bool pointOutOfBound, out float distanceToBorderSquared)
    {
        (pointOutOfBound, distanceToBorderSquared) = (false, 0f);
        return false;
    }

    public bool TryGetBoundsIntersection(Vector2 argStart, Vector2 argEnd, AreaBoundsType boundsType, out Vector2 intersection)
    {
        intersection = Vector2.Zero;
        return false;
    }

    public bool TryGetBoundsIntersection(Point[] points, AreaBoundsType boundsType, out Vector2 intersection)
    {
        intersection = Vector2.Zero;
        return false;
    }

    /// <summary>
    /// Throws, where the two Try methods above merely report no hit.
    /// </summary>
    public List<Vector2> GetBoundsIntersections(Point[] points, AreaBoundsType boundsType) => throw new NotImplementedException();

    public void SetBuildableAreaVisible(bool isVisible)
    {
    }

    /// <summary>
    /// Throws instead of ignoring the outlines, so AreaBoundsCreator.CreateAreaBounds needs a scene
    /// with real areas.
    /// </summary>
    public void InitializeBoundsArea(List<Polygon> polygons, AreaBoundsType boundsType) => throw new NotImplementedException();

    public void EnableBoundCheck(AreaBoundsType boundsType)
    {
    }

    public void DisableBoundCheck(AreaBoundsType boundsType)
    {
    }

    public void UpdateSplines()
    {
    }
}
