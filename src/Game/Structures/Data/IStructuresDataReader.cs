using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Validation;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Structures.Data;

/// <summary>
/// Read access to the placed structures and to the one being dragged. Casts return reused collections that are valid until the
/// next cast of the same kind; copy them before changing structures.
/// </summary>
public interface IStructuresDataReader : IDataReader
{
    /// <summary>True while a structure is being dragged.</summary>
    bool BeingPlacedStructureSelected { get; }

    /// <summary>Invalid when nothing is being dragged.</summary>
    BeingPlacedStructureId CurrentBeingPlacedStructureId { get; }

    bool BeingPlacedStructurePositionValid { get; }

    /// <summary>Throws when nothing is being dragged.</summary>
    Quaternion BeingPlacedStructureRotation { get; }

    /// <inheritdoc cref="BeingPlacedStructureRotation"/>
    Vector3 BeingPlacedStructurePosition { get; }

    Vector3 BeforeSnappingLocation { get; }

    /// <summary>True when the dragged structure was picked up from the map.</summary>
    bool IsMovingStructure { get; }

    /// <summary>Invalid when no placed structure is being moved.</summary>
    StructureId MovingStructureId { get; }

    bool IsStructureSelected { get; }

    ResourceRef<StructureResource> SelectedStructureResourceRef { get; }

    StructureId GetNextStructureId(PlacementSource placementSource);

    /// <summary>The structure that was tapped last. It may have been destroyed since.</summary>
    StructureId? GetCurrentHighlightedStructureId();

    BeingPlacedStructureId GetNextTemporaryStructureId();

    /// <summary>Throws for an unknown id.</summary>
    StructureData GetStructure(StructureId structureId);

    bool TryGetStructure(StructureId structureId, out StructureData structure);

    StructureData GetBeingPlacedStructure(BeingPlacedStructureId beingPlacedStructureId);

    List<StructureData> GetAllStructuresData();

    /// <summary>Oldest first.</summary>
    IReadOnlyList<StructureId> GetNotOwnedStructures();

    /// <summary>A new list, oldest first.</summary>
    List<StructureId> GetAllNotOwnedStructuresOfType(ResourceRef<StructureResource> resourceRef);

    StructureId GetOldestPlacedNotOwnedStructureId();

    List<StructureData> GetOwnedStructuresPlacedByUser();

    StructureType GetCurrentStructureType();

    /// <summary>Null when no configuration is registered for the kind.</summary>
    StructureConfig? GetCurrentSelectedStructureConfig();

    /// <inheritdoc cref="GetCurrentSelectedStructureConfig"/>
    StructureConfig? GetStructureConfig(StructureId structureId);

    IReadOnlyDictionary<StructureId, CollisionReason> GetInvalidStructures();

    bool IsInvalid(StructureId structureId, out CollisionReason reason);

    bool IsPotentiallyPlacing();

    /// <summary>Each structure is reported once, for the first ray that hits it.</summary>
    IReadOnlyList<StructureRaycastResult> RayCast(List<(Vector3 From, Vector3 To)> rays, bool onlyFirstHit);

    IReadOnlyList<StructureRaycastResult> RayCast(Vector3 from, Vector3 to);

    /// <summary>
    /// Finds the structure that is seen along the line: the first whose model it meets, or else a small one close to it, or else the one on
    /// whose plot it ends.
    /// </summary>
    bool TrySimpleRayCast(Vector3 from, Vector3 to, out StructureRaycastResult result);

    /// <summary>Finds where a ray towards the structure's pivot hits that structure, ignoring all others.</summary>
    bool TrySimpleRayCast(Vector3 from, StructureId to, out StructureRaycastResult result);

    /// <summary>
    /// True if the line meets the model of a structure before that of a plant, or meets neither and passes close to a small structure.
    /// </summary>
    bool IsStructureSeen(Vector3 from, Vector3 to);

    IReadOnlyList<StructureColliderCastResult> SphereOverlap(Vector3 position, float radius);

    IReadOnlyList<StructureColliderCastResult> BoxOverlap(Vector3 position, Quaternion rotation, Vector3 size);

    /// <summary>The caller may modify the set.</summary>
    HashSet<StructureId> BoxOverlapHashSet(Vector3 position, Quaternion rotation, Vector3 size);

    StructureSnappingEvaluation? GetLastSnappingEvaluation();

    ValidationResult IsValidatePlacement(StructurePlacementValidatorData data);

    /// <summary>Lists all structures for the log.</summary>
    string Print();

    /// <summary>Counts the player's purchased structures per kind.</summary>
    Dictionary<ResourceRef<StructureResource>, int> GetPlacedStructureAmounts(IStructuresDataReader structuresDataReader);

    /// <summary>The player's hand-placed structures, oldest first.</summary>
    IReadOnlyList<StructureId> GetUserStructurePlacementOrder();

    int GetNotOwnedStructuresCount();

    bool GetStartPlacementImmediately();
}
