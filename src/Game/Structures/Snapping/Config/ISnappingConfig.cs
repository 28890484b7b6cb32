using Korvex.Vantor.Core.Structures.Snapping.ECS;

namespace Korvex.Vantor.Core.Structures.Snapping.Config;

/// <summary>The shape of line snapping's search region.</summary>
public enum SnapType
{
    RectangleAroundStructure = 0,
    RectangleAroundFinger = 1,
    CircleAroundFinger = 2,
}

/// <summary>Tuning of structure snapping. Distances are in metres.</summary>
public interface ISnappingConfig : IEcsSnappingConfig
{
    /// <summary>Limits the window <see cref="SnapType.RectangleAroundStructure"/>, measured beyond half the structure's extent.</summary>
    float MaxSnapDistanceToFinger { get; }

    /// <summary>
    /// How far in front of its plot or beside it the finger may be when a structure snaps to a road. When it snaps to another structure,
    /// the finger must be on the plot. Infinity allows any distance in both cases.
    /// </summary>
    float MaxPlotDistanceToFinger { get; }

    SnapType SnapType { get; }

    /// <summary>Margin of the window in which edges of structures become snap lines.</summary>
    float StructureSnapSize { get; }

    /// <summary>Margin of the window in which edges of roads become snap lines.</summary>
    float RoadSnapSize { get; }

    /// <summary>Shrinks a neighbour's collider, so that touching it is not a collision.</summary>
    float StructureColliderNegativeOffset { get; }

    /// <summary>The search margin for terrace snap points.</summary>
    float TerraceSnapSize { get; }

    /// <summary>Subtracted from a candidate's width and length before it is validated.</summary>
    float ReducedValidationStructureSize { get; }
}
