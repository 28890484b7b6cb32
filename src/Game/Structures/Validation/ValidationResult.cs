namespace Korvex.Vantor.Core.Structures.Validation;

/// <summary>Whether a road or a structure may be built, or else the reason that the player reads.</summary>
public enum ValidationResult
{
    None = 0,
    Success = 1,
    RoadFailTooClose = 2,
    RoadFailOutOfBounds = 3,
    RoadFailLength = 4,
    RoadFailCurveAngle = 5,
    RoadFailJunctionTooManyRoads = 6,
    RoadFailJunctionMinAngle = 7,
    RoadFailJunctionMinDistance = 8,
    RoadFailJunctionKtype = 9,
    RoadFailOther = 10,
    StructureFailOutOfBounds = 11,
    StructureFailCollidesWithStructure = 12,
    StructureFailCollidesWithRoad = 13,
    StructureFailOther = 14,
}
