/*
 * Carries the result of a search for the closest road, with validity resting on the point id
 * alone. A default instance holds point index 0, not -1, so it counts as valid; use Invalid to
 * report that nothing was found.
 */
namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>The closest position on a graph's roads, and the corresponding road point.</summary>
public readonly struct RoadProximityEvaluation(
    Vector3 closestSplinePosition, float splinePercentage, float splineDistanceSquared, SegmentId segmentId, PointId closestPointId)
{
    /// <summary>Nothing was found.</summary>
    public static readonly RoadProximityEvaluation Invalid = new(PointId.INVALID);

    /// <summary>
    /// The segment id becomes index 0 here, not SegmentId.INVALID, so check IsValid before reading
    /// it.
    /// </summary>
    public RoadProximityEvaluation(PointId closestPointId)
        : this(default, default, default, default, closestPointId)
    {
    }

    public Vector3 ClosestSplinePosition { get; } = closestSplinePosition;

    public float SplinePercentage { get; } = splinePercentage;

    /// <summary>
    /// Compare it with a squared range: for a reach of 3, test against 9.
    /// </summary>
    public float SplineDistanceSquared { get; } = splineDistanceSquared;

    public SegmentId SegmentId { get; } = segmentId;

    public PointId ClosestPointId { get; } = closestPointId;

    public bool IsValid => ClosestPointId != PointId.INVALID;
}
