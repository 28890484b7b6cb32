namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>What stands on a cell of the buildable area. Bits, not counts: whoever leaves clears them for all.</summary>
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
