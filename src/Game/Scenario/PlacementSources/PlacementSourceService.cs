using Korvex.Vantor.Core.PlacementSources.Data;

namespace Korvex.Vantor.Core.PlacementSources.Services;

/// <summary>The type under which <see cref="PlacementSourceService"/> is bound.</summary>
public interface IPlacementSourceService : IService;

/// <summary>Sets which content layers may be edited.</summary>
public sealed class PlacementSourceService(PlacementSourceDataWriter writer) : IPlacementSourceService
{
    public void SetRoadPlacementSource(PlacementSource mask) => writer.SetEditRoadPlacementSource(mask);

    public void SetStructurePlacementSource(PlacementSource mask) => writer.SetEditStructurePlacementSource(mask);
}
