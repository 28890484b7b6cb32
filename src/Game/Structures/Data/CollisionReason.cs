namespace Korvex.Vantor.Core.Structures.Data;

/// <summary>Why a placed structure is marked as invalid.</summary>
public enum CollisionReason
{
    PlacementContainerCollision = 0,
    CollideWithBeingPlacedStructure = 1,
    BrushedStructureUnderneathPlaceStructure = 2,
    CollideWithNewRoad = 3,
}
