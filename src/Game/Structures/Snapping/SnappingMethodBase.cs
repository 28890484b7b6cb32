using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Snapping.Config;

namespace Korvex.Vantor.Core.Structures.Snapping.SnappingMethods;

/// <summary>One way of producing snap candidates for the snapping evaluator.</summary>
public abstract class SnappingMethodBase(
    IStructuresDataReader structuresDataReader, StructuresGlobalConfig structuresGlobalConfig, ISnappingConfig snappingConfig)
{
    protected IStructuresDataReader StructuresDataReader { get; } = structuresDataReader;

    protected StructuresGlobalConfig StructuresGlobalConfig { get; } = structuresGlobalConfig;

    protected ISnappingConfig SnappingConfig { get; } = snappingConfig;

    /// <summary>The candidates, best first and not yet validated. The list is reused by the next call.</summary>
    public abstract IReadOnlyList<StructureSnappingEvaluation> PerformStructureSnappingEvaluation(
        Vector3 worldFingerPosition, Vector3 beingPlacedStructurePosition, Quaternion beingPlacedStructureRotation,
        IStructureConfig structure, IReadOnlyList<StructureColliderCastResult> closeStructures);

    /// <summary>True when the point is inside a rotated box on the ground plane, its border included.</summary>
    protected static bool IsInBox(Vector3 point, Vector3 center, Quaternion rotation, Vector3 halfSize, float margin)
    {
        var local = Vector3.Transform(point - center, Quaternion.Conjugate(rotation));
        return MathF.Abs(local.X) <= halfSize.X + margin && MathF.Abs(local.Z) <= halfSize.Z + margin;
    }
}
