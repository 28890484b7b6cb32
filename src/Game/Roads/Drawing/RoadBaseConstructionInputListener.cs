using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Graph;
using Korvex.Vantor.Core.Roads.Notifications;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Snapping.Config;
using Korvex.Vantor.Core.Structures.Validation;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.Core.Roads.InputHandling;

/// <summary>Adds snapping to built roads and the search for the stroke's crossings with them.</summary>
public class RoadBaseConstructionInputListener(RoadToolDependencies dependencies) : BaseConstructionInputListener(dependencies)
{
    private const RoadGraphViewType Built = RoadGraphViewType.Default;

    private readonly Action<RoadValidatedNotification> _publishValidated = NotificationBuses.Core.GetPublishDataAction<RoadValidatedNotification>();
    private readonly StrokeCrossings _crossings = new(dependencies.RoadGraphDataReader);

    public override InputTypes ListensTo => InputTypes.World;

    /// <summary>True while the stroke ends at the border because the pointer is beyond it.</summary>
    protected bool IsCutAtBorder { get; set; }

    /// <summary>Snaps to an end of the closest built road, or else to its body. The range is measured between the roads' edges.</summary>
    protected bool TrySnapPosition(Vector3 position, float snapRange, out Vector3 snapped)
    {
        snapped = position;
        var closest = RoadGraphDataReader.FindClosestPoint(position, Built);
        if (!closest.IsValid) return false;

        var builtType = RoadGraphDataReader.GetSegment(closest.SegmentId, Built).RoadResourceRef;
        var reach = HalfWidthOf(RoadGraphDataReader.GetActiveRoadResource()) + HalfWidthOf(builtType) + snapRange;
        var (first, last) = RoadGraphDataReader.GetCornerPointsOfSegment(closest.SegmentId, Built);
        var end = Vector3.Distance(position, first) < Vector3.Distance(position, last) ? first : last;

        if (Vector3.Distance(position, end) < reach) snapped = end;
        else if (closest.SplineDistanceSquared < reach * reach) snapped = closest.ClosestSplinePosition;
        else return false;

        return true;
    }

    /// <summary>Snaps as usual inside the buildable area; outside it, only to a road near the closest point of the border.</summary>
    protected bool TryGraceSnapping(ref Vector3 position)
    {
        var range = RoadSnappingGlobalConfig.SnappingRange;
        if (AreaBoundsAdapter.IsInBounds2D(position, AreaBoundsType.BuildableArea)) return TrySnapPosition(position, range, out position);

        var border = AreaBoundsAdapter.GetClosestPosition(position, AreaBoundsType.BuildableArea);
        var probe = border + Vectors.Normalize(position - border) * range;
        RoadDebugRays.DrawUpwards(probe, Color.White);
        if (!TrySnapPosition(probe, range, out var snapped)) return false;
        if (Vector3.Distance(snapped, border) >= RoadSnappingGlobalConfig.RoadGraceSnappingRange) return false;

        position = snapped;
        return true;
    }

    protected void UpdateIntersectionPoints()
    {
        IsEndSnapped = _crossings.Find(CurrentSegmentId, IntersectionPoints);
        RoadService.SetIntersectionData(IntersectionPoints);
    }

    /// <summary>
    /// Moving a point validates against the crossings as they were, so the result is recomputed with the current ones.
    /// </summary>
    protected ValidationResult Validate()
    {
        UpdateIntersectionPoints();
        var result = RoadService.ValidateRoad(CurrentSegmentId, RoadGraphViewType.Preview);
        RoadService.SetSegmentValidState(CurrentSegmentId, result == ValidationResult.Success, RoadGraphViewType.Preview);

        // A longer stroke or a wider curve would not help.
        if (IsCutAtBorder && result is ValidationResult.RoadFailLength or ValidationResult.RoadFailCurveAngle)
            _publishValidated(new RoadValidatedNotification(ValidationResult.RoadFailOutOfBounds));
        return result;
    }

    protected float HalfWidthOf(ResourceRef<RoadResource> roadType) => (ConfigDataReader.GetRoadConfig(roadType)?.Width ?? 0f) / 2f;
}
