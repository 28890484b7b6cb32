using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.Core.Structures.Data;

/// <summary>How a structure was placed. Stored by number.</summary>
public enum StructureType
{
    /// <summary>From a copy that the player owns.</summary>
    PurchasedStructure = 0,

    /// <summary>Placed without an available copy. Submitting requires buying it.</summary>
    NotOwnedStructure = 1,

    /// <summary>Painted by the brush; never selected or counted, and replaced by what is placed on it.</summary>
    BrushedStructure = 2,
}

/// <summary>The rules that depend on a structure's type.</summary>
public static class StructureTypeExtension
{
    /// <summary>The flag that marks the structure's footprint in the area grid.</summary>
    public static AreaFlags GetAreaFlags(this StructureType structureType) => structureType switch
    {
        StructureType.PurchasedStructure or StructureType.NotOwnedStructure => AreaFlags.Structure,
        StructureType.BrushedStructure => AreaFlags.BrushedStructure,
        _ => throw new ArgumentOutOfRangeException(nameof(structureType), structureType, null),
    };

    public static bool CanBeReplacedByNewStructure(this StructureType structureType) => structureType == StructureType.BrushedStructure;
}
