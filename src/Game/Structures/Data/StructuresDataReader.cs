/*
 * Answers queries about structures by combining three sources: the persistent model for what is
 * stored, the transient model for dragging, selection and marks, and the view for ray casts and
 * overlaps. It changes neither model; StructuresDataWriter does that on the same two objects, so a
 * change shows up in the next read. Lists over the whole map skip the left-out structures, while
 * lookups by id and the log text still find them. Several getters hand out the live collection,
 * which must be copied before structures are added or removed during a loop.
 */
using System.Globalization;
using System.Text;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Structures.Adapters;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Core.Validation;
using Korvex.Vantor.Global.Configs;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Structures.Data;

/// <inheritdoc/>
public sealed class StructuresDataReader(
    StructurePersistentModel persistent,
    StructureTransientModel transient,
    IReadableStructureViewAdapter view,
    IValidationChain<StructurePlacementValidatorData> validationChain) : IStructuresDataReader
{
    private static readonly ILogger _logger = LoggerProvider.Get<StructuresDataReader>();

    /// <summary>
    /// Shared by all calls of BoxOverlapHashSet, to avoid allocating a set per query.
    /// </summary>
    private readonly HashSet<StructureId> _overlapping = [];

    public bool BeingPlacedStructureSelected => CurrentBeingPlacedStructureId != BeingPlacedStructureId.INVALID;

    /// <summary>
    /// The fallback has index -1, while issued indices start at 1, so it never matches a record.
    /// That is why the position and rotation getters below throw when nothing is dragged.
    /// </summary>
    public BeingPlacedStructureId CurrentBeingPlacedStructureId => transient.CurrentlyBeingPlacedStructureId ?? BeingPlacedStructureId.INVALID;

    public bool BeingPlacedStructurePositionValid => transient.CurrentPlacePositionIsValid;

    public Quaternion BeingPlacedStructureRotation => GetBeingPlacedStructure(CurrentBeingPlacedStructureId).Rotation;

    public Vector3 BeingPlacedStructurePosition => GetBeingPlacedStructure(CurrentBeingPlacedStructureId).Position;

    public Vector3 BeforeSnappingLocation => transient.LocationBeforeSnapping;

    public bool IsMovingStructure => transient.MoveFromId.HasValue;

    public StructureId MovingStructureId => transient.MoveFromId ?? StructureId.INVALID;

    public bool IsStructureSelected => transient.SelectedStructureResourceRef.IsValid();

    public ResourceRef<StructureResource> SelectedStructureResourceRef => transient.SelectedStructureResourceRef;

    /// <summary>
    /// Stored structures minus those whose kind is gone from the content. The usual case, with
    /// nothing left out, returns the dictionary's values without a filter. Both forms are live
    /// views, so the public methods copy them into new lists.
    /// </summary>
    private IEnumerable<StructureData> StructuresOnMap => transient.LeftOutStructures.Count == 0
        ? persistent.Structures.Values
        : persistent.Structures.Values.Where(structure => !transient.LeftOutStructures.Contains(structure.Id));

    private static IConfigDataReader Configs => DataReaders.Cache.Require<IConfigDataReader>();

    public StructureId GetNextStructureId(PlacementSource placementSource) => persistent.GetNextStructureId(placementSource);

    public StructureId? GetCurrentHighlightedStructureId() => transient.HighlightedStructureId;

    public BeingPlacedStructureId GetNextTemporaryStructureId() => transient.GetNextBeingPlacedStructureId();

    /// <summary>
    /// Also finds left-out structures, as does TryGetStructure; being found here does not prove
    /// that a structure is on the map.
    /// </summary>
    public StructureData GetStructure(StructureId structureId) => persistent.Structures[structureId];

    public bool TryGetStructure(StructureId structureId, out StructureData structure) =>
        persistent.Structures.TryGetValue(structureId, out structure);

    public StructureData GetBeingPlacedStructure(BeingPlacedStructureId beingPlacedStructureId) =>
        transient.BeingPlacedStructures[beingPlacedStructureId];

    public List<StructureData> GetAllStructuresData() => [.. StructuresOnMap];

    /// <summary>
    /// The live list, which shrinks when a structure is deleted or purchased. Copy it before doing
    /// either in a loop.
    /// </summary>
    public IReadOnlyList<StructureId> GetNotOwnedStructures() => transient.NotOwnedStructuresOrder;

    /// <summary>
    /// Looks up each listed id in the stored structures and throws if one is missing, so the list
    /// must never keep the id of a deleted structure.
    /// </summary>
    public List<StructureId> GetAllNotOwnedStructuresOfType(ResourceRef<StructureResource> resourceRef) =>
        transient.NotOwnedStructuresOrder.FindAll(id => GetStructure(id).ResourceRef == resourceRef);

    public StructureId GetOldestPlacedNotOwnedStructureId()
    {
        // New entries are appended, so the first one is the oldest.
        if (transient.NotOwnedStructuresOrder.Count > 0) return transient.NotOwnedStructuresOrder[0];
        _logger.Error("You tried to get the oldest placed not owned structure id but there were no not owned structures currently.");
        return StructureId.INVALID;
    }

    public List<StructureData> GetOwnedStructuresPlacedByUser() => [.. StructuresOnMap.Where(IsOwnedByUser)];

    public StructureType GetCurrentStructureType() => transient.SelectedStructureType;

    public StructureConfig? GetCurrentSelectedStructureConfig() => Configs.GetStructureConfig(transient.SelectedStructureResourceRef);

    /// <summary>
    /// Throws for an unknown id, because the structure is looked up first; null only means that its
    /// kind has no configuration.
    /// </summary>
    public StructureConfig? GetStructureConfig(StructureId structureId) => Configs.GetStructureConfig(GetStructure(structureId).ResourceRef);

    public IReadOnlyDictionary<StructureId, CollisionReason> GetInvalidStructures() => transient.InvalidStructures;

    public bool IsInvalid(StructureId structureId, out CollisionReason reason) => transient.InvalidStructures.TryGetValue(structureId, out reason);

    public bool IsPotentiallyPlacing() => transient.PotentialPlacementActive;

    public IReadOnlyList<StructureRaycastResult> RayCast(List<(Vector3 From, Vector3 To)> rays, bool onlyFirstHit) =>
        view.RayCast(rays, onlyFirstHit);

    public IReadOnlyList<StructureRaycastResult> RayCast(Vector3 from, Vector3 to) => view.RayCast(from, to);

    public bool TrySimpleRayCast(Vector3 from, Vector3 to, out StructureRaycastResult result) => view.TrySimpleRayCast(from, to, out result);

    public bool TrySimpleRayCast(Vector3 from, StructureId to, out StructureRaycastResult result) => view.TrySimpleRayCast(from, to, out result);

    public bool IsStructureSeen(Vector3 from, Vector3 to) => view.IsStructureSeen(from, to);

    public IReadOnlyList<StructureColliderCastResult> SphereOverlap(Vector3 position, float radius) => view.SphereOverlap(position, radius);

    public IReadOnlyList<StructureColliderCastResult> BoxOverlap(Vector3 position, Quaternion rotation, Vector3 size) =>
        view.BoxOverlap(position, rotation, size);

    /// <summary>
    /// Collapses several hits on one structure into a single entry. The next call clears and
    /// refills the same set, so copy it if two results are needed at once.
    /// </summary>
    public HashSet<StructureId> BoxOverlapHashSet(Vector3 position, Quaternion rotation, Vector3 size)
    {
        _overlapping.Clear();
        var hits = view.BoxOverlap(position, rotation, size);
        for (var i = 0; i < hits.Count; i++) _overlapping.Add(hits[i].HitStructure);
        return _overlapping;
    }

    public StructureSnappingEvaluation? GetLastSnappingEvaluation() => transient.LastStructureSnappingEvaluation;

    public ValidationResult IsValidatePlacement(StructurePlacementValidatorData data) => validationChain.Validate(data);

    /// <summary>
    /// Covers everything stored, including left-out structures: with 10 stored and 2 left out it
    /// prints 10, while GetAllStructuresData returns 8.
    /// </summary>
    public string Print()
    {
        var text = new StringBuilder();
        text.Append(CultureInfo.InvariantCulture, $"Printing {persistent.Structures.Count} structures\n");
        foreach (var structure in persistent.Structures.Values)
        {
            text.Append(
                CultureInfo.InvariantCulture, $"Building {structure.Id}, uniqueId {structure.ResourceRef.Guid}, Position {structure.Position}\n");
        }

        return text.ToString();
    }

    /// <summary>
    /// Counts what the given reader returns, not this object's own models. A kind without any owned
    /// structure has no entry, so look amounts up with a default of zero.
    /// </summary>
    public Dictionary<ResourceRef<StructureResource>, int> GetPlacedStructureAmounts(IStructuresDataReader structuresDataReader) =>
        structuresDataReader.GetAllStructuresData().Where(IsOwnedByUser).CountBy(static structure => structure.ResourceRef).ToDictionary();

    public IReadOnlyList<StructureId> GetUserStructurePlacementOrder() => persistent.UserStructurePlacementOrder;

    public int GetNotOwnedStructuresCount() => transient.NotOwnedStructuresOrder.Count;

    public bool GetStartPlacementImmediately() => transient.StartPlacementImmediately;

    /// <summary>
    /// Both conditions are needed: the layer excludes structures that belong to the map, and the
    /// type excludes brushed and not owned ones that the player placed.
    /// </summary>
    private static bool IsOwnedByUser(StructureData structure) =>
        structure is { Id.PlacementSource: PlacementSource.UserSpace, StructureType: StructureType.PurchasedStructure };
}
