using System.Numerics;

namespace Korvex.Landscape;

/// <summary>Land that has to stay free of scenery. <see cref="PlantedLand"/> asks an asset for it.</summary>
public interface IClearedLand
{
    /// <summary>The corners of each piece.</summary>
    IEnumerable<IReadOnlyList<Vector3>> Clearings { get; }
}
