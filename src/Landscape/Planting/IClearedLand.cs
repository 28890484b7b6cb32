using System.Numerics;

namespace Korvex.Landscape;

/// <summary>Areas that must stay free of scenery. Implemented by an asset that <see cref="PlantedLand"/> references.</summary>
public interface IClearedLand
{
    /// <summary>The corners of each area.</summary>
    IEnumerable<IReadOnlyList<Vector3>> Clearings { get; }
}
