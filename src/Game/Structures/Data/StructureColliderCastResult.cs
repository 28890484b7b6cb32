namespace Korvex.Vantor.Core.Structures.Data;

/// <summary>A structure found by a sphere or box overlap.</summary>
public readonly record struct StructureColliderCastResult(StructureId HitStructure, Vector3 HitPosition, Vector3 HitSurfaceNormal);
