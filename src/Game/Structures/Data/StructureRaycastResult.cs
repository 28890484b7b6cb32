namespace Korvex.Vantor.Core.Structures.Data;

/// <summary>A structure hit by a ray.</summary>
public readonly record struct StructureRaycastResult(
    StructureId HitStructure, Vector3 HitPosition, Vector3 HitSurfaceNormal, int HitRayIndex);
