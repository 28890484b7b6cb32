using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;

namespace Korvex.Vantor.Core.Structures.Snapping;

/// <summary>Finds the valid snapped placement for a structure near the finger. Used by the structure service and the structure brush.</summary>
public interface IStructureSnappingEvaluator
{
    /// <summary>Null when there is nothing to snap to. Position and rotation are the structure's before this move.</summary>
    StructureSnappingEvaluation? EvaluateSnapping(
        Vector3 worldPosition, Vector3 beingPlacedStructurePosition, Quaternion beingPlacedStructureRotation,
        IStructureConfig currentSelectedStructure, bool snapToBrushedStructures);

    /// <summary>For an unrotated structure that stands at the finger.</summary>
    StructureSnappingEvaluation? EvaluateSnapping(Vector3 worldPosition, IStructureConfig currentSelectedStructure, bool snapToBrushedStructures);
}
