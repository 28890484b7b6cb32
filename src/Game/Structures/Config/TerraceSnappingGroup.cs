namespace Korvex.Vantor.Core.Structures.Config;

/// <summary>Only houses in the same group snap into a terrace; the first group snaps to all.</summary>
public enum TerraceSnappingGroup
{
    All = 0,
    EuropeanApartment = 1,
}
