using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Validation;

namespace Korvex.Vantor.Core.Structures.Validation;

/// <summary>
/// The rules that decide whether a structure may be placed at a position. The bounds, terrain, area and road readers must be in
/// the reader cache when it is constructed.
/// </summary>
public sealed class StructurePlacementValidator : ValidationChain<StructurePlacementValidator, StructurePlacementValidatorData>
{
    /// <summary>Set after construction, because the reader is itself constructed with this chain.</summary>
    public IStructuresDataReader StructuresDataReader
    {
        get => field ?? throw new InvalidOperationException($"{nameof(SetDependencies)} has not been called.");
        set;
    }

    protected override IValidator<StructurePlacementValidator, StructurePlacementValidatorData>[] Validators =>
    [
        new StructureCollisionValidator(),
        new StructureAreaBoundsValidator(),
        new StructureTerrainSlopeValidator(),
        new StructureRoadAreaFlagsValidator(),
    ];

    public void SetDependencies(IStructuresDataReader structuresDataReader) => StructuresDataReader = structuresDataReader;
}
