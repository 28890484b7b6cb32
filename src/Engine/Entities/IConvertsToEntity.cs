namespace Korvex.Engine.Entities;

/// <summary>A scene component that adds data to the entities converted from its object.</summary>
public interface IConvertsToEntity
{
    /// <summary>Called when all entities of the tree exist.</summary>
    void OnConverted(EntityConversion conversion);
}
