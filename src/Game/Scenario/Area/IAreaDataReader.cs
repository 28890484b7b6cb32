using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>
/// Queries the buildable area's occupancy. Shapes are in world space; everything outside the grid is out of bounds.
/// </summary>
public interface IAreaDataReader : IDataReader
{
    /// <summary>
    /// Whether every cell in a circle has only these flags, or is free if free cells are included. False when the circle
    /// covers no cell.
    /// </summary>
    bool AnyFlagSet(Vector3 position, float radius, AreaFlags flags, bool includeFreeFlagAsSet);

    /// <summary>Whether every cell has exactly these flags.</summary>
    bool FlagsEquals(Quadrilateral worldRect, AreaFlags flags);

    /// <summary>Whether every cell has exactly one of these combinations.</summary>
    bool FlagsEquals(Quadrilateral worldRect, AreaFlags[] flags);

    bool FlagsEquals(Vector3 position, AreaFlags flags);

    /// <summary>Whether every cell has all of these flags.</summary>
    bool HasFlags(Quadrilateral worldRect, AreaFlags flags);

    void DrawDebug();

    /// <summary>Whether any cell has one of these flags, or is free if free cells are included.</summary>
    bool AnySameFlagSet(Quadrilateral worldRect, AreaFlags flags, bool includeFreeFlagAsSet);

    /// <inheritdoc cref="AnySameFlagSet(Quadrilateral, AreaFlags, bool)"/>
    bool AnySameFlagSet(Vector3 position, AreaFlags flags, bool includeFreeFlagAsSet);

    /// <summary>Like <see cref="AnySameFlagSet"/>, excluding the cells of another rectangle.</summary>
    bool AnySameFlagsSet(Quadrilateral worldRect, Quadrilateral worldRectToExclude, AreaFlags flags, bool includeFreeFlagAsSet);

    /// <summary>Like <see cref="AnySameFlagSet"/>, excluding the cells of other rectangles.</summary>
    bool AnySameFlagsSet(Quadrilateral worldRect, List<Quadrilateral> worldRectsToExclude, AreaFlags flags, bool includeFreeFlagAsSet);
}
