using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Requirements.Services;

/// <summary>Keeps the requirement progress in sync with the structures that the player places and removes.</summary>
public interface IChallengeRequirementService : IService
{
    void IncrementRequirements(ResourceRef<StructureResource> structureRef);

    void DecrementRequirements(ResourceRef<StructureResource> structureRef);

    /// <summary>Counts the structures that are already placed. Call it once.</summary>
    void ImportStructures();
}
