/*
 * Finds where a dragged structure should snap. EvaluateSnapping first tries to reuse its previous
 * result; otherwise it collects the structures around the finger into _closeStructureCache and
 * hands that list to the terrace method, then to the line method if the first gives nothing valid.
 * FindFirstValid runs the proposed candidates through the placement rules in the order the method
 * returned them. The outcome, together with the finger position and drag id it belongs to, is kept
 * for the next call and also published through the static LastResult.
 */
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Snapping.Config;
using Korvex.Vantor.Core.Structures.Snapping.SnappingMethods;
using Korvex.Vantor.Core.Structures.Snapping.SnappingMethods.TerraceSnapping;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.Core.Structures.Snapping;

/// <summary>Evaluates terrace snapping before line snapping; the first valid candidate wins.</summary>
public sealed class StructureSnappingEvaluator : IStructureSnappingEvaluator
{
    /// <summary>
    /// StructureCollisionValidator ignores types that are not listed here. BrushedStructure is
    /// absent, so a snap candidate may overlap brushed structures.
    /// </summary>
    private static readonly StructureType[] _placementCollidesWith = [StructureType.PurchasedStructure, StructureType.NotOwnedStructure];
    private static readonly HostValue<StructureSnappingEvaluation?> _lastResultOfAnyEvaluator = new(static () => null);

    private readonly ISnappingConfig _snappingConfig;
    private readonly StructuresGlobalConfig _structuresGlobalConfig;
    private readonly IStructuresDataReader _structuresDataReader;
    /// <summary>
    /// One list reused by all evaluations to avoid allocating while dragging. Its content holds
    /// until the next GatherCloseStructures call, so a snapping method must not keep a reference
    /// and expect it to stay the same.
    /// </summary>
    private readonly List<StructureColliderCastResult> _closeStructureCache = [];
    private readonly SnappingMethodBase _structureLineSnappingMethod;
    private readonly SnappingMethodBase _structureTerraceSnappingMethod;
    private StructureSnappingEvaluation? _lastResult;
    private Vector3 _lastFingerPosition;
    private BeingPlacedStructureId _lastDrag = BeingPlacedStructureId.INVALID;

    public StructureSnappingEvaluator(
        ISnappingConfig snappingConfig, IStructuresDataReader structuresDataReader, IConfigDataReader configDataReader,
        RoadGraphDataReader roadGraphDataReader)
    {
        _snappingConfig = snappingConfig;
        _structuresDataReader = structuresDataReader;
        _structuresGlobalConfig = configDataReader.GetGlobalConfig<StructuresGlobalConfig>();
        _structureLineSnappingMethod =
            new StructureLineSnappingMethod(structuresDataReader, roadGraphDataReader, snappingConfig, _structuresGlobalConfig);
        _structureTerraceSnappingMethod = new StructureTerraceSnappingMethod(structuresDataReader, _structuresGlobalConfig, snappingConfig);
    }

    /// <summary>The latest result of any evaluator, for display. Each evaluator reuses only its own.</summary>
    public static StructureSnappingEvaluation? LastResult => _lastResultOfAnyEvaluator.Value;

    /// <summary>The size at which a snapped structure is validated. At full size it would collide with the neighbours it touches.</summary>
    public static Vector3 GetValidationSize(Vector3 size, ISnappingConfig config) => new(
        MathF.Max(1, size.X - config.ReducedValidationStructureSize), size.Y, MathF.Max(1, size.Z - config.ReducedValidationStructureSize));

