using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Validation;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.Core.Roads.Services;

/// <summary>
/// The only way to change roads. A stroke is drawn into the preview graph and then committed or cancelled.
/// Edits read geometry that the road controller builds while it handles their notifications, and the bus queues nested
/// publications: never create, move, commit or destroy roads from a handler of the Core bus.
/// </summary>
public interface IRoadService : IService
{
    /// <summary>
    /// Publishes notifications for the stored roads once their splines exist. With crossings given, the nodes are rebuilt from
    /// them.
    /// </summary>
    void LoadExistingData(
        Dictionary<Vector3, SplineIntersectionData>? intersectionData, Dictionary<SegmentId, List<float>> pointPercentages);

    /// <summary>Moving a preview point validates its segment.</summary>
    void SetPointPosition(PointId pointId, Vector3 position, RoadGraphViewType roadGraphView, bool setMarkerPosition);

    void RemovePoint(PointId pointId, RoadGraphViewType roadGraphView);

    /// <summary>Only valid for the segment that was created last in the graph.</summary>
    PointId AppendPoint(Vector3 position, SegmentId segmentId, RoadGraphViewType roadGraphView, bool setMarkerPosition);

    ValidationResult ValidateRoad(SegmentId segmentId, RoadGraphViewType roadGraphView);

    void SetSegmentValidState(SegmentId segmentId, bool isValid, RoadGraphViewType roadGraphViewType);

    /// <summary>Builds the preview, with a junction at each crossing given to <see cref="SetIntersectionData"/>.</summary>
    void CommitPreview();

    SegmentId CreateSegment(
        Vector3 startPosition, Vector3 endPosition, Vector3 controlPointPosition, RoadGraphViewType roadGraphView,
        ResourceRef<RoadResource> roadResource);

    /// <summary>
    /// Does nothing for a layer that may not be deleted. The flags select where two collinear roads left at a junction are
    /// merged: inside or outside the buildable area.
    /// </summary>
    void DestroySegment(SegmentId segmentId, RoadGraphViewType type, bool mergeNodesAtInsideCorners, bool mergeNodesAtOutsideCorners);

    /// <summary>Destroys every road whose layer may be deleted.</summary>
    void DestroyAllRoads();

    /// <summary>Discards the preview and unmarks what lay under it. Safe to call from a bus handler.</summary>
    void CancelPlacement();

    /// <summary>Sets the road type of new strokes. Every change of the build tool clears it.</summary>
    void SetSelectedRoadResource(ResourceRef<RoadResource> roadResourceRef);

    /// <summary>Sets the crossings of the stroke with built roads. The map is kept, not copied.</summary>
    void SetIntersectionData(Dictionary<Vector3, SplineIntersectionData> previewNodes);

    /// <summary>Records the circle of road cells that a junction occupies.</summary>
    void SetAreaCircle(NodeId nodeId, Vector3 center, float radius);

    /// <summary>Stores one percentage for each point of the segment, in point order.</summary>
    void SetSegmentPercentages(SegmentId segmentId, float[] percentages, RoadGraphViewType type);
}
