/*
 * Decides whether the brush may place a structure at a point, and with which position and
 * rotation. Initialize starts loading a brush's props; GetPropPlacement then runs the checks on
 * loading, area and stroke time, snaps the next prop, validates the result and returns a placement
 * or null. It creates nothing itself, so the caller has to act on the returned placement. The time
 * of the last accepted placement carries over from one call to the next and spaces the structures
 * out.
 */
using Korvex.Vantor.Core.Brushing.Shared;
using Korvex.Vantor.Core.Brushing.StructureBrush.Config;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Snapping;
using Korvex.Vantor.Core.Structures.Snapping.Config;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Utilities.TimeUtils;
using Vantor.Common.Balancing.Model.Brush;

namespace Korvex.Vantor.Core.Brushing.StructureBrush.Services;

/// <inheritdoc cref="IStructureBrushPropPlacer"/>
public sealed class StructureBrushPropPlacer(IStructuresDataReader structuresDataReader, IStructureSnappingEvaluator snappingEvaluator)
    : PropPlacerBase<IStructureBrushConfig, StructureConfig, IStructureConfig>, IStructureBrushPropPlacer
{
    /// <summary>
    /// Brushed structures are in the list too, so a stroke is also checked against the pieces it
    /// has already placed.
    /// </summary>
    private static readonly StructureType[] _collidesWithStructuresOfType =
        [StructureType.BrushedStructure, StructureType.PurchasedStructure, StructureType.NotOwnedStructure];

    private readonly IAreaDataReader _areaDataReader = DataReaders.Cache.Require<IAreaDataReader>();
    private readonly int _tileSize = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<StructuresGlobalConfig>().TileSizeInMetres;

    private readonly IStructureBrushGlobalConfig _globalConfig =
        DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<StructureBrushGlobalConfig>();

    private readonly ISnappingConfig _snappingConfig =
        DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<StructureBrushSnapGlobalConfig>();

    /// <summary>
    /// Null until the first placement. A comparison with null is false, so the stroke time does not
    /// hold back the first structure.
    /// </summary>
    private float? _lastDrawTime;

    public void Initialize(ResourceRef<BrushResource> brushResource)
    {
        if (brushResource.IsValid()) LoadBrushAndProps(brushResource);
    }

    public StructurePropPlacement? GetPropPlacement(Vector3 worldPosition, Quaternion? drawDirection)
    {
        if (IsLoading || !_areaDataReader.FlagsEquals(worldPosition, AreaFlags.Free)) return null;
        var now = TimeUtils.Time;
        // With a stroke time of 0.2 and a last placement at 10.0, a call at 10.1 returns here,
        // before GetNextProp is asked for a prop.
        if (now - _lastDrawTime < _globalConfig.StrokeTime || GetNextProp().Config is not { } config) return null;

        var snap = snappingEvaluator.EvaluateSnapping(worldPosition, config, snapToBrushedStructures: true);
        var position = snap?.SnappedPosition ?? worldPosition;
        // The snapped rotation wins over the draw direction; without either, the structure is not
        // rotated.
        var rotation = snap?.Rotation ?? drawDirection ?? Quaternion.Identity;

        // At full size the second piece of a fence along a road would touch the road's cells and be refused.
        var size = config.GetSize(_tileSize);
        if (snap is not null) size = StructureSnappingEvaluator.GetValidationSize(size, _snappingConfig);
        var data = new StructurePlacementValidatorData(position, rotation, size, config, snap, _collidesWithStructuresOfType);
        if (structuresDataReader.IsValidatePlacement(data) != ValidationResult.Success) return null;
        // Set only on success, so a refused position does not delay the next attempt.
        _lastDrawTime = now;
        return new StructurePropPlacement(position, rotation, config);
    }
}
