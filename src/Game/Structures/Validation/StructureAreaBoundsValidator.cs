using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Snapping.Config;
using Korvex.Vantor.Core.Validation;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.Core.Structures.Validation;

/// <summary>Keeps structures inside the buildable area. A snapped structure may stick out of it.</summary>
public sealed class StructureAreaBoundsValidator : IValidator<StructurePlacementValidator, StructurePlacementValidatorData>
{
    private readonly AreaBoundsAdapter _areaBoundsAdapter = DataReaders.Cache.Require<AreaBoundsAdapter>();

    private readonly StructureSnappingGlobalConfig _structureSnappingGlobalConfig =
        DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<StructureSnappingGlobalConfig>();

    public void Validate(StructurePlacementValidator context, StructurePlacementValidatorData data)
    {
        if (IsInBounds(data)) context.Succeed();
        else context.Fail(ValidationResult.StructureFailOutOfBounds);
    }

    private bool IsInBounds(in StructurePlacementValidatorData data)
    {
        if (!_areaBoundsAdapter.IsBoundCheckEnabled(AreaBoundsType.BuildableArea)) return true;
        if (_areaBoundsAdapter.IsRectFullyInBounds2D(data.Position, data.Size, data.Rotation, AreaBoundsType.BuildableArea)) return true;
        if (data.StructureSnappingEvaluation is not { } snap) return false;

        // A terrace snap has no line; testing its zero line position would let a row of houses leave the board.
        if (snap.LineSnapNormal == Vector3.Zero) return false;

        var gracePoint = snap.LineSnappingPosition + snap.LineSnapNormal * _structureSnappingGlobalConfig.StructureGraceSnappingRange;
        return _areaBoundsAdapter.IsInBounds2D(gracePoint, AreaBoundsType.BuildableArea);
    }
}
