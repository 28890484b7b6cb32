namespace Korvex.Quendel.Core.Utilities;

/// <summary>Defines whether a singleton component is destroyed with its scene or survives scene loads.</summary>
public interface IDestructible
{
    /// <summary>True to be destroyed with the scene like any other object.</summary>
    bool DestructibleEntity { get; }
}
