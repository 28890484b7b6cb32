namespace Korvex.Engine.Entities;

/// <summary>A component that adds something to the entities made from its object.</summary>
public interface IConvertsToEntity
{
    /// <summary>Called when all entities of the tree exist.</summary>
    void OnConverted(EntityConversion conversion);
}
