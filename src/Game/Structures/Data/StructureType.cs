namespace Korvex.Vantor.Core.Structures.Data;

/// <summary>How a structure came onto the map. Stored by number.</summary>
public enum StructureType
{
    /// <summary>From a copy that the player owns.</summary>
    PurchasedStructure = 0,

    /// <summary>Without a free copy; it must be bought before the design can be submitted.</summary>
    NotOwnedStructure = 1,

    /// <summary>Painted by the brush; never selected or counted, and replaced by what is placed on it.</summary>
    BrushedStructure = 2,
}
