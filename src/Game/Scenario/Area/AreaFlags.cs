namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>
/// What occupies a cell of the buildable area. Flags are not reference-counted: clearing one clears it for every occupant.
/// </summary>
[Flags]
public enum AreaFlags : byte
{
    Free = 0,
    Road = 1,
    Structure = 2,

    /// <summary>Beyond the buildable outline, and everything beyond the grid.</summary>
    OutOfBounds = 4,

    BrushedStructure = 8,
    NatureProp = 16,
}
