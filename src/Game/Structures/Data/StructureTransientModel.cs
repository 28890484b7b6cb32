using Korvex.Vantor.System.Persistence.Model;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Structures.Data;

/// <summary>The structures being placed, and what is marked or selected on the map.</summary>
public sealed class StructureTransientModel : ISimpleTransientModel
{
    private int _lastBeingPlacedIndex;

    public Dictionary<BeingPlacedStructureId, StructureData> BeingPlacedStructures { get; set; } = [];

    /// <summary>Placed structures that the player does not own, oldest first.</summary>
    public List<StructureId> NotOwnedStructuresOrder { get; set; } = [];

    /// <summary>Stored structures whose kind the content no longer has. They are not on the map, but return with their kind.</summary>
    public HashSet<StructureId> LeftOutStructures { get; } = [];

    /// <summary>The kind chosen in the build menu; empty when none is.</summary>
    public ResourceRef<StructureResource> SelectedStructureResourceRef { get; set; }

    /// <summary>The last requested position, before snapping.</summary>
    public Vector3 LocationBeforeSnapping { get; set; }

    public StructureType SelectedStructureType { get; set; }

    /// <summary>The placed structure that the player tapped.</summary>
    public StructureId? HighlightedStructureId { get; set; }

    /// <summary>Placement begins with the first movement of the finger.</summary>
    public bool StartPlacementImmediately { get; set; }

    /// <summary>True from the press on a menu item until the placement ends.</summary>
    public bool PotentialPlacementActive { get; set; }

    public bool CurrentPlacePositionIsValid { get; set; }

    public StructureSnappingEvaluation? LastStructureSnappingEvaluation { get; set; }

    /// <summary>The placed structure that is being moved.</summary>
    public StructureId? MoveFromId { get; set; }

    public Dictionary<StructureId, CollisionReason> InvalidStructures { get; set; } = [];

    public BeingPlacedStructureId? CurrentlyBeingPlacedStructureId { get; set; }

    public void Initialize()
    {
    }

    public BeingPlacedStructureId CommitAndGetNextStructureId() => new(++_lastBeingPlacedIndex);

    public BeingPlacedStructureId GetNextBeingPlacedStructureId() => new(_lastBeingPlacedIndex + 1);
}
