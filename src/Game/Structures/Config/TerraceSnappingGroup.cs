namespace Korvex.Vantor.Core.Structures.Config;

/// <summary>Only houses of one group join to a row; those of the first one join to all.</summary>
public enum TerraceSnappingGroup
{
    All = 0,
    EuropeanApartment = 1,
}
