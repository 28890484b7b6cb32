namespace Korvex.Vantor.Core.Structures.Snapping.ECS;

/// <summary>Tuning of the search along snap lines. Distances are in metres.</summary>
public interface IEcsSnappingConfig
{
    /// <summary>Divides a road candidate's distance to the finger: the larger, the more often roads win.</summary>
    float RoadSnapWeightMultiplier { get; }

    /// <summary>Divides the distance of a candidate beside a structure.</summary>
    float StructureSnapWeightMultiplier { get; }

    /// <summary>Step of the precise search along a line.</summary>
    int PreciseSnappingCheckDistance { get; }

    /// <summary>Neighbours are gathered within this distance plus the structure's larger extent.</summary>
    float StructureCollisionSize { get; }

    /// <summary>Roads are gathered within this distance plus the structure's larger extent.</summary>
    float RoadCollisionRadius { get; }

    /// <summary>Added to <see cref="RoadCollisionRadius"/> for the window in which roads get colliders.</summary>
    float RoadAdditionalColliderSize { get; }

    /// <summary>Finger movements shorter than this keep the previous result of the same drag; 0 always evaluates.</summary>
    float ReuseLastResultRange { get; }

    int ColliderPerBoundingBox { get; }

    /// <summary>How far inside a road's edge its colliders lie.</summary>
    float RoadColliderNegativeOffset { get; }
}
