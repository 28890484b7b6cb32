/*
 * Changes the two structure models and keeps their dictionaries and order lists in step. A drag
 * creates a temporary record, selects it and moves it; CopyTransientStructureToPersistent then
 * stores it under a new id, and must run before ClearBeingPlacedStructure removes the record. The
 * methods neither validate a placement nor touch the view, so the caller handles both.
 */
using Korvex.Vantor.Core.PlacementSources.Data;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Structures.Data;

/// <summary>Write access to the structure models. Only the structure service holds it.</summary>
public sealed class StructuresDataWriter(StructurePersistentModel persistent, StructureTransientModel transient) : IDataWriter
{
    /// <summary>
    /// Uses up an index of the layer: if 4 was the last one issued, the new structure gets 5.
    /// </summary>
    public StructureData CreateStructure(
        Vector3 position, Quaternion rotation, ResourceRef<StructureResource> resourceRef, StructureType type, PlacementSource source)
    {
        var structure = new StructureData(persistent.CommitAndGetNextStructureId(source), resourceRef, position, rotation, type);
        AddStructure(structure);
        return structure;
    }

    /// <summary>
    /// Keeps the id it is given and does not advance the layer's counter. A duplicate id throws
    /// before either order list changes. Brushed structures enter neither list, and a structure
    /// added again goes to the end.
    /// </summary>
    public void AddStructure(StructureData structure)
    {
        persistent.Structures.Add(structure.Id, structure);
        if (structure.StructureType == StructureType.BrushedStructure) return;
        if (structure.StructureType == StructureType.NotOwnedStructure) AddNotOwnedStructureReference(structure.Id);
        if (structure.Id.PlacementSource == PlacementSource.UserSpace) persistent.UserStructurePlacementOrder.Add(structure.Id);
    }

    /// <summary>The temporary record stays until <see cref="ClearBeingPlacedStructure"/>.</summary>
    public StructureData CopyTransientStructureToPersistent(BeingPlacedStructureId id)
    {
        var dragged = transient.BeingPlacedStructures[id];
        return CreateStructure(dragged.Position, dragged.Rotation, dragged.ResourceRef, dragged.StructureType, dragged.Id.PlacementSource);
    }

    /// <summary>
    /// Does nothing for an unknown id. An invalid mark or a highlight on the structure remains
    /// until it is cleared separately.
    /// </summary>
    public void DeleteStructure(StructureId id)
    {
        persistent.Structures.Remove(id);
        RemoveNotOwnedStructureReference(id);
        persistent.UserStructurePlacementOrder.Remove(id);
    }

    public void LeaveOutStructure(StructureId id) => transient.LeftOutStructures.Add(id);

    public void AddNotOwnedStructureReference(StructureId id) => transient.NotOwnedStructuresOrder.Add(id);

    public void RemoveNotOwnedStructureReference(StructureId id) => transient.NotOwnedStructuresOrder.Remove(id);

    /// <summary>
    /// Leaves the list of not owned structures alone; use SetToPurchased or SetToNotOwned where it
    /// must follow the type.
    /// </summary>
    public void ChangeStructureType(StructureId id, StructureType type)
    {
        var old = persistent.Structures[id];
        persistent.Structures[id] = new StructureData(id, old.ResourceRef, old.Position, old.Rotation, type);
    }

    public void SetToPurchased(StructureId id)
    {
        RemoveNotOwnedStructureReference(id);
        ChangeStructureType(id, StructureType.PurchasedStructure);
    }

    /// <summary>
    /// Appends the structure as the newest. Call it only for one that is not listed yet, because
    /// the list accepts duplicates and removal takes out just the first.
    /// </summary>
    public void SetToNotOwned(StructureId id)
    {
        AddNotOwnedStructureReference(id);
        ChangeStructureType(id, StructureType.NotOwnedStructure);
    }

    /// <summary>
    /// Id, kind and type carry over, and the placement order is unaffected. Throws for an unknown
    /// id.
    /// </summary>
    public void MoveStructure(StructureId id, Vector3 position, Quaternion rotation) =>
        persistent.Structures[id] = new StructureData(position, rotation, persistent.Structures[id]);

    /// <summary>Adds a temporary record without making it the current one.</summary>
    public BeingPlacedStructureId CreateBeingPlacedStructure(
        Vector3 position, Quaternion rotation, ResourceRef<StructureResource> resourceRef, StructureType type, PlacementSource source)
    {
        var id = transient.CommitAndGetNextStructureId();
        // The index -1 is a placeholder, since no stored id is used up until the drag is
        // committed. The source is kept here because the commit reads the target layer from it.
        transient.BeingPlacedStructures.Add(id, new StructureData(new StructureId(-1, source), resourceRef, position, rotation, type));
        return id;
    }

    public void MoveBeingPlacedStructure(BeingPlacedStructureId id, Vector3 position, Quaternion rotation) =>
        transient.BeingPlacedStructures[id] = new StructureData(position, rotation, transient.BeingPlacedStructures[id]);

    public void SelectBeingPlacedStructure(BeingPlacedStructureId id) => transient.CurrentlyBeingPlacedStructureId = id;

    /// <summary>
    /// Removes only the selected record and does nothing when none is selected; records created but
    /// never selected remain.
    /// </summary>
    public void ClearBeingPlacedStructure()
    {
        if (transient.CurrentlyBeingPlacedStructureId is not { } id) return;
        transient.BeingPlacedStructures.Remove(id);
        transient.CurrentlyBeingPlacedStructureId = null;
    }

    /// <returns>False when the structure was already marked for that reason.</returns>
    public bool SetStructureInvalid(StructureId id, CollisionReason reason)
    {
        // A structure holds one reason at a time. A different reason replaces the old one and
        // returns true, so the caller can tell that the marking changed.
        if (transient.InvalidStructures.TryGetValue(id, out var known) && known == reason) return false;
        transient.InvalidStructures[id] = reason;
        return true;
    }

    /// <returns>False when the structure was not marked.</returns>
    public bool SetStructureValid(StructureId id) => transient.InvalidStructures.Remove(id);

    public void SetAllStructuresValid() => transient.InvalidStructures.Clear();

    public void SetCurrentStructureType(StructureType type) => transient.SelectedStructureType = type;

    public void SetCurrentHighlightedStructureId(StructureId? id) => transient.HighlightedStructureId = id;

    public void SetSelectedStructureResourceRef(ResourceRef<StructureResource> resourceRef) =>
        transient.SelectedStructureResourceRef = resourceRef;

    public void SetPotentialPlacement(bool isActive) => transient.PotentialPlacementActive = isActive;

    public void SetBeforeSnappingLocation(Vector3 position) => transient.LocationBeforeSnapping = position;

    public void SetCurrentPlacePositionValid(bool isValid) => transient.CurrentPlacePositionIsValid = isValid;

    /// <summary>
    /// Setting this makes IsMovingStructure true until ClearMoveFromId; the stored structure itself
    /// is not changed.
    /// </summary>
    public void SetMoveFromId(StructureId id) => transient.MoveFromId = id;

    public void ClearMoveFromId() => transient.MoveFromId = null;

    public void SetLastSnappingEvaluation(StructureSnappingEvaluation? evaluation) => transient.LastStructureSnappingEvaluation = evaluation;

    public void SetStartPlacementImmediately(bool immediately) => transient.StartPlacementImmediately = immediately;
}
