namespace Korvex.Quendel.Core.Utilities;

/// <summary>Says whether a single component goes with its scene or survives scene loads.</summary>
public interface IDestructible
{
    /// <summary>True to go with the scene like any other object.</summary>
    bool DestructibleEntity { get; }
}
