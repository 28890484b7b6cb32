using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Validation;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Structures.Notifications;

/// <summary>A finger went down on the build menu while a kind was selected; a drag may follow.</summary>
public readonly record struct PotentialStructurePlacementMessage : INotification;

/// <summary>The player started to drag a new or a picked-up structure.</summary>
public readonly record struct StructurePlacementBeganNotification(
    ResourceRef<StructureResource> ResourceRef, BeingPlacedStructureId BeingPlacedStructureId) : INotification;

/// <summary>The dragged structure was moved, snapped and validated.</summary>
public readonly record struct BeingPlacedStructureMovedNotification(BeingPlacedStructureId CurrentSelectedStructureId) : INotification;

/// <summary>A structure was dropped, created by a brush or loaded. Only a dropped one has a <paramref name="BeingPlacedStructureId"/>.</summary>
public readonly record struct StructurePlacedNotification(
    StructureId StructureId, BeingPlacedStructureId? BeingPlacedStructureId, bool WasMovingStructure) : INotification
{
    public StructurePlacedNotification(StructureId structureId)
        : this(structureId, null, false)
    {
    }
}

/// <summary>A drag ended successfully. Follows <see cref="StructurePlacedNotification"/>.</summary>
public readonly record struct StructurePlacementFinishedNotification(ResourceRef<StructureResource> ResourceRef) : INotification;

/// <summary>A drag ended without a placement. A structure that was being moved is back in its old place.</summary>
public readonly record struct BeingPlacedStructureCanceledNotification(
    BeingPlacedStructureId BeingPlacedStructureId,
    ResourceRef<StructureResource> StructureResourceRef,
    bool WasMovingStructure,
    StructureId WasMovedStructureId) : INotification;

/// <summary>
/// A structure was dropped at an invalid position, or at a valid one (the reason is then success) beyond the limit of structures that
/// are not owned. Follows <see cref="BeingPlacedStructureCanceledNotification"/>.
/// </summary>
public readonly record struct StructurePlacementRefusedNotification(ValidationResult Reason) : INotification;

/// <summary>The player started moving a placed structure.</summary>
public readonly record struct StructurePickedUpNotification(StructureId StructureId) : INotification;

/// <summary>A structure was removed; <paramref name="StructureData"/> is its last record.</summary>
public readonly record struct StructureDestroyedNotification(StructureId StructureId, StructureData StructureData) : INotification;

/// <summary>The oldest structure without an owned copy was removed because another one was placed at the limit.</summary>
public readonly record struct NotOwnedStructureReplacedNotification(ResourceRef<StructureResource> Structure) : INotification;

/// <summary>A structure's collision mark was set, changed or removed.</summary>
public readonly record struct StructureValidityUpdatedNotification(StructureId StructureId) : INotification;

/// <summary>A structure that was placed without an owned copy has received one.</summary>
public readonly record struct StructureBecameOwnedNotification(StructureId StructureId) : INotification;
