using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.Core.Scenario.Adapters;

/// <summary>Queries the areas of the loaded scenario. 2D points are world x and z.</summary>
public interface IReadableAreaAdapter
{
    Rect GetExtents(AreaBoundsType boundsType);

    /// <summary>Null in a scene without areas.</summary>
    List<Polygon>? GetPolygons(AreaBoundsType boundsType);

    bool IsBoundCheckEnabled(AreaBoundsType boundsType);

    Vector3 GetClosestPoint(Vector3 point, AreaBoundsType boundsType);

    /// <summary>True everywhere while the area's check is off.</summary>
    bool IsInBounds2D(Vector2 pointToCheck, AreaBoundsType boundsType);

    /// <inheritdoc cref="IsInBounds2D(Vector2, AreaBoundsType)"/>
    bool IsInBounds2D(Vector3 pointToCheck, AreaBoundsType boundsType);

    /// <summary>Whether any part of a circle is inside.</summary>
    bool IsRadiusInBounds2D(
        float radius, Vector2 pointToCheck, AreaBoundsType boundsType, out bool pointOutOfBound, out float distanceToBorderSquared);

    bool IsRadiusFullyInBounds2D(
        float radius, Vector2 pointToCheck, AreaBoundsType boundsType, out bool pointOutOfBound, out float distanceToBorderSquared);

    bool TryGetBoundsIntersection(Vector2 argStart, Vector2 argEnd, AreaBoundsType boundsType, out Vector2 intersection);

    bool TryGetBoundsIntersection(Point[] points, AreaBoundsType boundsType, out Vector2 intersection);

    List<Vector2> GetBoundsIntersections(Point[] points, AreaBoundsType boundsType);
}

/// <summary>Changes the areas of the loaded scenario.</summary>
public interface IWritableAreaAdapter
{
    void SetBuildableAreaVisible(bool isVisible);

    void InitializeBoundsArea(List<Polygon> polygons, AreaBoundsType boundsType);

    void EnableBoundCheck(AreaBoundsType boundsType);

    void DisableBoundCheck(AreaBoundsType boundsType);

    void UpdateSplines();
}

/// <summary>Where the player may build and move the camera. Null objects and the scene's outlines implement it.</summary>
public interface IAreaAdapter : IReadableAreaAdapter, IWritableAreaAdapter;
