using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;

namespace Korvex.Vantor.Core.Structures.Validation;

/// <summary>A candidate placement of a structure, as the placement validators see it.</summary>
/// <param name="Size">Width, height and length in metres; reduced for snap candidates.</param>
/// <param name="StructureSnappingEvaluation">The snap that produced the candidate, if any.</param>
/// <param name="CollidesWith">The kinds of placed structure that it must not overlap.</param>
public readonly record struct StructurePlacementValidatorData(
    Vector3 Position,
    Quaternion Rotation,
    Vector3 Size,
    IStructureConfig Config,
    StructureSnappingEvaluation? StructureSnappingEvaluation,
    StructureType[] CollidesWith);
