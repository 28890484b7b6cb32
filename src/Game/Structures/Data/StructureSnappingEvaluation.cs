using Korvex.Vantor.Core.Roads.Data;

namespace Korvex.Vantor.Core.Structures.Data;

/// <summary>The placement proposed by one snapping evaluator. The default value means none.</summary>
/// <param name="SegmentId">The road snapped to, if any.</param>
/// <param name="StructureId">The structure snapped to, if any.</param>
/// <param name="ResponsibleEvaluator">The name of the evaluator.</param>
public readonly record struct StructureSnappingEvaluation(
    Quaternion Rotation,
    Vector3 SnappedPosition,
    bool IsValidSnapResult,
    SegmentId? SegmentId,
    StructureId? StructureId,
    Vector3 LineSnappingPosition,
    Vector3 LineSnapNormal,
    float Weight,
    string? ResponsibleEvaluator)
{
    public static StructureSnappingEvaluation SnapAt(
        Vector3 worldPosition, Quaternion rotation, SegmentId? segmentId, StructureId? structureId, Vector3 lineSnappingPosition,
        Vector3 lineSnapNormal, float weight, string responsibleEvaluator) =>
        new(rotation, worldPosition, true, segmentId, structureId, lineSnappingPosition, lineSnapNormal, weight, responsibleEvaluator);

    public static StructureSnappingEvaluation StructureSnap(
        Vector3 worldPosition, Quaternion rotation, StructureId? structureId, float weight, string responsibleEvaluator) =>
        SnapAt(worldPosition, rotation, null, structureId, Vector3.Zero, Vector3.Zero, weight, responsibleEvaluator);
}