    public StructureSnappingEvaluation? EvaluateSnapping(
        Vector3 worldPosition, Vector3 beingPlacedStructurePosition, Quaternion beingPlacedStructureRotation,
        IStructureConfig currentSelectedStructure, bool snapToBrushedStructures)
    {
        // On reuse the stored finger position stays untouched. Distance is therefore measured from
        // where the result was evaluated, and many small movements add up until they trigger a new
        // evaluation.
        if (CanReuseLastResult(worldPosition)) return _lastResult;
        _lastFingerPosition = worldPosition;
        _lastDrag = _structuresDataReader.CurrentBeingPlacedStructureId;
        GatherCloseStructures(worldPosition, currentSelectedStructure, snapToBrushedStructures);
        // The line method does not run at all when a terrace candidate passes validation. A
        // terrace candidate that is found but refused still lets it run.
        _lastResult = Evaluate(_structureTerraceSnappingMethod) ?? Evaluate(_structureLineSnappingMethod);
        // Null is published too, so LastResult does not keep a snap that this evaluation no longer
        // found. A reused result returns earlier and leaves the shared value as it is.
        _lastResultOfAnyEvaluator.Value = _lastResult;
        return _lastResult;

        StructureSnappingEvaluation? Evaluate(SnappingMethodBase method) => FindFirstValid(
            method.PerformStructureSnappingEvaluation(
                worldPosition, beingPlacedStructurePosition, beingPlacedStructureRotation, currentSelectedStructure, _closeStructureCache),
            currentSelectedStructure);
    }

    /// <summary>
    /// For callers without a structure pose: the finger stands in for the structure's position, and
    /// the rotation is identity.
    /// </summary>
    public StructureSnappingEvaluation? EvaluateSnapping(
        Vector3 worldPosition, IStructureConfig currentSelectedStructure, bool snapToBrushedStructures) =>
        EvaluateSnapping(worldPosition, worldPosition, Quaternion.Identity, currentSelectedStructure, snapToBrushedStructures);

    // A result that outlived its drag would put the next structure into the one just placed there.
    private bool CanReuseLastResult(Vector3 finger)
    {
        var range = _snappingConfig.ReuseLastResultRange;
        var isSameDrag = _lastDrag != BeingPlacedStructureId.INVALID && _lastDrag == _structuresDataReader.CurrentBeingPlacedStructureId;
        // Squared values avoid a root: with a range of 2, a finger 1.9 away reuses the result
        // (3.61 < 4) and one exactly 2 away does not. A range of 0 turns reuse off. A null result
        // is evaluated again on each call.
        return isSameDrag && _lastResult is not null && Vector3.DistanceSquared(_lastFingerPosition, finger) < range * range;
    }

    private void GatherCloseStructures(Vector3 finger, IStructureConfig structure, bool includeBrushed)
    {
        // The structure's own extent is part of the radius, so a large structure finds neighbours
        // further from the finger than a small one does.
        var radius = structure.GetStructureXZMaxExtent(_structuresGlobalConfig.TileSizeInMetres) + _snappingConfig.StructureCollisionSize;
        var hits = _structuresDataReader.SphereOverlap(finger, radius);
        _closeStructureCache.Clear();
        for (var i = 0; i < hits.Count; i++)
        {
            if (includeBrushed || _structuresDataReader.GetStructure(hits[i].HitStructure).StructureType != StructureType.BrushedStructure)
                _closeStructureCache.Add(hits[i]);
        }
    }

    private StructureSnappingEvaluation? FindFirstValid(IReadOnlyList<StructureSnappingEvaluation> candidates, IStructureConfig structure)
    {
        // With a reduction of 2, a footprint of 10 by 2 metres is tested as 8 by 1, because the
        // lower limit of 1 keeps narrow structures from shrinking to nothing. Height is not
        // reduced.
        var reducedSize = GetValidationSize(structure.GetSize(_structuresGlobalConfig.TileSizeInMetres), _snappingConfig);
        for (var i = 0; i < candidates.Count; i++)
        {
            var candidate = candidates[i];
            // The candidate travels with its own data so that the rules can make exceptions for
            // it, such as ignoring the neighbour it snaps to.
            var data = new StructurePlacementValidatorData(
                candidate.SnappedPosition, candidate.Rotation, reducedSize, structure, candidate, _placementCollidesWith);
            if (_structuresDataReader.IsValidatePlacement(data) == ValidationResult.Success) return candidate;
        }

        return null;
    }
}
