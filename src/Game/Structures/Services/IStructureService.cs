using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Structures.Data;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Structures.Services;

/// <summary>Places, moves and destroys structures, and keeps their ownership in sync with the local inventory.</summary>
public interface IStructureService : IService
{
    /// <summary>Drops the dragged structure, or cancels the placement when its position is invalid.</summary>
    void TryPlaceBeingPlacedStructure();

    /// <summary>Stores a structure without validation, limit or inventory change. Nature props under it are removed.</summary>
    StructureData CreateStructure(
        ResourceRef<StructureResource> resourceRef, Vector3 position, Quaternion rotation, StructureType structureType,
        PlacementSource placementSource);

    /// <summary>Snaps and validates the dragged structure near a ground point.</summary>
    void MoveBeingPlacedStructure(Vector3 position);

    void CancelCurrentStructurePlacement();

    /// <summary>Starts dragging a structure of the selected kind.</summary>
    void BeginStructurePlacement();

    /// <summary>Locks the selection until the placement ends.</summary>
    void BeginPotentialPlacement();

    /// <returns>False when the structure's layer is protected.</returns>
    bool DestroyStructure(StructureId structureId);

    void DestroyAllStructures();

    /// <returns>False for brushed structures, for protected layers and during another placement.</returns>
    bool TryPickupStructure(StructureId structureId);

    /// <param name="resourceRef">Empty to clear the selection.</param>
    /// <param name="immediately">The first movement starts the drag, whatever its direction.</param>
    void SetSelectedStructureResourceRef(ResourceRef<StructureResource> resourceRef, bool immediately);

    void SetCurrentHighlightedStructureId(StructureId structureId);

    void SetAllStructuresAsValid();

    void DestroyInvalidStructures();

    /// <summary>Assigns the available copies to the not-owned structures of that kind, oldest first.</summary>
    void UpdatePlacedNotOwnedStructureData(ResourceRef<StructureResource> resourceRef);

    void SetStructureValid(StructureId structureId);

    /// <summary>Ignored for structures that the player may not delete.</summary>
    void SetStructureInvalid(StructureId structureId, CollisionReason reason);

    /// <summary>Restores the inventory before the area is left. The design is unchanged and takes its copies again at the next load.</summary>
    void ReturnPlacedBuildingsToInventory();
}
