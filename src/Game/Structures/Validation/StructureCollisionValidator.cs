using Korvex.Vantor.Core.Validation;

namespace Korvex.Vantor.Core.Structures.Validation;

/// <summary>Refuses a placement that overlaps a structure of a colliding type, other than the one it snaps to.</summary>
public sealed class StructureCollisionValidator : IValidator<StructurePlacementValidator, StructurePlacementValidatorData>
{
    public void Validate(StructurePlacementValidator context, StructurePlacementValidatorData data)
    {
        var structures = context.StructuresDataReader;
        foreach (var id in structures.BoxOverlapHashSet(data.Position, data.Rotation, data.Size))
        {
            if (id == data.StructureSnappingEvaluation?.StructureId) continue;
            if (Array.IndexOf(data.CollidesWith, structures.GetStructure(id).StructureType) < 0) continue;
            context.Fail(ValidationResult.StructureFailCollidesWithStructure);
            return;
        }

        context.Succeed();
    }
}
