/*
 * Decides whether a placement collides with a road, using two different tests. Without a snapped
 * road segment, the footprint must not touch any cell flagged as road. With one, a shrunken
 * footprint is checked against road cells other than those of the snapped road, and RoadClearance
 * then measures the given footprint against the roads' centre lines.
 */
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Validation;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Core.Structures.Validation;

/// <summary>Refuses a placement on road cells. A structure may overlap the edge of the road it snaps to.</summary>
public sealed class StructureRoadAreaFlagsValidator : IValidator<StructurePlacementValidator, StructurePlacementValidatorData>
{
    /// <summary>
    /// Taken off the whole width and length, so 7.5 from each side.
    /// </summary>
    private static readonly Vector3 _roadSnappingReducedFlagSize = new(15, 0, 15);

    private readonly IAreaDataReader _areaDataReader = DataReaders.Cache.Require<IAreaDataReader>();
    private readonly RoadGraphDataReader _roadGraphDataReader = DataReaders.Cache.Require<RoadGraphDataReader>();
    private readonly RoadClearance _clearance = new(DataReaders.Cache.Require<RoadGraphDataReader>());

    public void Validate(StructurePlacementValidator context, StructurePlacementValidatorData data)
    {
        // The clearance test runs only if the cell test found nothing. It uses the unshrunken size
        // and so covers the outer band that the cell test leaves out.
        var collides = data.StructureSnappingEvaluation?.SegmentId is { } segmentId
            ? CheckAreaCollisionExcludingSnappedRoad(segmentId, data) || _clearance.OverlapsRoad(data.Position, data.Rotation, data.Size)
            : CoversRoad(Quadrilateral.CreateRectangle(data.Position, data.Rotation, data.Size.X, data.Size.Z));
        if (collides) context.Fail(ValidationResult.StructureFailCollidesWithRoad);
        else context.Succeed();
    }

    private bool CoversRoad(in Quadrilateral footprint) => _areaDataReader.AnySameFlagSet(footprint, AreaFlags.Road, false);

    private bool CheckAreaCollisionExcludingSnappedRoad(SegmentId segmentId, in StructurePlacementValidatorData data)
    {
        var segment = _roadGraphDataReader.GetSegment(segmentId, RoadGraphViewType.Default);
        // Without a config the road's width is unknown and its cells cannot be excluded, so the
        // placement counts as colliding.
        if (Assets.GetFromCache<RoadConfig>(segment.RoadResourceRef.Get().ConfigFile!) is not { } config) return true;

        // A footprint of 20 by 12 becomes 5 by 1: 12 - 15 is negative and is raised to 1.
        var size = Vector3.Max(data.Size - _roadSnappingReducedFlagSize, Vector3.One);
        var footprint = Quadrilateral.CreateRectangle(data.Position, data.Rotation, size.X, size.Z);

        // Rasterizing the whole road is the expensive part, and is rarely needed.
        if (!CoversRoad(footprint)) return false;
        var snappedRoad = _roadGraphDataReader.GetRoadArea(
            segment.FirstPoint, segment.LastPoint, config.Width, true, true, RoadGraphViewType.Default, Vector3.Zero);
        // The footprint is already known to cover road cells here. If no area can be built for the
        // snapped road, they cannot be attributed to it and count as a collision.
        return snappedRoad is null || _areaDataReader.AnySameFlagsSet(footprint, snappedRoad, AreaFlags.Road, false);
    }
}
